import { fieldsIn, VITAL_FORMS, VITAL_SIGNS, type VitalName, type VitalsForm } from '@/core/rules/clinical/vitalSigns';
import { useFieldChain } from '@/ui/fields/useFieldChain';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';

import { ScoreInput } from './ScoreInput';
import { typedVitalLevel, type TypedVitals } from './typedVitals';
import { VitalInput } from './VitalInput';

interface VitalInputsProps {
  form: VitalsForm;
  texts: TypedVitals;
  onType: (name: VitalName, text: string) => void;
}

/** The fields of a vitals form, each graded while it is typed. */
export function VitalInputs({ form, texts, onType }: VitalInputsProps) {
  const chain = useFieldChain(fieldsIn(form).filter((name) => !VITAL_SIGNS[name].isScore));
  return (
    <Stack>
      {VITAL_FORMS[form].map((line, place) => (
        <Row key={place} equal gap="md" align="end">
          {line.map((name) => {
            const { label, tag, unit, placeholder, keyboard, isScore } = VITAL_SIGNS[name];
            const value = texts[name] ?? '';
            const field = { label, value, onChangeText: (text: string) => onType(name, text) };
            return isScore ? (
              <ScoreInput {...field} key={name} tag={tag} />
            ) : (
              <VitalInput
                {...field}
                {...chain(name)}
                key={name}
                unit={unit}
                placeholder={placeholder}
                keyboard={keyboard}
                level={typedVitalLevel(name, value)}
              />
            );
          })}
        </Row>
      ))}
    </Stack>
  );
}
