import type { ReactNode } from 'react';

import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { StatusBadge, type StatusBadgeProps } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

interface StatusCardProps {
  title: string;
  /** In full size: it may be a dose. */
  caption?: string;
  badge: StatusBadgeProps;
  children?: ReactNode;
}

/** A dose or a task, and how far it is. A screen reader hears whose buttons it holds. */
export const StatusCard = ({ title, caption, badge, children }: StatusCardProps) => (
  <Card gap="sm" accessibilityRole="group" accessibilityLabel={title}>
    <CardHead title={title}>
      <StatusBadge {...badge} />
    </CardHead>
    {!!caption && <Text>{caption}</Text>}
    {children}
  </Card>
);
