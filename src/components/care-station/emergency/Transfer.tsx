import { useState } from 'react';

import { rowsOf } from '@/core/rules/answers';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { callForHelp } from '@/ui/sending/callForHelp';
import { useAction } from '@/ui/sending/useAction';
import { useDraft } from '@/ui/sending/useDraft';
import { compact } from '@/ui/sending/useFields';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { EMERGENCY_TRANSPORT_MODES, readSite, type EmergencyTransferOption } from './emergency';
import type { Handling } from './handling';

/** For a site without an emergency department of its own. */
export function Transfer(handling: Handling) {
  const [hospitals, setHospitals] = useState<EmergencyTransferOption[]>();
  const { run, busy } = useAction();
  const findHospitals = () =>
    void run('opts', () => handling.api.transferOptions(handling.sessionId), {
      ...callForHelp('Phone the nearest hospital directly.', 'Could not load nearby hospitals.'),
      then: (answer) => setHospitals(rowsOf(answer, readSite).filter(({ facilityId }) => facilityId)),
    });

  if (!hospitals) {
    return <Button label="Stabilise & Transfer" variant="outline" loading={busy()} onPress={findHospitals} />;
  }
  return hospitals.length ? (
    <TransferForm {...handling} hospitals={hospitals} />
  ) : (
    <Notice
      tone="warning"
      text="No emergency-capable facility was found nearby. Send the patient to the nearest hospital you know, with someone going with them."
    />
  );
}

function TransferForm({ hospitals, sessionId, api, act, busy }: Handling & { hospitals: EmergencyTransferOption[] }) {
  const [transportMode, setTransportMode] = useState<string | null>(null);
  const [escort, setEscort, sendEscort] = useDraft(`escort in emergency ${sessionId}`, '');
  const [asked, setAsked] = useState<string>();
  // One key for all of them: two hospitals must not both be told to expect the patient.
  const isAsking = busy('transfer');

  const request = (toFacilityId: string) => {
    if (!transportMode) return;
    const send = () => {
      setAsked(toFacilityId);
      return sendEscort(() => api.transfer(sessionId, { toFacilityId, transportMode, ...compact({ escort }) }));
    };
    act('transfer', send, 'Transfer requested — the hospital has been notified');
  };

  return (
    <Stack>
      <Text variant="label">Transfer to</Text>
      <Caption text="The hospital is told the patient is coming; it will not collect them. Arrange transport and send someone with the patient." />
      <Choices
        label="How will the patient travel?"
        options={EMERGENCY_TRANSPORT_MODES}
        value={transportMode}
        onChange={setTransportMode}
      />
      <Input
        label="Who is going with the patient?"
        placeholder="Name and phone"
        value={escort}
        onChangeText={setEscort}
      />
      {hospitals.map(({ facilityId, name = 'Hospital', distance }) => (
        <Button
          key={facilityId}
          label={distance ? `${name} — ${distance}` : name}
          variant="outline"
          disabled={!transportMode || isAsking}
          loading={isAsking && asked === facilityId}
          onPress={() => request(facilityId)}
        />
      ))}
    </Stack>
  );
}
