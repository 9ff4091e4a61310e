import { Text } from '@/ui/Text';

/** A code to be read off the screen and typed into another device. */
export const BigCode = ({ code }: { code: string }) => (
  <Text variant="display" tone="primary" center selectable maxFontSizeMultiplier={1.1} style={{ letterSpacing: 5 }}>
    {code}
  </Text>
);
