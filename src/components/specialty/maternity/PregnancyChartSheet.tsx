import { useState } from 'react';

import { mergeAddendum } from '@/components/queue/visit/timeline';
import { maternityApi } from '@/core/api/endpoints/maternity';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { formatDate, formatDateTime } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';
import { TimestampedAddendaCard } from '@/ui/TimestampedAddendaCard';

import { BoardCard } from '../board/BoardCard';
import { type PregnancyRecord, readPregnancy } from './pregnancy';

/** Shows the card that was tapped at once, and the full record when it has come. */
export function PregnancyChartSheet({ tapped, onClose }: { tapped: PregnancyRecord; onClose: () => void }) {
  const facilityId = useFacilityId();
  const { chartId = '' } = tapped;
  const full = useLoad(chartId, () => loadChart(facilityId, chartId), { on: 'open' });
  const pregnancy = full.data ?? tapped;
  const [saved, setSaved] = useState<{ onto: PregnancyRecord; addendums: Loose[] }>();
  const { addendums } = saved?.onto === pregnancy ? saved : pregnancy;

  const addAddendum = async (content: string) => {
    const answer = await maternityApi.addAddendum(chartId, { content });
    setSaved({ onto: pregnancy, addendums: mergeAddendum(addendums, answer).filter(isRecord) });
  };

  return (
    <Subject name={pregnancy.name}>
      <Sheet visible onClose={onClose} title={pregnancy.name}>
        <Stack>
          <Caption text={full.loading && !pregnancy.contacts && 'Loading pregnancy record…'} />
          <Baseline pregnancy={pregnancy} />
          <Contacts pregnancy={pregnancy} />
          <TimestampedAddendaCard
            title="Maternity Notes & Timestamped Addenda"
            addendums={addendums}
            isRead={!!full.data}
            subject={`pregnancy ${chartId}`}
            onSubmit={addAddendum}
            // The tapped card lacks the older addenda, and a read that is under way lacks this one.
            refresh={full.reload}
          />
        </Stack>
      </Sheet>
    </Subject>
  );
}

async function loadChart(facilityId: string, chartId: string): Promise<PregnancyRecord | null> {
  const record = fieldsOf(await maternityApi.pregnancy(facilityId, chartId));
  return Object.keys(record).length ? readPregnancy(record) : null;
}

function Baseline({ pregnancy }: { pregnancy: PregnancyRecord }) {
  const { gestationalAge, status, gravida, parity, dueAt, riskFactors } = pregnancy;
  const history = dots(gravida && `G${gravida}`, parity && `P${parity}`, !!dueAt && `EDD ${formatDate(dueAt)}`);
  return (
    <BoardCard
      title={gestationalAge ?? 'Antenatal Episode'}
      subtitle={history || 'Obstetric baseline'}
      badge={!!status && <StatusBadge status={status} />}
    >
      <Caption tone="danger" text={riskFactors.length > 0 && `Risk factors: ${riskFactors.join(', ')}`} />
    </BoardCard>
  );
}

const Contacts = ({ pregnancy: { contacts } }: { pregnancy: PregnancyRecord }) =>
  !!contacts?.length && (
    <Card title={`ANC Contacts (${contacts.length})`} gap="md">
      {contacts.map(({ number, recordedAt, findings }, place) => (
        <Stack key={place} gap="xs">
          <Text variant="caption" strong>{`Contact ${number} · ${formatDateTime(recordedAt) || 'Recorded'}`}</Text>
          <Caption text={findings} />
        </Stack>
      ))}
    </Card>
  );
