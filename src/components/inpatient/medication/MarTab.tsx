import { useState } from 'react';

import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Rows } from '@/ui/lists/Rows';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { stepOn } from '@/ui/sending/step';
import { ReasonSheet } from '@/ui/sheets/ReasonSheet';
import { Sheet } from '@/ui/sheets/Sheet';
import type { StatusTone } from '@/ui/theme';

import { ChartSection } from '../admission/ChartSection';
import type { Chart } from '../admission/useChart';
import { StatusCard } from '../StatusCard';
import { ALREADY_GIVEN, isGiven, localTime, type MedicationAdministration } from './medication';
import { PpidAdministrationSheet } from './PpidAdministrationSheet';
import { PrescribeSheet } from './PrescribeSheet';

interface Task {
  kind: 'give' | 'withhold' | 'stopped';
  id: string;
  drugName?: string;
}

/** A dose that a colleague has just given must not read "withheld": the next one would give it again. */
const WITHHOLD = (dose: MedicationAdministration) => ({
  by: dose.status,
  fault: isGiven(dose) && ALREADY_GIVEN,
  isDone: dose.status === 'withheld',
});

const NO_MEDICATIONS = {
  emoji: '💊',
  title: 'No medications',
  description: 'Scheduled medications for this admission appear here.',
};

/** The medication administration record. */
export function MarTab({ chart }: { chart: Chart }) {
  const { admissionId, isWritable, meds, reload } = chart;
  const [isPrescribing, setPrescribing] = useState(false);
  const [task, setTask] = useState<Task>();
  const endTask = () => setTask(undefined);
  // As the record has it now: a colleague may have given it since the sheet was opened.
  const medication = task && meds.find(({ administrationId }) => administrationId === task.id);
  // What was begun before the order went or the chart closed to writes isn't taken up again. The drug is in somebody's hand.
  if (task && task.kind !== 'stopped' && !(medication && isWritable)) setTask({ ...task, kind: 'stopped' });
  return (
    <>
      <SmallButtons
        variant="secondary"
        buttons={[chart.allows('prescribe') && { label: 'Prescribe medication', onPress: () => setPrescribing(true) }]}
      />
      <ChartSection chart={chart} of="meds" empty={NO_MEDICATIONS}>
        <Rows>
          {meds.map((dose, place) => (
            <MedicationCard
              key={dose.administrationId || place}
              medication={dose}
              onTask={isWritable ? setTask : undefined}
            />
          ))}
        </Rows>
      </ChartSection>
      <PrescribeSheet chart={chart} visible={isPrescribing} onClose={() => setPrescribing(false)} />
      {task?.kind === 'stopped' && (
        <Sheet visible onClose={endTask} title="Stop and check">
          <Notice
            tone="warning"
            text={`${task.drugName ?? 'This dose'} can no longer be recorded here: its order has left the medication record, or the stay has ended. Find out why before you give it.`}
            button={{ label: 'Done', onPress: endTask }}
          />
        </Sheet>
      )}
      {medication && task.kind === 'give' && (
        <PpidAdministrationSheet key={task.id} chart={chart} medication={medication} onClose={endTask} />
      )}
      {medication && task.kind === 'withhold' && (
        <ReasonSheet
          key={task.id}
          visible
          onClose={endTask}
          title="Withhold medication"
          intro={
            isGiven(medication)
              ? ALREADY_GIVEN
              : `${medication.drugName ?? 'This medication'} will be recorded as withheld.`
          }
          canSubmit={() => !isGiven(medication)}
          label="Reason"
          missing="Enter a reason"
          submit="Confirm withhold"
          thing={`withhold ${task.id}`}
          step={stepOn(medication, WITHHOLD, async () => {
            const status = await chart.lookUpDose(task.id);
            if (!status) throw new Error('The medication record could not be read.');
            return { ...medication, status };
          })}
          send={async (withheldReason) => {
            await inpatientApi.administerMed(admissionId, task.id, { status: 'withheld', withheldReason });
            chart.setDose(task.id, 'withheld');
          }}
          ok="Medication withheld"
          fail="Could not update medication"
          refresh={reload}
        />
      )}
    </>
  );
}

const TONES: Record<string, StatusTone> = {
  administered: 'success',
  missed: 'danger',
  refused: 'danger',
  withheld: 'warning',
};

interface MedicationCardProps {
  medication: MedicationAdministration;
  onTask?: (task: Task) => void;
}

function MedicationCard({ medication, onTask }: MedicationCardProps) {
  const { administrationId, drugName = 'Medication', dosage, route, frequency, scheduledTimes, status } = medication;
  return (
    <StatusCard
      title={drugName}
      caption={dots(dosage, route, frequency) || '—'}
      badge={{ label: titleCase(status), tone: labelOf(TONES, status, 'info' as const) }}
    >
      <Caption text={scheduledTimes.length > 0 && `Due: ${scheduledTimes.map(localTime).join(', ')}`} />
      {onTask && !!administrationId && !isGiven(medication) && (
        <SmallButtons
          variant="outline"
          buttons={[
            {
              label: 'Begin safety check',
              variant: 'primary',
              onPress: () => onTask({ kind: 'give', id: administrationId, drugName }),
            },
            { label: 'Withhold', onPress: () => onTask({ kind: 'withhold', id: administrationId, drugName }) },
          ]}
        />
      )}
    </StatusCard>
  );
}
