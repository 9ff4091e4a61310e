import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useLoad } from '@/core/data/useLoad';
import { timeAgo } from '@/core/rules/time';
import { BackNav } from '@/ui/BackNav';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { PairedList } from '@/ui/lists/PairedList';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { loadSuggestions } from './suggestions';
import { SuggestionSheet } from './SuggestionSheet';

export function FollowUpsScreen() {
  const queue = useLoad('suggestions', loadSuggestions, { fail: 'Could not load the follow-up queue' });
  const { row: selected, open, close } = useOpenRow(queue.data);
  const now = useNow(60_000);
  const select = (id: string) => {
    haptic.select();
    open(id);
  };
  return (
    <>
      <PairedList
        title="Follow-up queue"
        subtitle={queue.data?.length ? `${queue.data.length} awaiting review` : 'Confirm or dismiss AI suggestions'}
        headerLeft={<BackNav />}
        headerRight={<HeaderActions />}
        data={queue.data ?? []}
        state={{
          of: queue,
          skeletons: 5,
          empty: {
            emoji: '✅',
            title: 'Nothing to review',
            description:
              'AI follow-up and referral suggestions from completed consults appear here for you to book or dismiss.',
          },
        }}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => {
          const kind = item.isReferral ? 'Referral' : 'Follow-up';
          return (
            <Card onPress={() => select(item.id)}>
              <CardHead
                title={item.reason || `${kind} suggested`}
                caption={[item.patientName, item.detail, timeAgo(item.createdAt, now)]}
              >
                <StatusBadge label={kind} tone={item.isReferral ? 'warning' : 'info'} />
              </CardHead>
            </Card>
          );
        }}
      />
      {selected && (
        <SuggestionSheet
          key={selected.id}
          suggestion={selected}
          refresh={queue.refresh}
          // The queue may not be readable just now, and nobody books twice.
          onDecided={() => queue.update((held) => held.filter(({ id }) => id !== selected.id))}
          onClose={close}
        />
      )}
    </>
  );
}
