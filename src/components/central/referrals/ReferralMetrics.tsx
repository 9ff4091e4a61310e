import { fieldsOf } from '@/core/base/readers';
import type { ReadResult } from '@/core/data/useReading';
import { figureOf } from '@/core/rules/answers';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
import { Notice } from '@/ui/Notice';
import { Tiles } from '@/ui/Tiles';

export type ReferralMarketplaceStats = ReturnType<typeof readMarketplaceStats>;

export function readMarketplaceStats(answer: unknown) {
  const { pending, accepted, completed, avgResponseTimeMinutes: minutes } = fieldsOf(fieldsOf(answer).data ?? answer);
  return {
    pending: figureOf(pending),
    accepted: figureOf(accepted),
    completed: figureOf(completed),
    responseMinutes: minutes === undefined ? undefined : (figureOf(minutes) ?? 0),
  };
}

export function ReferralMetrics({ of: { data: stats, error, refresh } }: { of: ReadResult<ReferralMarketplaceStats> }) {
  const minutes = stats?.responseMinutes;
  return (
    <>
      <Tiles
        tiles={[
          { label: 'Pending', value: stats?.pending, tone: 'warning' },
          { label: 'Accepted', value: stats?.accepted },
          { label: 'Completed', value: stats?.completed, tone: 'secondary' },
        ]}
      />
      {error && !stats && (
        <Notice
          tone="warning"
          text="Referral metrics unavailable"
          note="Counts are shown as unavailable, not zero."
          button={{ label: 'Retry metrics', onPress: refresh }}
        />
      )}
      {minutes !== undefined && (
        <Card>
          <Facts facts={[['Average response time', minutes > 0 ? `${minutes} mins` : 'Immediate']]} />
        </Card>
      )}
    </>
  );
}
