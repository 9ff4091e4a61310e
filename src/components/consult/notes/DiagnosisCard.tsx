import { useStore } from 'zustand';

import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';

import { AICopilotActionChipsRow } from '../copilot/AICopilotActionChipsRow';
import { applied } from '../copilot/chips';
import { RadiologyLinkChips } from '../imaging/RadiologyLinkChips';
import type { Workspace } from '../workspace/useWorkspace';
import { changedUnder } from '../workspace/draft';
import { Unsaved } from './Unsaved';

export function DiagnosisCard({ workspace }: { workspace: Workspace }) {
  const { consult, clinician, draft, advice, radiologyResults, canWrite, sheets, notes, proposals } = workspace;
  const diagnosis = useStore(draft, (now) => now.diagnosis);
  const news = useStore(draft, (now) => changedUnder(now, 'diagnosis'));
  const inference = useStore(draft, (now) => now.inference);
  const linked = useStore(draft, (now) => now.linkedResultIds);

  const setDiagnosis = (text: string) => draft.setState({ diagnosis: text });
  return (
    <Card title="Working / Final Diagnosis" gap="md">
      {canWrite && (
        <AICopilotActionChipsRow
          role={clinician.role}
          targetField="diagnosis"
          advice={advice}
          currentValue={diagnosis}
          onApplyText={(text, mode) => setDiagnosis(applied(diagnosis, text, mode, '; '))}
          onSetDiagnosis={setDiagnosis}
          onAcceptManagementPlan={proposals.acceptManagementPlan}
          onPrescribe={proposals.openPrescribeWithIntervention}
          onOrderLab={() => sheets.open('labOrder')}
          onEscalate={workspace.steps.onEscalate}
        />
      )}
      <Input
        accessibilityLabel="Diagnosis"
        placeholder="Enter your working diagnosis…"
        multiline
        editable={canWrite}
        warning={consult.isLocked ? undefined : news}
        value={consult.isLocked ? consult.diagnosis : diagnosis}
        onChangeText={setDiagnosis}
      />
      {consult.isLocked &&
        UNSAVED.map(([field, title]) => (
          <Unsaved
            key={field}
            title={title}
            draft={draft}
            field={field}
            onOpenAddendum={clinician.canAddAddendum ? () => sheets.open('addendum') : undefined}
          />
        ))}
      {canWrite && (
        <>
          <RadiologyLinkChips
            results={radiologyResults}
            selectedIds={linked}
            onChange={(linkedResultIds) => draft.setState({ linkedResultIds })}
          />
          <Input
            label="Clinical Inference / Synthesis (optional)"
            placeholder="Imaging & lab correlation supporting diagnosis..."
            multiline
            value={inference}
            onChangeText={(text) => draft.setState({ inference: text })}
          />
          <Button
            label="Save Diagnosis"
            loading={notes.isSaving}
            onPress={() => notes.saveDiagnosis(diagnosis, draft.getState().note || undefined)}
          />
        </>
      )}
    </Card>
  );
}

const UNSAVED = [
  ['diagnosis', 'Diagnosis'],
  ['inference', 'Clinical Inference'],
] as const;
