import { useState } from 'react';

import { VitalsSheet } from '@/components/patient-identity/vitals/VitalsSheet';
import { careHomeApi } from '@/core/api/endpoints/careHomes';
import { formatDateTime } from '@/core/rules/time';
import type { VitalsPayload } from '@/core/rules/vitalLevels';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Notice } from '@/ui/Notice';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { TimestampedAddendaCard } from '@/ui/TimestampedAddendaCard';
import { useAction } from '@/ui/useAction';

import { CardTitle } from '../CardTitle';
import { may } from '../rights';
import { StatusCard } from '../StatusCard';
import { NO_VITALS, ReadingCard } from '../vitals/ReadingCard';
import { VitalsTrendsCard } from '../vitals/VitalsTrendsCard';
import { type CareHomeResident, endResidentTask, type ResidentIds, type TaskEnd, taskEndWords } from './resident';

export interface ResidentTabProps {
  ids: ResidentIds;
  resident: CareHomeResident;
  reload: () => Promise<void>;
}

export function ResidentVitals({ ids, resident: { vitals }, reload }: ResidentTabProps) {
  const [isRecording, setRecording] = useState(false);
  const { run, busy } = useAction();
  const close = () => setRecording(false);
  const recordVitals = (payload: VitalsPayload) =>
    run('save', () => careHomeApi.recordVitals(ids.careHomeId, ids.residentId, payload), {
      ok: 'Vitals recorded',
      fail: 'Could not record vitals',
      tellLate: true,
      then: close,
      refresh: reload,
    });
  return (
    <Columns>
      <Column>
        <Button label="Record vitals" onPress={() => setRecording(true)} />
        <VitalsTrendsCard readings={vitals} />
      </Column>
      <Column>
        {!vitals.length && <EmptyState {...NO_VITALS} fill={false} />}
        {vitals.map((reading, place) => (
          <ReadingCard key={place} reading={reading} />
        ))}
      </Column>
      <VitalsSheet
        visible={isRecording}
        onClose={close}
        onSubmit={recordVitals}
        variant="carehome"
        submitting={busy()}
      />
    </Columns>
  );
}

export function ResidentCare({ ids, resident: { tasks }, reload }: ResidentTabProps) {
  const role = useAuthStore((session) => session.user?.role);
  const { run, busy } = useAction();
  const completeTask = (id: string, end: TaskEnd) =>
    run(id, () => endResidentTask(ids, id, end), { ...taskEndWords(end), refresh: reload });

  if (!tasks.length) {
    return <EmptyState emoji="🗓" title="No care-plan tasks" description="Scheduled daily care tasks appear here." />;
  }
  return tasks.map(({ id, title, description, when, status }, place) => (
    <StatusCard key={id ?? place} title={title ?? description ?? 'Care task'} caption={when || '—'} badge={{ status }}>
      {!!id && !['completed', 'done', 'skipped'].includes(status) && (
        <SmallButtons
          variant="outline"
          disabled={busy(id)}
          buttons={[
            { label: 'Complete', variant: 'primary', loading: busy(id), onPress: () => completeTask(id, 'completed') },
            may(role, 'skipResidentTask') && { label: 'Skip', onPress: () => completeTask(id, 'skipped') },
          ]}
        />
      )}
    </StatusCard>
  ));
}

/** To be read only: no dose is recorded where the resident can't be identified by a scan. */
export function ResidentMeds({ resident: { medications } }: ResidentTabProps) {
  if (!medications.length) {
    return (
      <EmptyState emoji="💊" title="No medications" description="This resident's medication schedule appears here." />
    );
  }
  return medications.map(({ name, order, status }, place) => (
    <StatusCard
      key={place}
      title={name}
      caption={order || '—'}
      badge={{ status: status === 'administered' ? 'completed' : status }}
    >
      {status !== 'administered' && (
        <Notice
          tone="warning"
          text="Administration is safety-blocked until resident PPID scanning is enabled. Do not record a dose from this chart."
        />
      )}
    </StatusCard>
  ));
}

export function ResidentNotes({ ids, resident: { addendums, incidents }, reload }: ResidentTabProps) {
  const addAddendum = async (content: string) => {
    await careHomeApi.addAddendum(ids.careHomeId, ids.residentId, { content });
    await reload();
  };
  return (
    <>
      <TimestampedAddendaCard title="Notes & Timestamped Addenda" addendums={addendums} onSubmit={addAddendum} />
      {incidents.length > 0 && (
        <Card gap="md">
          <CardTitle>{`Incidents & Care Notes (${incidents.length})`}</CardTitle>
          {incidents.map(({ title, at, text }, place) => (
            <Stack key={place} gap="xs">
              <Text strong>{title}</Text>
              {!!at && <Caption text={formatDateTime(at)} />}
              <Text>{text}</Text>
            </Stack>
          ))}
        </Card>
      )}
    </>
  );
}
