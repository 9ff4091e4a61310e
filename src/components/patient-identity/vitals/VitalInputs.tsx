import { useFieldChain } from '@/ui/fields/useFieldChain';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';

import { typedVitalLevel, type VitalField } from './typedVitals';
import { VitalInput } from './VitalInput';

interface VitalInputsProps<Name extends string> {
  /** The fields that share a line. */
  rows: readonly (readonly VitalField<Name>[])[];
  texts: Partial<Record<Name, string>>;
  onType: (name: Name, text: string) => void;
}

/** The fields of a vitals form, each graded while it is typed. */
export function VitalInputs<Name extends string>({ rows, texts, onType }: VitalInputsProps<Name>) {
  const chain = useFieldChain(rows.flat().map(({ key }) => key));
  return (
    <Stack>
      {rows.map((fields, line) => (
        <Row key={line} equal gap="md" align="end">
          {fields.map(({ key, gradedAs, isPressure, ...field }) => (
            <VitalInput
              {...field}
              {...chain(key)}
              key={key}
              value={texts[key] ?? ''}
              level={typedVitalLevel(gradedAs ?? key, texts[key])}
              onChangeText={(text) => onType(key, text)}
            />
          ))}
        </Row>
      ))}
    </Stack>
  );
}
