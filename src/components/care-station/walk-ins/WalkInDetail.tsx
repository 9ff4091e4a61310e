import { router } from 'expo-router';
import { useState } from 'react';

import { PocComposer } from '@/components/consult/bedside/PocComposer';
import type { PointOfCareTest } from '@/components/consult/bedside/pointOfCare';
import { VitalInputs } from '@/components/patient-identity/vitals/VitalInputs';
import { intakeApi } from '@/core/api/endpoints/intake';
import { text } from '@/core/base/readers';
import type { AccessErrorInfo } from '@/core/data/accessErrors';
import { Avatar } from '@/ui/Avatar';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { ConfirmSheet } from '@/ui/ConfirmSheet';
import { goBackOr } from '@/ui/goBackOr';
import { RefusalBanner } from '@/ui/readNotices';
import { Screen } from '@/ui/Screen';
import { Stack } from '@/ui/Stack';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useRouteParams } from '@/ui/useRouteParams';

import {
  BEDSIDE_ROWS,
  hasAllFive,
  unreadableBedsideVital,
  walkInVitalsBody,
  type BedsideTexts,
} from '../intake/bedsideVitals';
import { handleWriteError } from './handleWriteError';
import { PatientStatus } from './PatientStatus';
import { RemoteDoctorButton } from './RemoteDoctorButton';
import { isHistoryRefused, sendWalkIn } from './sendWalkIn';
import { useWalkInHistory } from './useWalkInHistory';
import { WAITING_FOR_VITALS } from './walkIn';
import { WalkInHandoffCard } from './WalkInHandoffCard';
import { WalkInHistoryCard } from './WalkInHistoryCard';

/** One walk-in from the door to the doctor's queue: vitals, rapid tests, history. */
export function WalkInDetail() {
  const params = useRouteParams();
  const id = text(params.id) ?? '';
  return (
    <Triage
      key={id}
      id={id}
      name={text(params.name) ?? 'Walk-in patient'}
      status={text(params.status) ?? WAITING_FOR_VITALS}
      patientId={text(params.patientId)}
    />
  );
}

function Triage({ id, name, status, patientId }: { id: string; name: string; status: string; patientId?: string }) {
  const [vitals, setVitals] = useState<BedsideTexts>({});
  const [tests, setTests] = useState<PointOfCareTest[]>([]);
  const [areRecorded, setRecorded] = useState(false);
  const history = useWalkInHistory(id);
  const [isHistoryOpen, setHistoryOpen] = useState(false);
  const [isConfirming, setConfirming] = useState(false);
  const [refusal, setRefusal] = useState<AccessErrorInfo | null>(null);
  const { run, busy } = useAction();
  const wordOr = (fallback: string) => (failure: unknown) => handleWriteError(failure, fallback, setRefusal);

  const recordVitals = () =>
    void run('vitals', () => intakeApi.walkInVitals(id, walkInVitalsBody(vitals, tests)), {
      check: () => unreadableBedsideVital(vitals) ?? (!hasAllFive(vitals) && 'All five vitals are required'),
      ok: tests.length ? 'Vitals & rapid tests recorded' : 'Vitals recorded',
      word: wordOr('Could not record vitals'),
      then: () => setRecorded(true),
    });

  const sendToDoctor = () => {
    if (!history.isTyped && !history.isComplete) {
      setConfirming(false);
      return toast.error(NO_HISTORY);
    }
    void run('send', () => sendWalkIn(id, history, tests), {
      ok: (isSynced) =>
        isSynced ? 'Sent to doctor queue' : { message: 'Sent to doctor queue, but clinical Hx notes failed to sync.' },
      word: wordOr('Could not send'),
      then: () => {
        setConfirming(false);
        goBackOr('/(tabs)');
      },
      otherwise: (failure) => isHistoryRefused(failure) && setHistoryOpen(true),
    });
  };

  return (
    <Screen title={name} headerLeft={<BackNav />} headerRight={<Avatar name={name} />} scroll gap="base">
      <PatientStatus status={status} sessionId={id} patientName={name} patientId={patientId} />
      <RefusalBanner error={refusal} />
      <Columns>
        <Column>
          <Card title="Record vitals" gap="md">
            <VitalInputs
              rows={BEDSIDE_ROWS}
              texts={vitals}
              onType={(key, typed) => setVitals((now) => ({ ...now, [key]: typed }))}
            />
          </Card>
          <Card title="Rapid tests (optional)" gap="md">
            <Caption text="Add bedside rapid-test results — Malaria RDT, HIV, blood glucose, pregnancy and more. They travel with the vitals to the doctor." />
            <PocComposer tests={tests} onChange={setTests} />
          </Card>
        </Column>
        <Column>
          <WalkInHistoryCard
            history={history}
            isOpen={isHistoryOpen}
            onToggle={() => setHistoryOpen(!isHistoryOpen)}
            onContinue={() => router.push({ pathname: '/care-station', params: { sessionId: id, patientName: name } })}
          />
          <Stack>
            <Button
              label={areRecorded ? 'Update vitals & tests' : 'Record vitals & tests'}
              variant={areRecorded ? 'secondary' : 'primary'}
              loading={busy('vitals')}
              onPress={recordVitals}
            />
            <Button label="Send to doctor" size="lg" disabled={!areRecorded} onPress={() => setConfirming(true)} />
            <RemoteDoctorButton patientId={patientId} patientName={name} />
            {!areRecorded && <Caption text="Record vitals first to send this patient to a doctor." center />}
          </Stack>
          <WalkInHandoffCard sessionId={id} patientName={name} wordOr={wordOr} />
        </Column>
      </Columns>
      <ConfirmSheet
        visible={isConfirming}
        title="Send to doctor?"
        text={`${name} will be added to the doctor triage queue with the recorded vitals. This cannot be undone.`}
        verb="Confirm & send"
        busy={busy('send')}
        onConfirm={sendToDoctor}
        onClose={() => setConfirming(false)}
      />
    </Screen>
  );
}

const NO_HISTORY =
  'Complete full AI intake in Care Station or fill the Clinical History (Hx) section before sending to doctor.';
