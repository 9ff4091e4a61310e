import { useState } from 'react';

import { surveillanceApi } from '@/core/api/endpoints/surveillance';
import { titleCase } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Caption } from '@/ui/Caption';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Notice } from '@/ui/Notice';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { BoardCard } from '../board/BoardCard';
import type { SurveillanceEntry } from './surveillance';

const CLASSIFICATIONS = [
  { value: 'suspected', label: 'Suspected', hint: 'Meets the suspected case definition' },
  { value: 'probable', label: 'Probable', hint: 'Meets the probable case definition' },
  { value: 'confirmed', label: 'Confirmed', hint: 'Laboratory or epidemiologically confirmed' },
  { value: 'discarded', label: 'Discarded', hint: 'Investigated and does not meet the definition' },
];

interface ClassificationSheetProps {
  caseId: string;
  entry: SurveillanceEntry;
  refresh: () => unknown;
  onClose: () => void;
}

export function ClassificationSheet({ caseId, entry, ...sheet }: ClassificationSheetProps) {
  const facilityId = useFacilityId();
  const current = entry.status ?? '';
  const [chosen, setChosen] = useState({ status: current, over: current });
  // What was chosen over another classification is no answer to this one.
  const isChanged = chosen.over !== current;
  const status = isChanged ? current : chosen.status;
  return (
    <FormSheet
      {...sheet}
      visible
      title="Case classification"
      about={entry.title}
      above={
        <>
          <BoardCard title={entry.title} subtitle={entry.subtitle} />
          <RadioRows
            label="Classification"
            options={CLASSIFICATIONS}
            value={status}
            onChange={(wanted) => setChosen({ status: wanted, over: current })}
          />
          {isChanged && <Notice tone="warning" text={`Changed meanwhile: ${titleCase(current)}`} />}
          <Caption text="Recorded against your account and audited. Changing the classification does not notify the DSNO or submit anything externally — those are separate sign-offs on the web dashboard." />
        </>
      }
      fields={[]}
      canSubmit={() => status !== current}
      send={() => surveillanceApi.setCaseStatus(facilityId, caseId, { status })}
      submit="Update classification"
      ok="Classification updated"
      fail="Could not update this classification."
      thing={`case ${caseId}`}
    />
  );
}
