import { type Href, router } from 'expo-router';
import { useWindowDimensions } from 'react-native';

import { Caption } from './Caption';
import { Card } from './Card';
import { Row } from './Row';
import { SectionHeader } from './SectionHeader';
import { Stack } from './Stack';
import { Text } from './Text';
import type { Tone } from './theme';

/** One with a tone stands out. */
export type LinkTile = [emoji: string, title: string, caption: string, to: Href | (() => unknown), tone?: Tone];

/** The ways into a place's work, two in a line where their words fit. */
export function LinkTiles({ title, links }: { title: string; links: readonly LinkTile[] }) {
  const { fontScale } = useWindowDimensions();
  const size = { flexGrow: 1, flexBasis: '40%', minWidth: 120 * fontScale } as const;
  return (
    <Stack gap="none">
      <SectionHeader title={title} />
      <Row wrap gap="md" align="stretch">
        {links.map(([emoji, name, caption, to, tone]) => (
          <Card
            key={emoji}
            gap="xs"
            tone={tone}
            style={size}
            onPress={() => (typeof to === 'function' ? to() : router.push(to))}
          >
            <Text variant="title" aria-hidden>
              {emoji}
            </Text>
            <Text variant="label" tone={tone}>
              {name}
            </Text>
            <Caption text={caption} />
          </Card>
        ))}
      </Row>
    </Stack>
  );
}
