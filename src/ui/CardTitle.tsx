import { Text, type TextProps } from './Text';

interface CardTitleProps extends Pick<TextProps, 'numberOfLines' | 'style'> {
  text: string;
  /** A screen reader can jump to it. */
  isHeading?: boolean;
}

/** The one look of a card's title, for the kit's own cards: an area says `Card`'s `title`, or `CardHead`. */
export const CardTitle = ({ text, isHeading, ...look }: CardTitleProps) => (
  <Text variant="bodyMedium" strong {...look} {...(isHeading && HEADING)}>
    {text}
  </Text>
);

const HEADING = { role: 'heading', 'aria-level': 2 } as const;
