import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { atLeast } from './atLeast';
import { Caption } from './Caption';
import { CardTitle } from './CardTitle';
import { spacing } from './tokens';

interface CardHeadProps {
  title: string;
  /** The card is a section of its screen, not one of a list: a screen reader can jump to it, as to a `Card`'s title. */
  isHeading?: boolean;
  /** For a title that is free text. */
  titleLines?: number;
  /** One or more small lines under the title; a blank one takes no room. */
  caption?: string | false | readonly (string | false | undefined)[];
  /** A badge or a figure at the right. It goes below before it would squeeze the title. */
  children?: ReactNode;
}

/** What a card is about, and how that stands. */
export function CardHead({ title, isHeading, titleLines, caption, children }: CardHeadProps) {
  const { fontScale } = useWindowDimensions();
  return (
    <View style={styles.head}>
      <View style={[styles.texts, atLeast(150 * fontScale)]}>
        <CardTitle text={title} isHeading={isHeading} numberOfLines={titleLines} />
        {[caption].flat().map((line, place) => (
          <Caption key={place} text={line} />
        ))}
      </View>
      {!!children && <View style={styles.side}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: spacing.sm },
  texts: { gap: 2 },
  side: { alignItems: 'flex-end', gap: spacing.xs, maxWidth: '100%' },
});
