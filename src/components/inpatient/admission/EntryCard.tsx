/*
 * Lays out one authored entry as a card, with the caller's own content, such as buttons, below the
 * badges.
 */
import type { ReactNode } from 'react';

import { formatDateTime } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { PriorityBadge } from '../PriorityBadge';

interface EntryCardProps {
  title?: string;
  detail?: string;
  /**
   * Without a usable time the caption reads "Date unavailable". A priority of exactly "stat"
   * becomes "STAT", while other values go through titleCase. The status badge is left out when
   * there is no status.
   */
  entry: { at?: number; authorRole: string; priority?: string; status?: string };
  children?: ReactNode;
}

/** An order or a flag: who wrote it and when, how pressing it is, and how it stands. */
export const EntryCard = ({ title, detail, entry: { at, authorRole, priority, status }, children }: EntryCardProps) => (
  <Card title={title} gap="sm">
    {!!detail && <Text muted>{detail}</Text>}
    <Caption text={dots(formatDateTime(at) || 'Date unavailable', authorRole)} />
    <Row wrap>
      <PriorityBadge priority={priority} label={priority === 'stat' ? 'STAT' : titleCase(priority)} />
      {!!status && <StatusBadge status={status} />}
    </Row>
    {children}
  </Card>
);
