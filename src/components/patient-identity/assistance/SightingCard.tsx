import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { compact } from '@/ui/sending/useFields';

import type { AssistedAccount } from './useAssistedAccount';

/** This endpoint has its own words for them: they are not those of the pharmacy's confirmation. */
const DOCUMENTS = [
  { value: 'national_id', label: 'Nat ID' },
  { value: 'voters_card', label: "Voter's" },
  { value: 'drivers_license', label: "Driver's" },
  { value: 'international_passport', label: 'Passport' },
];

export function SightingCard({ account }: { account: AssistedAccount }) {
  const { patientId, overview, values, bind, change, write, busy, reload } = account;
  const { digitalIdMethod = 'None', tier, ninLast4 } = overview;
  const sighted = { idType: values.idType, idNumber: values.idNumber.trim(), ...compact({ notes: values.idNotes }) };
  const record = () =>
    void write('sighting', () => patientAssistanceApi.recordPhysicalId(patientId, sighted), {
      check: () => !sighted.idNumber && 'Enter the document ID number',
      ok: 'Physical ID sighting recorded',
      fail: 'Could not record physical ID',
      on: sighted,
      then: () => reload('idNumber', 'idNotes'),
    });
  return (
    <Card title="Identity & NIMC Verification Oversight" gap="md">
      <Caption text={dots(`Method: ${digitalIdMethod}`, `Tier ${tier}`, ninLast4 && `Masked NIN ****${ninLast4}`)} />
      <SegmentedTabs options={DOCUMENTS} value={values.idType} onChange={(idType) => change({ idType })} />
      <Input
        label="Physical ID Number (Sighted)"
        placeholder="Enter ID number"
        autoCorrect={false}
        {...bind('idNumber')}
      />
      <Input label="Sighting Notes (optional)" placeholder="Front desk / store sighting" {...bind('idNotes')} />
      <Button label="Record Sighted Physical ID" loading={busy('sighting')} onPress={record} />
    </Card>
  );
}
