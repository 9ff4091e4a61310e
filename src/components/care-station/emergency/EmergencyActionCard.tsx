import { useEffect, useEffectEvent } from 'react';

import { intakeEmergencyStaffApi } from '@/core/api/endpoints/intakeEmergencies';
import { hasStatus } from '@/core/api/errors';
import { fieldsOf, present } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { callForHelp } from '@/ui/sending/callForHelp';
import { useAction } from '@/ui/sending/useAction';
import { useDraft } from '@/ui/sending/useDraft';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { Text } from '@/ui/Text';

import { CloseEmergency, EmergencyClosed } from './CloseEmergency';
import { EMERGENCY_STATUS_LABELS, readEmergency, type IntakeEmergency } from './emergency';
import { AnonymousCaller, HomeContact } from './EmergencyContacts';
import { FirstAidChecklist } from './FirstAidChecklist';
import type { EmergencyApi, Handling } from './handling';
import { Transfer } from './Transfer';

interface EmergencyActionCardProps {
  sessionId: string;
  /** Somebody, here or elsewhere, has answered the alert. */
  onTaken?: () => void;
  /** Offered once the emergency is closed. */
  onDismiss?: () => void;
  /** On a care station, that of whoever has stepped in. */
  api?: EmergencyApi;
}

/** One emergency from the alert to its outcome. Give it the session's id as its `key`. */
export function EmergencyActionCard(props: EmergencyActionCardProps) {
  const { sessionId, onTaken, onDismiss, api = intakeEmergencyStaffApi } = props;
  const poll = usePoll(async () => readEmergency(await api.get(sessionId)), { interval: 15_000, pollKey: sessionId });
  const { data: emergency, error, update, refresh } = poll;
  const { run, busy } = useAction();
  const isTaken = !!emergency && emergency.status !== 'alerted';
  const tellTaken = useEffectEvent(() => onTaken?.());
  useEffect(() => {
    if (isTaken) tellTaken();
  }, [isTaken]);
  if (!emergency) return <NoEmergency error={error} onRetry={() => void refresh()} />;

  const act: Handling['act'] = (key, send, ok, change, step) =>
    void run(key, send, {
      ok,
      ...callForHelp('Call a doctor or a colleague directly.', 'That did not go through. Please try again.'),
      step,
      about: emergency.patientName,
      buzz: 'success',
      then: (answer) => update(change ?? ((held) => recordIn(answer, held))),
      refresh,
    });
  const handling = { emergency, sessionId, api, act, busy };
  const { isOpen, isSiteBound, isEdCapable, anonymous } = emergency;

  return (
    <Card tone="danger" gap="lg">
      <Heading emergency={emergency} />
      {poll.stale && <StaleBadge lastUpdatedAt={poll.updatedAt} stale />}
      {!anonymous && emergency.isAtHome && <HomeContact emergency={emergency} />}
      {emergency.noDoctorAvailable && (
        <Notice
          tone="danger"
          text="No doctor is available for this site right now. Give first aid and transfer the patient to the nearest emergency department."
        />
      )}
      {anonymous && <AnonymousCaller caller={anonymous} takenBy={emergency.takenBy} />}
      {emergency.status === 'alerted' && <Take {...handling} />}
      {isSiteBound && <FirstAidChecklist {...handling} />}
      {isOpen && isSiteBound && isEdCapable && !emergency.hasEpisode && (
        <Button
          label="Start ED episode"
          variant="outline"
          loading={busy('ed')}
          onPress={() => act('ed', () => api.startEdEpisode(sessionId), 'ED episode started (ESI 1)')}
        />
      )}
      {isOpen && isSiteBound && !isEdCapable && !emergency.hasTransfer && <Transfer {...handling} />}
      {isOpen ? <CloseEmergency {...handling} /> : <EmergencyClosed emergency={emergency} onDismiss={onDismiss} />}
    </Card>
  );
}

/** Answers may cross, and an older one would take back a step that has been done since: each step has its own. */
function recordIn(answer: unknown, held: IntakeEmergency): IntakeEmergency {
  const record = present(fieldsOf(answer).escalation, answer);
  return fieldsOf(record).sessionId ? { ...readEmergency(record), steps: held.steps } : held;
}

function NoEmergency({ error, onRetry }: { error: Error | null; onRetry: () => void }) {
  if (hasStatus(error, 404)) {
    return (
      <Card>
        <Text>This emergency could not be found, or it belongs to another site.</Text>
      </Card>
    );
  }
  return (
    <Card tone="danger" gap="md">
      <Text>Loading emergency…</Text>
      {error && <Notice tone="danger" text={error.message} button={{ label: 'Try again', onPress: onRetry }} />}
    </Card>
  );
}

function Heading({ emergency }: { emergency: IntakeEmergency }) {
  const { headline, patientName, status, doctorsAlerted, takenBy } = emergency;
  return (
    <Stack gap="xs">
      <Text variant="heading" tone="danger" role="heading">
        {headline ? `🚨 Emergency — ${headline}` : '🚨 Emergency'}
      </Text>
      <Caption
        aria-live="polite"
        text={dots(
          patientName,
          labelOf(EMERGENCY_STATUS_LABELS, status, titleCase(status)),
          doctorsAlerted > 0 && `${doctorsAlerted} doctor(s) alerted`,
          takenBy && `taken by ${takenBy.name}`,
        )}
      />
    </Stack>
  );
}

function Take({ emergency, sessionId, api, act, busy }: Handling) {
  const [note, setNote, sendNote] = useDraft(`help in emergency ${sessionId}`, '');
  const take = () =>
    act('ack', () => sendNote(() => api.acknowledge(sessionId, note.trim())), 'You have taken this emergency');
  return (
    <Stack>
      {emergency.anonymous && (
        <Input
          label="How you are helping"
          placeholder="e.g. calling now, sending our driver"
          value={note}
          onChangeText={setNote}
        />
      )}
      <Button
        label={emergency.anonymous ? 'We’re helping' : "I'm taking this"}
        variant="danger"
        size="lg"
        loading={busy('ack')}
        onPress={take}
      />
    </Stack>
  );
}
