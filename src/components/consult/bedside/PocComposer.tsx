import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/Choices';
import { Input } from '@/ui/Input';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { compact, useFields } from '@/ui/useFields';

import { POC_TYPES, pocSummary, pocTypeLabel, type PointOfCareTest } from './pointOfCare';

interface PocComposerProps {
  tests: readonly PointOfCareTest[];
  onChange: (tests: PointOfCareTest[]) => void;
}

/** The list of rapid tests belongs to the form around this; only the entry being typed is its own. */
export function PocComposer({ tests, onChange }: PocComposerProps) {
  const { fields, bind, bindChoice, reset } = useFields({
    type: 'malaria_rdt',
    result: '',
    value: '',
    unit: '',
    notes: '',
  });
  const entry: PointOfCareTest = { type: fields.type, ...compact(fields) };
  const add = () => {
    onChange([...tests, entry]);
    reset();
  };
  return (
    <Stack>
      {tests.map((test, place) => (
        <AddedTest key={place} test={test} onRemove={() => onChange(tests.filter((_, other) => other !== place))} />
      ))}
      <Choices<string> label="Test type" options={POC_TYPES} {...bindChoice('type')} />
      <Input label="Result (e.g. Positive / Negative)" autoCapitalize="sentences" {...bind('result')} />
      <Row equal={100}>
        <Input label="Value" {...bind('value')} />
        <Input label="Unit" autoCapitalize="none" {...bind('unit')} />
      </Row>
      <Input label="Notes (optional)" multiline {...bind('notes')} />
      <Button
        label="+ Add rapid test"
        variant="secondary"
        size="sm"
        disabled={!entry.result && !entry.value && !entry.notes}
        onPress={add}
      />
    </Stack>
  );
}

const AddedTest = ({ test, onRemove }: { test: PointOfCareTest; onRemove: () => void }) => (
  <Card elevation="none">
    <Row>
      <Stack grow gap="none">
        <Text variant="bodyMedium" numberOfLines={1}>
          {pocTypeLabel(test.type)}
        </Text>
        <Caption numberOfLines={1} text={pocSummary(test)} />
      </Stack>
      <Button
        label="×"
        accessibilityLabel="Remove test"
        variant="ghost"
        size="sm"
        fullWidth={false}
        onPress={onRemove}
      />
    </Row>
  </Card>
);
