import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { adminToolsApi } from '@/core/api/endpoints/platformAdmin';
import { fieldsOf } from '@/core/base/readers';
import { figureOf } from '@/core/rules/answers';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { useAction } from '@/ui/sending/useAction';
import { useDraftFields } from '@/ui/sending/useFields';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Text } from '@/ui/Text';

const BROADCAST_AUDIENCES = [
  { value: 'all', label: 'Everyone' },
  { value: 'patient', label: 'Patients' },
  { value: 'doctor', label: 'Doctors' },
  { value: 'nurse', label: 'Nurses' },
  { value: 'pharmacist', label: 'Pharmacists' },
  { value: 'lab_technician', label: 'Lab techs' },
  { value: 'delivery_agent', label: 'Riders' },
];

const BLANK = { title: '', body: '', targetRole: 'all' };

/** An announcement to every active user of one audience. */
export function BroadcastScreen() {
  const { fields, bind, bindChoice, send: sendDraft } = useDraftFields('broadcast', BLANK);
  const [isReviewing, setReviewing] = useState(false);
  const { run, busy } = useAction();
  const message = { title: fields.title.trim(), body: fields.body.trim(), targetRole: fields.targetRole };
  const audience = BROADCAST_AUDIENCES.find(({ value }) => value === message.targetRole);

  const send = () =>
    run('send', () => sendDraft(() => adminToolsApi.broadcast(message)), {
      ok: (answer) => `Broadcast sent to ${figureOf(fieldsOf(answer).recipientCount) ?? 0} users`,
      fail: 'Could not send broadcast',
      buzz: 'success',
      then: () => setReviewing(false),
    });

  return (
    <Screen
      scroll
      gap="lg"
      title="Broadcast"
      subtitle="Send an announcement"
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
    >
      <Card gap="md">
        <Input label="Title" placeholder="Short headline" {...bind('title')} />
        <Input label="Message" placeholder="What do you want everyone to know?" multiline {...bind('body')} />
      </Card>
      <Choices label="Send to" options={BROADCAST_AUDIENCES} {...bindChoice('targetRole')} />
      <Button label="Review & send" disabled={!message.title || !message.body} onPress={() => setReviewing(true)} />
      <ConfirmSheet
        visible={isReviewing}
        title="Send this broadcast?"
        verb="Send broadcast"
        cancel="Back"
        busy={busy()}
        onConfirm={send}
        onClose={() => setReviewing(false)}
      >
        <Text variant="heading">{message.title || 'Untitled'}</Text>
        <Text>{message.body}</Text>
        <Notice tone="warning" text={`This notifies every active user in ${audience?.label}. This can't be undone.`} />
      </ConfirmSheet>
    </Screen>
  );
}
