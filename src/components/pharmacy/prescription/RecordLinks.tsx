/*
 * Offers the way from a prescription to its visit, in a sheet over the same screen, and to the
 * patient's chart, by navigation. Each button needs its own id, so one may stand without the
 * other. An addendum saved in the sheet is passed up through onChanged.
 */
import { useState } from 'react';

import { openPatientChart } from '@/components/queue/links';
import { PriorVisitDetailSheet } from '@/components/queue/visit/PriorVisitDetailSheet';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';

/** The visit that the prescription came of, and the patient's chart. */
export function RecordLinks({ prescription, onChanged }: { prescription: Prescription; onChanged: () => void }) {
  const { consultationId, patientId, patientName = 'Patient' } = prescription;
  const [isVisitOpen, setVisitOpen] = useState(false);
  // With neither id there would be an empty row. It comes after useState because hooks must run on
  // each render.
  if (!consultationId && !patientId) return null;
  return (
    <>
      <Row equal>
        {!!consultationId && (
          <Button label="View Linked Visit Record" variant="outline" size="sm" onPress={() => setVisitOpen(true)} />
        )}
        {!!patientId && (
          <Button
            label="Patient Chart"
            variant="outline"
            size="sm"
            onPress={() => openPatientChart(patientId, consultationId, patientName)}
          />
        )}
      </Row>
      <PriorVisitDetailSheet
        visible={isVisitOpen}
        consultationId={consultationId}
        onAddendumSaved={onChanged}
        onClose={() => setVisitOpen(false)}
      />
    </>
  );
}
