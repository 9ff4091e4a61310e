import { useState } from 'react';

import { supportApi } from '@/core/api/endpoints/support';
import { useLoad } from '@/core/data/useLoad';
import { Button } from '@/ui/Button';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { useFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { loadRoutingOptions, type HandOnProps } from './handOn';
import { OptionsState } from './OptionsState';

const USUAL_NOTE = 'Forwarded from Central Support for site response while retaining oversight.';

export function ForwardSheet({ ticket, onAnswer, refresh, onClose }: HandOnProps) {
  const { fields, bindChoice } = useFields({ facilityId: ticket.facilityId, recipient: '' });
  const [note, setNote, sendNote] = useSheetDraft(`forwarded ticket ${ticket.id}`, '');
  const { facilityId } = fields;
  const [notifyPatient, setNotifyPatient] = useState(true);
  const options = useLoad(facilityId, () => loadRoutingOptions(ticket.id, facilityId), { on: 'open', keep: true });
  const { run, busy } = useAction();
  const isLocked = busy();
  // The facilities stay on show while another one's people are asked for; the former one's people don't.
  const facilities = options.data?.facilities ?? [];
  const isChosen = facilities.some(({ value }) => value === facilityId);
  const recipients = options.data?.facilityId === facilityId ? options.data.recipients : [];
  const recipient = (recipients.find(({ value }) => value === fields.recipient) ?? recipients[0])?.value ?? '';

  const body = {
    facilityId,
    targetUserId: recipient || undefined,
    note: note.trim() || USUAL_NOTE,
    notifyPatient,
  };
  const forward = () =>
    run('forward', () => sendNote(() => supportApi.forwardToFacility(ticket.id, body)), {
      about: ticket.subject,
      ok: 'Ticket forwarded to site team.',
      then: (answer) => {
        onAnswer(answer);
        onClose();
      },
      refresh,
    });

  return (
    <Sheet visible title="Forward Ticket to Care Facility" locked={isLocked} onClose={onClose}>
      <Stack>
        <Text muted>
          Site owners or facility admins can respond directly while Central Support retains full tracking visibility.
        </Text>
        <Choices label="Target Facility" options={facilities} {...bindChoice('facilityId')} />
        <OptionsState of={{ ...options, loading: options.loading || options.isRevalidating }} />
        {recipients.length > 0 && (
          <Choices label="Assign Site Recipient" options={recipients} {...bindChoice('recipient')} value={recipient} />
        )}
        <Input
          label="Handoff Note for Facility Team"
          placeholder="Summarize context cleanly (Zero-PHI)..."
          multiline
          value={note}
          onChangeText={setNote}
        />
        <SwitchRow title="Notify patient that site is responding" isOn={notifyPatient} onChange={setNotifyPatient} />
        <Button label="Forward Ticket to Facility" disabled={!isChosen} loading={busy()} onPress={forward} />
      </Stack>
    </Sheet>
  );
}
