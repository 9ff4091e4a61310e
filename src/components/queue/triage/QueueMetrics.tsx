import { useCachedQuery } from '@/core/data/useCachedQuery';
import { currency } from '@/core/rules/money';
import { formatTime } from '@/core/rules/time';
import { Tiles } from '@/ui/Tiles';

import { loadDoctorEarnings } from '../earnings';
import { type QueueRow, shownNameOf } from '../queueRow';
import { countDoneToday, nextPatientOf, type QueueLists } from './queueLists';
import type { QueueViewer } from './queueViewer';

interface QueueMetricsProps {
  /** None before the first answer. */
  lists?: QueueLists;
  viewer: QueueViewer;
  now: number;
  onOpen: (row: QueueRow) => void;
}

export function QueueMetrics({ lists, viewer: { isSpecialist }, now, onOpen }: QueueMetricsProps) {
  const { data: earnings } = useCachedQuery('pro.queue.earnings', loadDoctorEarnings, {
    interval: 300_000,
    enabled: isSpecialist,
  });
  const next = lists && nextPatientOf(lists);
  return (
    <Tiles
      tiles={[
        { label: 'Done today', value: lists && countDoneToday(lists, now), tone: 'primary' },
        isSpecialist && {
          label: typeof earnings?.today === 'number' ? 'Earned today' : 'Earnings',
          value: earnings && currency(earnings.today ?? earnings.total, earnings.currency),
          tone: 'secondary',
        },
        {
          label: 'Next patient',
          value: next && (next.patientName ? shownNameOf(next) : 'Next patient'),
          hint: formatTime(next?.scheduledAt ?? next?.createdAt) || undefined,
          tone: 'accent',
          onPress: next && (() => onOpen(next)),
        },
      ]}
    />
  );
}
