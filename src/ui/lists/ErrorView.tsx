import { CenteredState } from '../CenteredState';
import { Text } from '../Text';
import { useTheme } from '../theme';

interface ErrorViewProps {
  message?: string | null;
  onRetry?: () => void;
}

/** Content that could not be loaded, with a way to try again. */
export function ErrorView({ message, onRetry }: ErrorViewProps) {
  const { color, fontFamily } = useTheme();
  return (
    <CenteredState
      variant="error"
      fill
      icon={
        <Text color={color.danger} style={{ fontSize: 28, fontFamily: fontFamily.semibold }}>
          !
        </Text>
      }
      title="Something went wrong"
      message={message || 'We could not load this. Check your connection and try again.'}
      actionLabel="Try again"
      onAction={onRetry}
    />
  );
}
