import { formatGovernedIdentifier } from '@/core/rules/identity/presentationToken';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { type Fact, Facts } from '@/ui/Facts';
import { Picture } from '@/ui/Picture';
import { StatusBadge } from '@/ui/StatusBadge';

import type { ClinicalCodeResolution } from './answers';
import { ReplayWarning } from './ReplayWarning';

interface PersonResultProps {
  purpose: keyof typeof PROMPTS;
  person: ClinicalCodeResolution;
  onDone: () => void;
}

/** Whose code it is, and what must still be confirmed in person. */
export function PersonResult({ purpose, person, onDone }: PersonResultProps) {
  const particulars: Record<typeof purpose, Fact[]> = {
    patient: [['Verification tier', person.tier ?? UNKNOWN]],
    wristband: [['Admission', person.admission ?? UNKNOWN]],
    specimen: [
      ['Specimen', person.specimen ?? UNKNOWN],
      ['Lab request', person.labRequest ?? UNKNOWN],
    ],
  };
  return (
    <>
      <StatusBadge label="Resolved in current context" tone="success" dot={false} />
      {person.replayed && <ReplayWarning />}
      {!!person.facePhotoUrl && <Picture uri={person.facePhotoUrl} label="Patient's face" height={96} shape="round" />}
      <Facts
        stacked
        facts={[
          ['Patient', person.name ?? UNKNOWN],
          ['Date of birth', person.dateOfBirth || UNKNOWN],
          ['MRN', person.mrn && formatGovernedIdentifier(person.mrn)],
          ...particulars[purpose],
        ]}
      />
      <Caption text={PROMPTS[purpose]} />
      <Button label="Done" onPress={onDone} />
    </>
  );
}

const UNKNOWN = 'Not available';

const PROMPTS = {
  patient: 'This relationship-authorized lookup does not replace asking the patient to state two identifiers.',
  wristband: 'Confirm the admission is active and ask the patient to state both name and date of birth before care.',
  specimen:
    'Compare the label’s printed name and date of birth with the patient/order before collection or processing.',
};
