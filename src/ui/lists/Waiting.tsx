import { ActivityIndicator } from 'react-native';

import { Stack } from '../Stack';
import { Text } from '../Text';
import { useTheme } from '../theme';

/** A spinner that says what is being waited for. */
export function Waiting({ text, size = 'large' }: { text: string; size?: 'small' | 'large' }) {
  const { color } = useTheme();
  const room = size === 'large' ? '4xl' : 'xl';
  return (
    <Stack align="center" top={room} bottom={room}>
      <ActivityIndicator aria-hidden size={size} color={color.primary} />
      <Text muted center role="status">
        {text}
      </Text>
    </Stack>
  );
}
