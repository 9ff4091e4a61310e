import { inCapitals } from '@/core/rules/choices';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input, type InputProps } from '@/ui/fields/Input';

import type { ReportTexts } from './reportTexts';

const CRITICALITIES = inCapitals(['routine', 'urgent', 'critical']);

type Name = keyof ReportTexts;

const TEXTS: [name: Name, input: InputProps][] = [
  ['technique', {}],
  ['findings', { multiline: true, numberOfLines: 4 }],
  ['impression', { multiline: true, numberOfLines: 3 }],
  ['recommendation', {}],
];

interface ReportFieldsProps {
  /** What is typed over the report's own texts. */
  editor: {
    bind: (name: Name) => { value: string; onChangeText: (text: string) => void; warning?: string };
  };
  /** What isn't named isn't asked for. */
  labels: Partial<ReportTexts>;
  hints?: Partial<ReportTexts>;
  /** Nothing can be typed: the latest text isn't there yet, or what was typed is on its way. */
  isLocked?: boolean;
}

export function ReportFields({ editor: { bind }, labels, hints, isLocked = false }: ReportFieldsProps) {
  const criticality = bind('criticality');
  return (
    <>
      {TEXTS.filter(([name]) => labels[name]).map(([name, input]) => (
        <Input
          key={name}
          {...input}
          {...bind(name)}
          label={labels[name]}
          placeholder={hints?.[name]}
          editable={!isLocked}
        />
      ))}
      {!!labels.criticality && (
        <>
          <Choices
            label={labels.criticality}
            options={CRITICALITIES}
            value={criticality.value}
            disabled={isLocked}
            onChange={criticality.onChangeText}
          />
          <Caption text={criticality.warning} tone="warning" />
        </>
      )}
    </>
  );
}
