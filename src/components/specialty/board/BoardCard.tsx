import { Fragment, type ReactNode } from 'react';
import { Pressable } from 'react-native';

import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';

interface BoardCardProps {
  /** A mark above the title. */
  over?: ReactNode;
  title: string;
  subtitle?: string;
  badge?: ReactNode;
  children?: ReactNode;
  /** Opens the record. */
  onPress?: () => void;
  /** Buttons of their own, outside what can be pressed. */
  actions?: ReactNode;
}

export function BoardCard({ over, title, subtitle, badge, children, onPress, actions }: BoardCardProps) {
  const body = (
    <Stack gap="sm">
      {over}
      <Stack gap="xs">
        <Row between wrap gap="xs">
          <Text variant="bodyMedium" numberOfLines={2} style={{ flexShrink: 1 }}>
            {title}
          </Text>
          {badge}
        </Row>
        {!!subtitle && (
          <Text variant="caption" muted>
            {subtitle}
          </Text>
        )}
      </Stack>
      {children}
    </Stack>
  );
  return (
    <Card gap="md">
      <Opens onPress={onPress}>{body}</Opens>
      {actions}
    </Card>
  );
}

/** The part of a card that opens its record: a button can't stand inside another. */
export const Opens = ({ onPress, children }: { onPress?: () => void; children: ReactNode }) =>
  onPress ? (
    <Pressable role="button" onPress={onPress}>
      {children}
    </Pressable>
  ) : (
    children
  );

/** Muted unless it has a tone; nothing for what doesn't apply. */
export type Caption = string | { text: string; tone: Tone; strong?: boolean } | false | 0 | undefined;

/** Short facts in a line that wraps. */
export function Captions({ of }: { of: Caption[] }) {
  const captions = of.flatMap((caption) => caption || []);
  if (!captions.length) return null;
  return (
    <Text variant="caption" muted>
      {captions.map((caption, place) => {
        const { text, ...look } = typeof caption === 'string' ? { text: caption, muted: true } : caption;
        return (
          <Fragment key={place}>
            {place > 0 && '  ·  '}
            <Text variant="caption" {...look}>
              {text}
            </Text>
          </Fragment>
        );
      })}
    </Text>
  );
}

/** Above a run of cards. */
export const Heading = ({ text }: { text: string }) => (
  <Text variant="label" muted role="heading" aria-level={2}>
    {text}
  </Text>
);
