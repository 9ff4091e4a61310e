import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { type LessonBlock, type LessonSpan, parseLessonMarkdown } from '@/core/rules/training/lessonText';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text, type TextProps, type TextVariant } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { radii, spacing } from '@/ui/tokens';

import { openSafeLink } from '../links';

export function LessonText({ markdown }: { markdown: string }) {
  return (
    <Stack gap="sm">
      {parseLessonMarkdown(markdown).map((block, place) => (
        <Block key={place} block={block} />
      ))}
    </Stack>
  );
}

function Block({ block }: { block: LessonBlock }) {
  const { color } = useTheme();
  switch (block.kind) {
    case 'heading':
      return (
        <Line spans={block.spans} variant={block.level === 1 ? 'heading' : 'label'} role="heading" aria-level={4} />
      );
    case 'quote':
      return (
        <View style={[styles.quote, { borderColor: color.border }]}>
          <Line spans={block.spans} muted />
        </View>
      );
    case 'list':
      return block.items.map((spans, place) => (
        <Row key={place} align="start">
          <Text>{block.ordered ? `${place + 1}.` : '•'}</Text>
          <Line spans={spans} grow />
        </Row>
      ));
    case 'table':
      return (
        <View style={[styles.table, { borderColor: color.border }]}>
          <View style={[styles.row, { backgroundColor: color.surfaceAlt }]}>
            <Cells cells={block.header} variant="label" />
          </View>
          {block.rows.map((cells, place) => (
            <View key={place} style={[styles.row, { borderTopWidth: 1, borderColor: color.border }]}>
              <Cells cells={cells} variant="caption" />
            </View>
          ))}
        </View>
      );
    default:
      return <Line spans={block.spans} />;
  }
}

const Line = ({ spans, ...look }: { spans: LessonSpan[] } & TextProps) => (
  <Text {...look}>
    {spans.map(({ text, bold, href }, place) => (
      <Fragment key={place}>
        {href && <LessonLink text={text} href={href} variant={look.variant} />}
        {!href &&
          (bold ? (
            <Text strong variant={look.variant} muted={look.muted}>
              {text}
            </Text>
          ) : (
            text
          ))}
      </Fragment>
    ))}
  </Text>
);

const Cells = ({ cells, variant }: { cells: string[]; variant: TextVariant }) =>
  cells.map((cell, place) => (
    <Text key={place} variant={variant} grow>
      {cell}
    </Text>
  ));

export const LessonLink = ({ text, href, variant }: { text: string; href: string; variant?: TextVariant }) => (
  <Text role="link" variant={variant} tone="primary" style={styles.link} onPress={() => openSafeLink(href)}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  quote: { borderLeftWidth: 3, paddingLeft: spacing.md },
  table: { borderWidth: 1, borderRadius: radii.md, overflow: 'hidden' },
  row: { flexDirection: 'row', gap: spacing.sm, padding: spacing.sm },
  link: { textDecorationLine: 'underline' },
});
