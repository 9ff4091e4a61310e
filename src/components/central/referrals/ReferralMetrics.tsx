import type { ReadResult } from '@/core/data/useReading';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
import { Notice } from '@/ui/Notice';
import { Tiles } from '@/ui/Tiles';

import type { ReferralMarketplaceStats } from './referrals';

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
