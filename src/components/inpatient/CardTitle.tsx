import { Text } from '@/ui/Text';

export const CardTitle = ({ children }: { children: string }) => (
  <Text variant="label" role="heading" aria-level={2}>
    {children}
  </Text>
);
