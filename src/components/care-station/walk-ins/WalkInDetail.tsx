import { router } from 'expo-router';
import { useState } from 'react';

import { PocComposer } from '@/components/consult/bedside/PocComposer';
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
import { RefusalBanner } from '@/ui/readNotices';
import { goBackOr } from '@/ui/screens/goBackOr';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { useAction } from '@/ui/sending/useAction';
import { compact } from '@/ui/sending/useFields';
import { useKept } from '@/ui/sending/useKept';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Stack } from '@/ui/Stack';
import { Subject } from '@/ui/Subject';
import { toast } from '@/ui/toast';

import { isHistoryRefused } from '../handoff/emergency';
import { type PatientOnTheWay, saveVitals, sendPatient, type SentPatient } from '../handoff/sendPatient';
import { handleWriteError } from './handleWriteError';
import { PatientStatus } from './PatientStatus';
import { RemoteDoctorButton } from './RemoteDoctorButton';
import { useWalkInHistory } from './useWalkInHistory';
import { useWalkInVitals } from './useWalkInVitals';
import { isMeasured, isWithDoctor, WAITING_FOR_VITALS } from './walkIn';
import { WalkInHandoffCard } from './WalkInHandoffCard';
import { WalkInHistoryCard } from './WalkInHistoryCard';

/** One walk-in from the door to the doctor's queue: vitals, rapid tests, history. */
export function WalkInDetail() {
  const params = useRouteParams();
  const id = text(params.id) ?? '';
  const name = text(params.name) ?? 'Walk-in patient';
  return (
    <Subject name={name}>
      <Triage
        key={id}
        id={id}
        name={name}
        status={text(params.status) ?? WAITING_FOR_VITALS}
        patientId={text(params.patientId)}
        triage={text(params.triage)}
        complaint={text(params.complaint)}
      />
    </Subject>
  );
}

interface TriageProps {
  id: string;
  name: string;
  status: string;
  patientId?: string;
  /** As they were judged at the door. */
  triage?: string;
  complaint?: string;
}

function Triage({ id, name, status, patientId, triage, complaint }: TriageProps) {
  const vitals = useWalkInVitals(id);
  const { tests, areRecorded } = vitals;
  const areTaken = areRecorded || isMeasured(status);
  const [isHistoryOpen, setHistoryOpen] = useState(false);
  const isEmergency = triage === 'emergency';
  // Nobody waits for the record of an emergency once they are sent.
  const history = useWalkInHistory(id, { complaint, isOpen: isHistoryOpen || isEmergency });
  const [isConfirming, setConfirming] = useState(false);
  const [isSent, setSent] = useKept(`walk-in ${id} is sent`, isWithDoctor(status));
  const mayGo = areTaken || isEmergency || isSent;
  const [refusal, setRefusal] = useState<AccessErrorInfo | null>(null);
  const { run, busy } = useAction();
  const wordOr = (fallback: string) => (failure: unknown) => handleWriteError(failure, fallback, setRefusal);

  const goesAlong = !isSent && history.isComplete && history.isNoteAlone;
  const patient: PatientOnTheWay = {
    calls: () => intakeApi,
    sessionId: id,
    consultationId: id,
    isEmergency,
    isWithDoctor: isSent,
    areMeasured: isMeasured(status),
    vitals,
    history: { ...history, isUnsaved: history.isUnsaved && !goesAlong },
  };

  const recordVitals = () =>
    void run('vitals', () => saveVitals(patient), {
      check: vitals.problem,
      ok: tests.length ? 'Vitals & rapid tests recorded' : 'Vitals recorded',
      word: wordOr('Could not record vitals'),
      on: [vitals.texts, tests],
    });

  /** Gives whether everything has arrived; what hasn't stays here, to be saved again. */
  const send = (follow: { open?: (sent: SentPatient) => void; leave?: (sent: SentPatient) => void }) => {
    if (!history.isTyped && history.isUnfinished && !isEmergency && !isSent) {
      setConfirming(false);
      return toast.error(NO_HISTORY);
    }
    const sendOnce = async () => {
      const { hxNotes: staffObservations, hxAnythingElse: anythingElseForDoctor } = history.values;
      const sent = await sendPatient(patient, compact({ staffObservations, anythingElseForDoctor }));
      setSent(true);
      return sent;
    };
    void run('send', sendOnce, {
      ok: ({ unsaved, hindrance }) =>
        unsaved.length
          ? { message: `Sent to doctor queue, but ${unsaved.join(' and ')} failed to sync. ${hindrance}`.trim() }
          : 'Sent to doctor queue',
      word: wordOr('Could not send'),
      on: id,
      then: () => setConfirming(false),
      otherwise: (failure) => isHistoryRefused(failure) && setHistoryOpen(true),
      ...follow,
    });
  };
  const askToSend = () => {
    void history.reload();
    setConfirming(true);
  };
  const sendToDoctor = () => send({ leave: ({ unsaved }) => !unsaved.length && goBackOr('/(tabs)') });
  const openInCareStationTerminal = () =>
    send({
      open: ({ consultationId }) =>
        router.push({
          pathname: '/care-station',
          params: { sessionId: id, consultationId, patientName: name, openTerminal: '1' },
        }),
    });

  const continueInCareStation = () =>
    router.push({
      pathname: '/care-station',
      params: { sessionId: id, patientName: name, ...compact({ triage, complaint, measured: areTaken ? 'yes' : '' }) },
    });

  return (
    <Screen title={name} headerLeft={<BackNav />} headerRight={<Avatar name={name} />} scroll gap="base">
      <PatientStatus status={status} sessionId={id} patientName={name} patientId={patientId} />
      <RefusalBanner error={refusal} />
      <Columns>
        <Column>
          <Card title="Record vitals" gap="md">
            <VitalInputs form="walkIn" texts={vitals.texts} onType={vitals.type} />
          </Card>
          <Card title="Rapid tests (optional)" gap="md">
            <Caption text="Add bedside rapid-test results — Malaria RDT, HIV, blood glucose, pregnancy and more. They travel with the vitals to the doctor." />
            <PocComposer tests={tests} onChange={vitals.setTests} areSent={vitals.areTestsSent} />
          </Card>
        </Column>
        <Column>
          <WalkInHistoryCard
            history={history}
            isOpen={isHistoryOpen}
            onToggle={() => setHistoryOpen(!isHistoryOpen)}
            onContinue={continueInCareStation}
          />
          <Stack>
            <Button
              label={areRecorded ? 'Update vitals & tests' : 'Record vitals & tests'}
              variant={areRecorded ? 'secondary' : 'primary'}
              loading={busy('vitals')}
              onPress={recordVitals}
            />
            <Button
              label="Send to doctor"
              size="lg"
              disabled={!mayGo}
              loading={busy('send')}
              onPress={isSent ? sendToDoctor : askToSend}
            />
            <RemoteDoctorButton patientId={patientId} patientName={name} />
            {!mayGo && <Caption text="Record vitals first to send this patient to a doctor." center />}
          </Stack>
          <WalkInHandoffCard
            sessionId={id}
            wordOr={wordOr}
            isOpening={busy('send')}
            onOpenTerminal={openInCareStationTerminal}
          />
        </Column>
      </Columns>
      <ConfirmSheet
        visible={isConfirming}
        title="Send to doctor?"
        text={`${name} will be added to the doctor triage queue with ${areTaken ? 'the recorded vitals' : 'what has been measured'}. This cannot be undone.`}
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
