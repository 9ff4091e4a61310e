import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useLoad } from '@/core/data/useLoad';
import { currency } from '@/core/rules/money';
import { dots, titleCase } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { ListScreen } from '@/ui/ListScreen';
import { StatusBadge } from '@/ui/StatusBadge';

import { loadAttention, type AttentionConsult } from './attention';
import { InterventionSheet } from './InterventionSheet';

export function AttentionScreen() {
  const flagged = useLoad('attention', loadAttention, { fail: 'Could not load consultations' });
  const [selected, setSelected] = useState<AttentionConsult>();
  const open = (consult: AttentionConsult) => {
    haptic.select();
    setSelected(consult);
  };
  // After a write without an answer, the sheet shows what has become of it.
  const shown = flagged.data?.find(({ id }) => id === selected?.id) ?? selected;
  return (
    <>
      <ListScreen
        title="Needs attention"
        subtitle={flagged.data?.length ? `${flagged.data.length} flagged` : 'Ops monitor'}
        headerLeft={<BackNav />}
        headerRight={<HeaderActions />}
        data={flagged.data ?? []}
        state={{
          of: flagged,
          skeletons: 5,
          whenStale: flagged.data?.length ? 'nothing' : 'replace',
          empty: {
            emoji: '✅',
            title: 'Nothing needs attention',
            description: 'Stuck, unattended and unpaid consults will surface here.',
          },
        }}
        renderItem={({ item }) => (
          <Card onPress={() => open(item)}>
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
      {shown && (
        <InterventionSheet
          key={shown.id}
          consult={shown}
          refresh={flagged.refresh}
          onClose={() => setSelected(undefined)}
        />
      )}
    </>
  );
}
