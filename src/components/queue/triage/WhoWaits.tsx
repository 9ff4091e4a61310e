import { waitedSince } from '@/core/rules/time';
import { Text } from '@/ui/Text';

import { waitingSince, type QueueRow } from '../queueRow';
import { shownNameOf } from './TriageCard';

/** Says in a sheet whom it is about. */
export const WhoWaits = ({ row }: { row: QueueRow }) => (
  <Text variant="caption" muted>
    {shownNameOf(row)} · waited {waitedSince(waitingSince(row))}
  </Text>
);
