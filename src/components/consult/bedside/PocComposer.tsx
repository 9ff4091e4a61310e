import { useState } from 'react';

import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { compact, useFields } from '@/ui/sending/useFields';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { POC_TYPES, pocSummary, pocLabel } from './pointOfCare';

interface PocComposerProps {
  tests: readonly PointOfCareTest[];
  onChange: (tests: PointOfCareTest[]) => void;
  /** For a form that keeps what it has sent: the tests as they stand have arrived, and the next one typed is another. */
  areSent?: boolean;
}

/**
 * The list of rapid tests belongs to the form around this, and the one being typed is its last: a save takes it along,
 * added or not.
 */
export function PocComposer({ tests, onChange, areSent = false }: PocComposerProps) {
  const { fields, set, reset } = useFields({
    type: 'malaria_rdt',
    result: '',
    value: '',
    unit: '',
    notes: '',
  });
  const [isTyping, setTyping] = useState(false);
  // The form has been sent, and perhaps emptied.
  if (isTyping && (areSent || !tests.length)) {
    setTyping(false);
    reset();
  }
  const added = isTyping ? tests.slice(0, -1) : tests;
  const edit = (name: keyof typeof fields) => (text: string) => {
    const { type, ...told } = { ...fields, [name]: text };
    const isTold = !!(told.result.trim() || told.value.trim() || told.notes.trim());
    set(name, text);
    setTyping(isTold);
    onChange(isTold ? [...added, { type, ...compact<PointOfCareTest>(told) }] : [...added]);
  };
  const bind = (name: keyof typeof fields) => ({ value: fields[name], onChangeText: edit(name) });
  const add = () => {
    setTyping(false);
    reset();
  };
  return (
    <Stack>
      {added.map((test, place) => (
        <AddedTest key={place} test={test} onRemove={() => onChange(tests.filter((_, other) => other !== place))} />
      ))}
      <Choices<string> label="Test type" oneLine options={POC_TYPES} value={fields.type} onChange={edit('type')} />
      <Input label="Result (e.g. Positive / Negative)" autoCapitalize="sentences" {...bind('result')} />
      <Row equal={100}>
        <Input label="Value" {...bind('value')} />
        <Input label="Unit" autoCapitalize="none" {...bind('unit')} />
      </Row>
      {fields.type === 'blood_glucose' && !!fields.value.trim() && !fields.unit.trim() && (
        <Caption
          tone="warning"
          text="In mg/dL or in mmol/L? Without its unit, 30 may be far too low or far too high."
        />
      )}
      <Input label="Notes (optional)" multiline {...bind('notes')} />
      <Button label="+ Add rapid test" variant="secondary" size="sm" disabled={!isTyping} onPress={add} />
    </Stack>
  );
}

const AddedTest = ({ test, onRemove }: { test: PointOfCareTest; onRemove: () => void }) => (
  <Card elevation="none">
    <Row>
      <Stack grow gap="none">
        <Text variant="bodyMedium" numberOfLines={1}>
          {pocLabel(test)}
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
