import { inCapitals } from '@/core/rules/choices';
import { Choices } from '@/ui/Choices';
import { Input, type InputProps } from '@/ui/Input';

import type { ReportTexts } from './reportTexts';

const CRITICALITIES = inCapitals(['routine', 'urgent', 'critical']);

const TEXTS: [name: keyof ReportTexts, input: InputProps][] = [
  ['technique', {}],
  ['findings', { multiline: true, numberOfLines: 4 }],
  ['impression', { multiline: true, numberOfLines: 3 }],
  ['recommendation', {}],
];

interface ReportFieldsProps {
  texts: ReportTexts;
  onChange: (name: keyof ReportTexts, text: string) => void;
  /** What isn't named isn't asked for. */
  labels: Partial<ReportTexts>;
  hints?: Partial<ReportTexts>;
}

export const ReportFields = ({ texts, onChange, labels, hints }: ReportFieldsProps) => (
  <>
    {TEXTS.filter(([name]) => labels[name]).map(([name, input]) => (
      <Input
        key={name}
        {...input}
        label={labels[name]}
        placeholder={hints?.[name]}
        value={texts[name]}
        onChangeText={(text) => onChange(name, text)}
      />
    ))}
    {!!labels.criticality && (
      <Choices
        label={labels.criticality}
        options={CRITICALITIES}
        value={texts.criticality}
        onChange={(criticality) => onChange('criticality', criticality)}
      />
    )}
  </>
);
