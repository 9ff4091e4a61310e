import { waitedSince } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { useNow } from '@/ui/useNow';

import { shownNameOf, waitingSince, type QueueRow } from '../queueRow';

/** Says in a sheet whom it is about. */
export const WhoWaits = ({ row }: { row: QueueRow }) => (
  <Caption text={`${shownNameOf(row)} · waited ${waitedSince(waitingSince(row), useNow(60_000))}`} />
);
