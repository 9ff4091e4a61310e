import { NurseHxFormBody, type HxRow } from '@/components/consult/history/NurseHxFormBody';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Pressable } from '@/ui/Pressable';
import { Text } from '@/ui/Text';

import type { WalkInHistory } from './useWalkInHistory';

const LAYOUT: HxRow[] = [
  ['hxComplaint', 'Chief complaint *', 'e.g. Fever and headache for 2 days'],
  ['hxDuration', 'Duration & HPI onset', 'e.g. Started 3 days ago, progressive'],
  ['hxSeverity', 'Severity'],
  ['hxAssociatedSymptoms', 'Associated symptoms / Review of systems', 'e.g. Chills, nausea, or None'],
  ['hxAllergies', 'Allergies', 'e.g. Penicillin or NKDA'],
  ['hxMedications', 'Current medications', 'e.g. Amlodipine 5mg, or None'],
  ['hxPmh', 'Past medical history', 'e.g. Hypertension, or None'],
  ['hxPsh', 'Past surgical history', 'e.g. Appendectomy 2018, or None'],
  ['hxFamilyHistory', 'Family history', 'e.g. Maternal diabetes, or None known'],
  ['hxSocialHistory', 'Social history', 'e.g. Non-smoker, no alcohol'],
  ['hxRedFlags', 'Red flags screened', 'e.g. chest pain or dyspnea'],
  ['hxAnythingElse', 'Anything else patient wants doctor to know', 'Any extra concerns from the patient'],
  ['hxNotes', 'Staff observations / Nurse triage notes', 'Observations or context for doctor'],
  ['hxMissingDomains', 'Unable to obtain'],
];

const domainLabel = (key: string, isMarked: boolean) => (isMarked ? `✓ Missing: ${key}` : `Mark missing: ${key}`);

interface WalkInHistoryCardProps {
  history: WalkInHistory;
  isOpen: boolean;
  onToggle: () => void;
  /** Hands the history over to the care station's AI intake. */
  onContinue: () => void;
}

export function WalkInHistoryCard({ history, isOpen, onToggle, onContinue }: WalkInHistoryCardProps) {
  return (
    <Card gap="md">
      <Pressable role="button" aria-expanded={isOpen} onPress={onToggle}>
        <CardHead
          title={`Clinical History (Hx) Intake ${history.isComplete ? '✓ Complete' : '(Required before doctor)'}`}
          caption="Complete all history domains or continue AI intake in Care Station"
        >
          <Text variant="label" tone="primary">
            {isOpen ? 'Hide ▲' : 'Open ▼'}
          </Text>
        </CardHead>
      </Pressable>
      {isOpen && (
        <>
          <NurseHxFormBody
            values={history.values}
            onChange={history.change}
            layout={LAYOUT}
            domainLabel={domainLabel}
          />
          <Button label="🤖 Complete AI Intake in Care Station" variant="outline" onPress={onContinue} />
        </>
      )}
    </Card>
  );
}
