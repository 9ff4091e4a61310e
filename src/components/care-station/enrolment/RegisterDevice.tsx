import { useState } from 'react';

import { getErrorCode } from '@/core/api/errors';
import { Button } from '@/ui/Button';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { createStation, enrolThisDevice, NOT_REGISTERED } from './stations';

/** Makes a station of the device in the administrator's hands: a new one, or one that was created elsewhere. */
export function RegisterDevice() {
  const [isEnteringCode, setEnteringCode] = useState(false);
  const [pending, setPending] = useState<{ code?: string }>();
  const isNew = !pending?.code;

  const confirmPending = async (name: string) => {
    const code = pending?.code ?? (await createStation(name)).enrollmentCode;
    // A second try goes on with the station that the first one has made.
    setPending({ code });
    await enrolThisDevice(code);
  };

  return (
    <>
      <Button label="Register this device as a station" onPress={() => setPending({})} />
      <Button label="Enter an enrollment code" variant="ghost" onPress={() => setEnteringCode(true)} />
      <FormSheet
        visible={isEnteringCode}
        onClose={() => setEnteringCode(false)}
        title="Enter an enrollment code"
        fields={[
          {
            name: 'code',
            label: '8-character code',
            autoCapitalize: 'characters',
            autoCorrect: false,
            maxLength: 8,
            filter: (typed) => typed.toUpperCase(),
          },
        ]}
        canSubmit={({ code }) => code.trim().length === 8}
        send={async ({ code }) => setPending({ code: code.trim() })}
        submit="Continue"
      />
      <FormSheet
        visible={!!pending}
        onClose={() => setPending(undefined)}
        title="Register this device"
        intro="This device will run as a Care Station. You will be signed out, and staff will step in with their own PIN from now on."
        fields={[{ name: 'name', label: 'Station name', placeholder: 'Triage bay 1', when: () => isNew }]}
        canSubmit={({ name }) => !isNew || name.trim().length >= 2}
        send={({ name }) => confirmPending(name)}
        submit="Register and sign out"
        fail={NOT_REGISTERED}
        // Pressed again it would be refused again: the next try begins with another.
        otherwise={(failure) => getErrorCode(failure) === 'INVALID_CODE' && setPending(undefined)}
        refusals={{ INVALID_CODE: 'That code is not valid or has expired. Ask your site admin for a new one.' }}
      />
    </>
  );
}
