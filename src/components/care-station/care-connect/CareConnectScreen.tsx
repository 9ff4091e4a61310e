import { useState } from 'react';

import { careConnectApi } from '@/core/api/endpoints/careConnect';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Screen } from '@/ui/screens/Screen';
import { useAction } from '@/ui/sending/useAction';
import { Subject } from '@/ui/Subject';

import { ConnectedPatient } from './ConnectedPatient';
import { connectCodeIn, NOT_REDEEMED, redeem, type CareConnectSession } from './connection';

/** Vitals and rapid tests for any patient of the platform who reads out their code. */
export function CareConnectScreen() {
  const [connection, setConnection] = useState<CareConnectSession>();
  // The next patient often has the same one.
  const [testKind, setTestKind] = useState('malaria_rdt');
  if (!connection) return <CodeEntry onConnected={setConnection} />;

  const finish = () => {
    careConnectApi.close(connection.connectionId).catch(() => {});
    setConnection(undefined);
  };
  return (
    <Subject name={connection.patientName}>
      <ConnectedPatient
        key={connection.connectionId}
        connection={connection}
        testKind={{ value: testKind, onChange: setTestKind }}
        onDone={finish}
      />
    </Subject>
  );
}

function CodeEntry({ onConnected }: { onConnected: (connection: CareConnectSession) => void }) {
  const [typed, setTyped] = useState('');
  const { run, busy } = useAction();
  const code = connectCodeIn(typed);
  const connect = () =>
    void run('connect', () => redeem(code), {
      check: () => code.length !== 6 && "Enter the 6-character code from the patient's queue screen",
      ok: ({ patientName }) => `Connected to ${patientName}`,
      fail: NOT_REDEEMED,
      then: onConnected,
    });
  return (
    <Screen
      title="Connect to patient"
      subtitle="Enter the code from their queue screen"
      headerLeft={<BackNav />}
      maxWidth={640}
      scroll
      gap="base"
    >
      <Card gap="md">
        <Caption text="Ask the patient to open “Connect to a care team” on their queue screen and read you the 6-character code (or scan their QR — the code is inside it)." />
        <Input
          label="Connect code"
          placeholder="e.g. K7M2QX"
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={24}
          editable={!busy()}
          value={typed}
          onChangeText={(text) => setTyped(text.toUpperCase())}
          onSubmitEditing={connect}
        />
        <Button label={busy() ? 'Connecting…' : 'Connect'} loading={busy()} onPress={connect} />
      </Card>
      <Card sunken>
        <Caption text="Works even when the patient isn't affiliated with your facility. Everything you record is tagged with your name and role, and lands on the doctor's brief for this visit." />
      </Card>
    </Screen>
  );
}
