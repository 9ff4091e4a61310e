import { useCachedQuery } from '@/core/data/useCachedQuery';

import { CentralReviewRow } from './CentralReviewRow';
import { loadReviewQueue, WARD_POLL_MS } from './roster';
import { type RosterExtras, RosterFrame } from './RosterFrame';

const QUEUE_IS_CLEAR = {
  emoji: '🌐',
  title: 'Inpatient review queue is clear',
  description: 'No partner hospital tele-review requisitions pending right now.',
};

/** The partner hospitals' requests for a central doctor's look at an admission. */
export function ReviewQueue({ userId, ...frame }: RosterExtras & { userId: string }) {
  const queue = useCachedQuery(`pro.inpatient.central-reviews.${userId}`, loadReviewQueue, { interval: WARD_POLL_MS });
  const pressing = queue.data?.filter(({ urgency }) => urgency === 'stat' || urgency === 'urgent');
  return (
    <RosterFrame
      {...frame}
      context="Central Inpatient Reviews"
      liveLabel="tap a request to review chart"
      of={queue}
      rows={queue.data ?? []}
      renderItem={({ item }) => <CentralReviewRow request={item} />}
      empty={QUEUE_IS_CLEAR}
      stats={{ 'Pending reviews': queue.data?.length, 'STAT/Urgent': pressing?.length }}
    />
  );
}
