import type { ReactNode } from 'react';

import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PressScale } from '@/ui/PressScale';
import { Stack } from '@/ui/Stack';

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
      <CardHead title={title} titleLines={2} caption={subtitle}>
        {badge}
      </CardHead>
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
    <PressScale to={0.98} onPress={onPress}>
      {children}
    </PressScale>
  ) : (
    children
  );
