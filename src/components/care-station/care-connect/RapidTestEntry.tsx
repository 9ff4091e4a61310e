import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/Choices';
import { Input } from '@/ui/Input';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { compact, useFields } from '@/ui/useFields';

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

interface RapidTestEntryProps {
  isSaving: boolean;
  /** Gives whether it was saved. */
  onRecord: (test: PointOfCareTest) => Promise<boolean>;
}

export function RapidTestEntry({ isSaving, onRecord }: RapidTestEntryProps) {
  const { fields, bind, bindChoice, reset } = useFields({ type: 'malaria_rdt', result: '', notes: '' });
  const { type, result, notes } = fields;
  const recordTest = async () => {
    if (await onRecord({ type, name: labelOf(TEST_NAMES, type, type), ...compact({ result, notes }) })) reset({ type });
  };
  return (
    <Card title="Rapid test" gap="md">
      <SegmentedTabs options={KINDS} {...bindChoice('type')} />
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
