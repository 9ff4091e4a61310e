import { useState } from 'react';
import { useStore } from 'zustand';

import { intakeApi } from '@/core/api/endpoints/intake';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { AICopilotActionChipsRow } from '../copilot/AICopilotActionChipsRow';
import { applied } from '../copilot/chips';
import type { Workspace } from '../workspace/useWorkspace';
import { buildNurseHx, nurseHxProblem } from './nurseHx';
import { NurseHxFormBody } from './NurseHxFormBody';
import { latestOf, loadNurseHx } from './recordedNurseHx';
import type { NurseHxDraft } from './useNurseHxDraft';

interface NurseCardsProps {
  workspace: Workspace;
  nurseHx: NurseHxDraft;
}

/** A nurse's share of a consultation: the history that the doctor waits for, and triage. */
export function NurseCards({ workspace, nurseHx }: NurseCardsProps) {
  const { id, consult, loadConsult, isBriefRead } = workspace;
  const { values, formProps, over, send } = nurseHx;
  const [isOpen, setOpen] = useState(false);
  const { run, busy } = useAction();

  const complete = async () => {
    // A colleague may have taken more of it since; on a weak line, what is on show has to do.
    const known = { consult, recorded: values };
    const latest = await latestOf(id, () => loadNurseHx(id), { known, recorded: isBriefRead ? known : undefined });
    const history = over(latest.recorded);
    const { triageBand } = latest.consult;
    const found = history.hxSeverity === 'severe' ? 'urgent' : 'routine';
    // A history may raise what triage has found, and never lowers it.
    const triagePriority = !triageBand || triageBand === 'routine' ? found : triageBand;
    return send(() => intakeApi.nurseComplete(id, buildNurseHx(history, { triagePriority })));
  };
  const submit = () =>
    run('history', complete, {
      check: () => nurseHxProblem(values),
      ok: 'Walk-in Nurse Hx Intake completed',
      fail: 'Could not complete nurse Hx intake',
      then: () => setOpen(false),
      refresh: loadConsult,
    });

  return (
    <>
      {/* The form stays: somebody may be typing there while a colleague ends the visit. */}
      {!consult.isDone && (
        <>
          <WalkInNurseHxPromptCard {...consult} onOpen={() => setOpen(true)} />
          <TriageCard workspace={workspace} nurseHx={nurseHx} />
        </>
      )}
      <ConfirmSheet
        visible={isOpen}
        title="Walk-In Nurse Hx Intake"
        text="Record the walk-in patient's presenting complaint and symptom history to satisfy the mandatory pre-consultation Hx intake gate before the doctor starts the consultation."
        verb="Complete Hx Intake"
        busy={busy()}
        onConfirm={submit}
        onClose={() => setOpen(false)}
      >
        <NurseHxFormBody {...formProps} />
      </ConfirmSheet>
    </>
  );
}

interface PromptCardProps {
  nurseIntakeComplete: boolean;
  hxIntakeComplete: boolean;
  onOpen: () => void;
}

function WalkInNurseHxPromptCard({ nurseIntakeComplete, hxIntakeComplete, onOpen }: PromptCardProps) {
  const isTaken = nurseIntakeComplete || hxIntakeComplete;
  return (
    <Card tone={nurseIntakeComplete ? 'success' : 'primary'} tinted gap="md">
      <CardHead title="Walk-In Nurse Hx Intake">
        <StatusBadge
          label={isTaken ? 'Hx Complete' : 'Required before Doctor'}
          tone={isTaken ? 'success' : 'warning'}
        />
      </CardHead>
      <Text variant="caption">
        Complete the walk-in patient&apos;s pre-consultation history intake so their consultation is unlocked for the
        doctor.
      </Text>
      <Button label={`${nurseIntakeComplete ? 'Update' : 'Complete'} Walk-In Nurse Hx Intake`} onPress={onOpen} />
    </Card>
  );
}

/** The chips write into the diagnosis. A nurse who can't save that gets their words in the history's notes instead. */
function TriageCard({ workspace: { clinician, advice, draft, steps }, nurseHx }: NurseCardsProps) {
  const diagnosis = useStore(draft, (now) => now.diagnosis);
  const written = clinician.canDx ? diagnosis : nurseHx.values.hxNotes;
  const write = (text: string) =>
    clinician.canDx ? draft.setState({ diagnosis: text }) : nurseHx.change({ hxNotes: text });
  return (
    <Card title="Nurse Triage AI Co-Pilot" gap="md">
      <AICopilotActionChipsRow
        role={clinician.role}
        targetField="vitals"
        advice={advice}
        currentValue={written}
        onApplyText={(text, mode) => write(applied(written, text, mode, '\n'))}
        onEscalate={steps.onEscalate}
      />
      {!clinician.canDx && !!nurseHx.typed.hxNotes && (
        <>
          <Text>{written}</Text>
          <Caption text="These notes are saved when you complete or update the Hx intake." />
        </>
      )}
    </Card>
  );
}
