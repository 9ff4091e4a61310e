import { Text, type TextProps } from './Text';

interface BulletsProps extends Pick<TextProps, 'variant' | 'tone' | 'numberOfLines'> {
  lines: readonly string[];
}

/** Lines with a dot before each. They take the gap of the card or stack that they stand in. */
export const Bullets = ({ lines, ...look }: BulletsProps) =>
  lines.map((line, place) => <Text key={place} {...look}>{`• ${line}`}</Text>);
