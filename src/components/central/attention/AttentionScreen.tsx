import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { usePoll } from '@/core/data/usePoll';
import { currency } from '@/core/rules/money';
import { dots, titleCase } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { PairedList } from '@/ui/lists/PairedList';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { StatusBadge } from '@/ui/StatusBadge';

import { loadAttention, NEEDS_NONE } from './attention';
import { InterventionSheet } from './InterventionSheet';

export function AttentionScreen() {
  const flagged = usePoll(loadAttention, { interval: 30_000 });
  const { row: consult, open, close } = useOpenRow(flagged.data, NEEDS_NONE);
  const select = (id: string) => {
    haptic.select();
    open(id);
  };
  return (
    <>
      <PairedList
        title="Needs attention"
        subtitle={flagged.data?.length ? `${flagged.data.length} flagged` : 'Ops monitor'}
        headerLeft={<BackNav />}
        headerRight={<HeaderActions />}
        data={flagged.data ?? []}
        state={{
          of: flagged,
          skeletons: 5,
          fail: 'Could not load consultations',
          empty: {
            emoji: '✅',
            title: 'Nothing needs attention',
            description: 'Stuck, unattended and unpaid consults will surface here.',
          },
        }}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <Card onPress={() => select(item.id)}>
            <CardHead
              title={item.patientName || 'Patient'}
              caption={dots(titleCase(item.status), item.doctorName, item.age)}
            >
              {!!item.badge.label && <StatusBadge {...item.badge} />}
              <Caption text={item.servicePrice !== undefined && currency(item.servicePrice)} />
            </CardHead>
          </Card>
        )}
      />
      {consult && <InterventionSheet key={consult.id} consult={consult} refresh={flagged.refresh} onClose={close} />}
    </>
  );
}
