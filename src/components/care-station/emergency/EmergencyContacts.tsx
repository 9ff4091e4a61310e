import { router } from 'expo-router';
import { useState } from 'react';

import { dialLink } from '@/core/rules/phone';
import { dots } from '@/core/rules/words';
import { openLink } from '@/platform/links';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { IntakeEmergency } from './emergency';

export function HomeContact({ emergency: { patientPhone, consultationId } }: { emergency: IntakeEmergency }) {
  if (!patientPhone && !consultationId) return null;
  return (
    <Row equal={180}>
      {!!patientPhone && <CallButton label="Call patient" phone={patientPhone} />}
      {!!consultationId && (
        <Button
          label="Open consultation"
          variant="outline"
          onPress={() => router.push({ pathname: '/consult/[id]', params: { id: consultationId } })}
        />
      )}
    </Row>
  );
}

interface AnonymousCallerProps {
  caller: NonNullable<IntakeEmergency['anonymous']>;
  takenBy: IntakeEmergency['takenBy'];
}

export function AnonymousCaller({ caller, takenBy }: AnonymousCallerProps) {
  const { name, phone, locationNote, isStranded, sitesAlerted } = caller;
  const sites = sitesAlerted.map((site) => `${site.name ?? 'Facility'}${site.distance ? ` (${site.distance})` : ''}`);
  return (
    <Stack gap="sm">
      <Text variant="label">Call this person and help them get care</Text>
      {phone ? (
        <CallButton label={`Call ${name} (${phone})`} phone={phone} />
      ) : (
        <Caption text="They have not left a number yet." />
      )}
      {!!locationNote && <Text>{`Where: ${locationNote}`}</Text>}
      {isStranded && <Text tone="danger">Alone and cannot travel — help them find someone to bring them in.</Text>}
      {sites.length > 0 && <Caption text={`Nearby sites alerted: ${sites.join(', ')}`} />}
      {takenBy && (
        <Caption
          text={dots(`Taken by ${takenBy.name}`, takenBy.facilityName) + (takenBy.note ? ` — ${takenBy.note}` : '')}
        />
      )}
    </Stack>
  );
}

/** Many tablets have no dialler: the number must then be there for another phone. */
function CallButton({ label, phone }: { label: string; phone: string }) {
  const [cannotCall, setCannotCall] = useState(false);
  const call = async () => {
    haptic.heavy();
    setCannotCall(!(await openLink(dialLink(phone))));
  };
  return (
    <Stack gap="xs">
      <Button label={label} onPress={() => void call()} />
      {cannotCall && (
        <Text tone="danger" selectable aria-live="polite">{`This device cannot call. Dial ${phone} on a phone.`}</Text>
      )}
    </Stack>
  );
}
