import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';

import type { SafetyAnswers, SafetyFlag } from './safety';

/** A switch or the allergy field with its label, or one of the fields that read the same everywhere. */
export type SafetyLine =
  | readonly [name: SafetyFlag | 'contrastAllergyDetails', label: string]
  | readonly [name: 'lmpDate']
  | readonly [name: 'kidneys'];

interface SafetyQuestionsProps {
  /** Each form asks in its own words and order. */
  lines: readonly SafetyLine[];
  answers: SafetyAnswers;
  onChange: (answers: SafetyAnswers) => void;
}

export const SafetyQuestions = ({ lines, ...form }: SafetyQuestionsProps) => (
  <Stack gap="xs">
    {lines.map((line) => (
      <Question key={line[0]} line={line} {...form} />
    ))}
  </Stack>
);

function Question({ line, answers, onChange }: Omit<SafetyQuestionsProps, 'lines'> & { line: SafetyLine }) {
  const bind = (name: Exclude<keyof SafetyAnswers, SafetyFlag>) => ({
    value: answers[name],
    onChangeText: (text: string) => onChange({ ...answers, [name]: text }),
  });
  const [name, label] = line;
  switch (name) {
    case 'lmpDate':
      return (
        answers.pregnancyChecked && (
          <Input label="LMP Date (YYYY-MM-DD, optional)" placeholder="2026-10-12" {...bind(name)} />
        )
      );
    case 'contrastAllergyDetails':
      return (
        (answers.contrastAllergyChecked || answers.contrastAllergy) && (
          <Input label={label} placeholder="None or describe reaction" {...bind(name)} />
        )
      );
    case 'kidneys':
      return (
        answers.contrastRequired && (
          <Row equal={160}>
            <Input label="eGFR (mL/min)" placeholder="90" keyboardType="numeric" {...bind('egfr')} />
            <Input label="Creatinine (mg/dL)" placeholder="0.9" keyboardType="numeric" {...bind('creatinine')} />
          </Row>
        )
      );
    default:
      return (
        <SafetyRow
          label={label}
          value={answers[name]}
          onValueChange={(isOn) => onChange({ ...answers, [name]: isOn })}
        />
      );
  }
}

interface SafetyRowProps {
  label: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
}

const SafetyRow = ({ label, value, onValueChange }: SafetyRowProps) => (
  <SwitchRow title={label} isOn={value} onChange={onValueChange} />
);
