import { useState } from 'react';

import { PatientCard } from '@/components/patient-identity/verification/PatientCard';
import { VitalsSheet } from '@/components/patient-identity/vitals/VitalsSheet';
import { dots, plural } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Screen } from '@/ui/screens/Screen';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { record, type CareConnectSession } from './connection';
import { RapidTestEntry, type TestKind } from './RapidTestEntry';

interface ConnectedPatientProps {
  connection: CareConnectSession;
  testKind: TestKind;
  onDone: () => void;
}

export function ConnectedPatient({ connection, testKind, onDone }: ConnectedPatientProps) {
  const { connectionId, patientName, hasActiveVisit, queueStatus, triageCategory, symptoms } = connection;
  const [isTakingVitals, setTakingVitals] = useState(false);
  const [entries, setEntries] = useState(0);
  const count = () => setEntries((now) => now + 1);

  return (
    <Screen title={patientName} subtitle="Care-connect session" headerLeft={<BackNav />} scroll>
      <Columns>
        <Column>
          <PatientCard
            name={patientName}
            caption={
              hasActiveVisit ? dots('In the queue now', queueStatus) : 'No live visit — entries save to their chart'
            }
          >
            {!!triageCategory && <StatusBadge status={triageCategory} />}
            {!!symptoms && <Text>{`Reported: ${symptoms}`}</Text>}
            {entries > 0 && (
              <Text variant="label" tone="success">
                {`✓ ${plural(entries, 'entry', 'entries')} recorded this session`}
              </Text>
            )}
          </PatientCard>
          <Card title="Vitals" gap="md">
            <Caption text="BP, temperature, pulse, SpO₂ — straight onto this visit." />
            <Button label="Record vitals" onPress={() => setTakingVitals(true)} />
          </Card>
        </Column>
        <Column>
          <RapidTestEntry connectionId={connectionId} kind={testKind} onSaved={count} />
          <Button label="Done with this patient" variant="ghost" onPress={onDone} />
        </Column>
      </Columns>
      <VitalsSheet
        visible={isTakingVitals}
        onClose={() => setTakingVitals(false)}
        subject={`connection ${connectionId}`}
        send={(vitals) => record(connectionId, { vitals })}
        ok={(isOnVisit) =>
          isOnVisit ? 'Vitals on the visit — the doctor will see them' : "Vitals saved to the patient's chart"
        }
        fail="Could not record vitals"
        then={count}
      />
    </Screen>
  );
}
