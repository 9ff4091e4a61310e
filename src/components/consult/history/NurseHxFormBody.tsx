import { Chip } from '@/ui/Chip';
import { SeveralChoices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { HX_DOMAINS, type HxDomain, type NurseHxValues } from './nurseHx';

type HxFieldName = Exclude<keyof NurseHxValues, 'hxRedFlagsNegative' | 'hxNothingElseConfirmed'>;
export type HxRow = readonly [field: HxFieldName, label: string, placeholder?: string];

interface NurseHxFormProps {
  values: NurseHxValues;
  onChange: (changed: Partial<NurseHxValues>) => void;
  /** The inputs and their words, for a screen that has its own. */
  layout?: readonly HxRow[];
  domainLabel?: (domain: HxDomain, isMarked: boolean) => string;
}

const LAYOUT: readonly HxRow[] = [
  ['hxComplaint', 'Presenting complaint *', 'e.g. Fever, headache and body aches for 3 days'],
  ['hxDuration', 'Duration of symptoms', 'e.g. 3 days'],
  ['hxSeverity', 'Severity'],
  ['hxAssociatedSymptoms', 'Associated symptoms', 'e.g. Chills, nausea, cough'],
  ['hxAllergies', 'Drug allergies', 'e.g. Penicillin, or NKDA'],
  ['hxMedications', 'Current medications', 'e.g. Amlodipine 5mg, Paracetamol'],
  ['hxPmh', 'Past medical history', 'e.g. Hypertension, Diabetes, Asthma'],
  ['hxPsh', 'Past surgical history', 'e.g. Appendectomy 2018, or None'],
  ['hxFamilyHistory', 'Family history', 'e.g. Maternal diabetes, or None known'],
  ['hxSocialHistory', 'Social history', 'e.g. Non-smoker, no alcohol'],
  ['hxRedFlags', 'Red flags screened', 'e.g. chest pain or shortness of breath'],
  ['hxAnythingElse', 'Anything else patient wants doctor to know', 'Any additional concerns from the patient'],
  ['hxMissingDomains', 'Unable to obtain / missing domains (non-blocking)'],
  ['hxNotes', 'Additional clinical history / triage notes', 'Additional observations or triage notes…'],
];

export function NurseHxFormBody({ layout = LAYOUT, ...form }: NurseHxFormProps) {
  return (
    <Stack>
      {layout.map((row) => (
        <HxInput key={row[0]} row={row} {...form} />
      ))}
    </Stack>
  );
}

const SEVERITIES = [
  { value: 'mild', label: 'Mild' },
  { value: 'moderate', label: 'Moderate' },
  { value: 'severe', label: 'Severe' },
] as const;

/** The two questions that may be answered by saying that there is nothing. */
const CONFIRMATIONS = {
  hxRedFlags: { flag: 'hxRedFlagsNegative', words: 'No red flags reported' },
  hxAnythingElse: { flag: 'hxNothingElseConfirmed', words: 'Nothing else reported' },
} as const;

const tickedKey = (domain: HxDomain, isMarked: boolean) => (isMarked ? `✓ ${domain}` : domain);

function HxInput({ row, values, onChange, domainLabel = tickedKey }: NurseHxFormProps & { row: HxRow }) {
  const [field, label, placeholder] = row;
  if (field === 'hxSeverity') {
    return (
      <Stack gap="xs">
        <Label text={label} />
        <SegmentedTabs
          options={SEVERITIES}
          value={values.hxSeverity}
          onChange={(hxSeverity) => onChange({ hxSeverity })}
        />
      </Stack>
    );
  }
  if (field === 'hxMissingDomains') {
    const marked = values.hxMissingDomains;
    return (
      <SeveralChoices
        label={label}
        options={HX_DOMAINS.map((value) => ({ value, label: domainLabel(value, marked.includes(value)) }))}
        value={marked}
        onChange={(hxMissingDomains) => onChange({ hxMissingDomains })}
      />
    );
  }
  const input = { label, placeholder, value: values[field] };
  if (field !== 'hxRedFlags' && field !== 'hxAnythingElse') {
    return <HxField {...input} multiline={field === 'hxNotes'} onChangeText={(text) => onChange({ [field]: text })} />;
  }
  const { flag, words } = CONFIRMATIONS[field];
  return (
    <Stack gap="sm">
      <HxField {...input} onChangeText={(text) => onChange({ [field]: text, [flag]: values[flag] && !text.trim() })} />
      <Row wrap>
        <Chip
          label={values[flag] ? `✓ Confirmed: ${words}` : `Confirm: ${words}`}
          selected={values[flag]}
          onPress={() => onChange({ [flag]: !values[flag] })}
        />
      </Row>
    </Stack>
  );
}

interface HxFieldProps {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  multiline?: boolean;
}

/** The label stands above the field: these are too long to stand in one, and the example stays in sight. */
export function HxField({ label, ...input }: HxFieldProps) {
  return (
    <Stack gap="xs">
      <Label text={label} />
      <Input accessibilityLabel={label} {...input} />
    </Stack>
  );
}

const Label = ({ text }: { text: string }) => (
  <Text variant="label" muted aria-hidden>
    {text}
  </Text>
);
