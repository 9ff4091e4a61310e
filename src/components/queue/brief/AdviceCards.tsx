/*
 * Shows the AI's differential diagnoses and its suggested plan, with chips that carry them into
 * the clinical note. The cards hold no state and write nothing themselves: a press passes a
 * section name and a text to the caller. The callbacks are optional, and the chips drawn here
 * appear only when theirs is given. The wording for the note comes from briefNote, apart from the
 * single plan lists, which are joined here.
 */
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { AddToNoteChip } from './AddToNoteChip';
import { differentialLines, differentialText, planLines, type AppendToNote } from './briefNote';
import type { BriefDifferential, BriefPlan } from './intakeBrief';
import { NoteField } from './NoteField';

interface DifferentialsCardProps {
  differentials: BriefDifferential[];
  onAppend?: AppendToNote;
  /**
   * Gets the bare name, without likelihood or reasoning. It doesn't depend on onAppend: either may
   * be given without the other.
   */
  onSetDiagnosis?: (name: string) => void;
}

/**
 * The chip in the heading adds the whole list under 'Differential Diagnosis', while the one below
 * an entry adds just that entry under 'Assessment'. The list is shown in the order given, numbered
 * from 1, and keyed by place, so a repeated name does no harm.
 */
export const DifferentialsCard = ({ differentials, onAppend, onSetDiagnosis }: DifferentialsCardProps) => (
  <Card gap="md">
    <CardHead title="AI differential diagnosis" isHeading>
      {onAppend && (
        <AddToNoteChip
          label="+ Add DDx to note"
          onPress={() => onAppend('Differential Diagnosis', differentialLines(differentials).join('\n'))}
        />
      )}
    </CardHead>
    {differentials.map((differential, place) => (
      <Row key={place} align="start">
        <Text muted>{place + 1}.</Text>
        <Stack gap="xs" grow>
          <Row between>
            <Text variant="bodyMedium" grow>
              {differential.name}
            </Text>
            <Caption text={differential.likelihood} />
          </Row>
          <Caption text={differential.reasoning} />
          {(onSetDiagnosis || onAppend) && (
            <Row wrap>
              {onSetDiagnosis && (
                <AddToNoteChip label="+ Set as Diagnosis" onPress={() => onSetDiagnosis(differential.name)} />
              )}
              {onAppend && <AddToNoteChip onPress={() => onAppend('Assessment', differentialText(differential))} />}
            </Row>
          )}
        </Stack>
      </Row>
    ))}
  </Card>
);

export function PlanCard({ plan, onAppend }: { plan: BriefPlan; onAppend?: AppendToNote }) {
  const lines = planLines(plan);
  // A plan without lines draws no card, rather than a heading and a caution over nothing.
  if (!lines.length) return null;
  return (
    <Card tone="primary" gap="md">
      <CardHead title="AI-suggested plan" isHeading>
        {onAppend && (
          <AddToNoteChip label="+ Add full plan to note" onPress={() => onAppend('Plan', lines.join('\n'))} />
        )}
      </CardHead>
      <Caption text="Decision support only — review, amend, and save to your note." />
      {PLAN_LISTS.map(([list, label, chip, section]) => (
        <NoteField
          key={list}
          label={label}
          section={section}
          text={plan[list].join('; ')}
          shown={plan[list].join(' · ')}
          chip={chip}
          onAppend={onAppend}
        />
      ))}
    </Card>
  );
}

/**
 * Each entry holds the key in BriefPlan, the label, the text of the chip and the section of the
 * note. `as const` keeps the keys literal, which plan[list] needs to type-check. NoteField gets
 * each list twice: items A and B become "A; B" as text and "A · B" as shown.
 */
const PLAN_LISTS = [
  ['investigations', 'Investigations', '+ Add investigations to note', 'Plan (Investigations)'],
  ['initialManagement', 'Initial management', '+ Add management to note', 'Plan (Initial Management)'],
  ['safetyNetting', 'Safety-netting', '+ Add safety-netting to note', 'Plan (Safety-Netting)'],
] as const;
