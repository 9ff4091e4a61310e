import type { ReadResult } from '@/core/data/useReading';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListState } from '@/ui/lists/ListState';
import { FailedPart } from '@/ui/readNotices';
import { StatusBadge } from '@/ui/StatusBadge';

import type { ExpiringCredential } from './licences';

export function ExpiringLicences({ of: read }: { of: ReadResult<ExpiringCredential[]> }) {
  const licences = read.data ?? [];
  const expired = licences.filter(({ isExpired }) => isExpired).length;
  if (read.error && !read.loading) {
    const note = `${read.error.message} This list may not be empty.`;
    return <FailedPart title="Could not load expiring licences" note={note} onRetry={read.refresh} />;
  }
  return (
    <ListState
      of={read}
      isEmpty={!licences.length}
      skeletons={2}
      empty={{
        emoji: '🎫',
        title: 'No licences expiring soon',
        description: 'Staff licences due within 90 days appear here.',
      }}
    >
      <Caption text={expired > 0 && `${expired} already expired`} tone="danger" />
      {licences.map(({ name, caption, isExpired, daysLeft }, place) => (
        <Card key={place}>
          <CardHead title={name} caption={caption}>
            <StatusBadge
              label={isExpired ? 'Expired' : `${daysLeft ?? '—'}d left`}
              tone={isExpired ? 'danger' : 'warning'}
            />
          </CardHead>
        </Card>
      ))}
    </ListState>
  );
}
