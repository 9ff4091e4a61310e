import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useAction } from '@/ui/sending/useAction';
import { compact, useDraftFields } from '@/ui/sending/useFields';

import { record } from './connection';

/** This endpoint's own words: the bedside editor calls the last one "pregnancy". */
const TEST_NAMES = {
  malaria_rdt: 'Malaria RDT',
  blood_glucose: 'Blood glucose',
  urinalysis: 'Urinalysis',
  pregnancy_test: 'Pregnancy test',
};

const KINDS = Object.entries(TEST_NAMES).map(([value, name]) => ({ value, label: name.replace(/ .*/, '') }));

const RESULTS = [
  { value: 'negative', label: 'Negative' },
  { value: 'positive', label: 'Positive' },
];

const BLANK = { result: '', notes: '' };

export interface TestKind {
  value: string;
  onChange: (value: string) => void;
}

interface RapidTestEntryProps {
  connectionId: string;
  kind: TestKind;
  onSaved: () => void;
}

export function RapidTestEntry({ connectionId, kind, onSaved }: RapidTestEntryProps) {
  const { fields, bind, bindChoice, send } = useDraftFields(`rapid test of connection ${connectionId}`, BLANK);
  const { result, notes } = fields;
  const type = kind.value;
  const { run, busy } = useAction();
  const isSaving = busy();
  const test: PointOfCareTest = { type, name: labelOf(TEST_NAMES, type, type), ...compact({ result, notes }) };
  const recordTest = () =>
    run('test', () => send(() => record(connectionId, { pointOfCareTests: [test] })), {
      check: () => !result && 'Select the test result',
      ok: (isOnVisit) => `${test.name} ${isOnVisit ? 'on the visit — the doctor will see it' : 'saved'}`,
      fail: 'Could not record the test',
      then: onSaved,
    });
  return (
    <Card title="Rapid test" gap="md">
      <SegmentedTabs options={KINDS} {...kind} />
      <Choices label="Result" options={RESULTS} {...bindChoice('result')} />
      <Input label="Note (optional)" placeholder="e.g. faint line, repeated ×2" {...bind('notes')} />
      <Button
        label={isSaving ? 'Saving…' : 'Record test'}
        variant="outline"
        disabled={isSaving}
        onPress={() => void recordTest()}
      />
    </Card>
  );
}
