import { useStore } from 'zustand';

import { DoctorStructuredHistorySheet } from '../history/DoctorStructuredHistorySheet';
import { withHistory } from '../history/structuredHistory';
import type { Workspace } from '../workspace/useWorkspace';
import { RadiologyOrderSheet } from './RadiologyOrderSheet';
import { withAcknowledged, withImagingOrder } from './radiologyResult';
import { RadiologyResultReviewSheet } from './RadiologyResultReviewSheet';
import { StagedImagingSheet } from './StagedImagingSheet';

/** The sheets of a consultation that change its patient summary. */
export function ConsultRadiologyModals({ workspace }: { workspace: Workspace }) {
  const { id, consult, clinician, name, brief, summary, draft, sheets, radiologyResults } = workspace;
  const { changeSummary, reloadConsultOrders } = workspace;
  const staged = useStore(draft, ({ imaging }) => imaging);
  const { report } = sheets.staged;
  const settling = sheets.bind('stagedImaging');
  const isHandoffWaiting = !!staged?.mayBeSent && sheets.bind('handoff').visible && !consult.isDone;
  return (
    <>
      <RadiologyOrderSheet
        {...sheets.bind('radiologyOrder')}
        consultationId={id}
        patientId={consult.patientId}
        patientName={name}
        facilityId={consult.facilityId}
        doctorId={clinician.id}
        doctorName={clinician.name}
        patientSummary={summary?.raw}
        onCreated={(order) => changeSummary((record) => withImagingOrder(record, order))}
        refresh={reloadConsultOrders}
        staged={staged}
        onSettleStaged={() => sheets.open('stagedImaging')}
        onStageForHandoff={(imaging) => {
          draft.setState({ imaging });
          sheets.open('handoff');
        }}
      />
      <RadiologyResultReviewSheet
        visible={!!report}
        onClose={() => sheets.stage({ report: undefined })}
        consultationId={id}
        // As it is by now: a colleague may have interpreted it since.
        result={radiologyResults.find((result) => result.id === report?.id) ?? report}
        isDone={consult.isDone}
        onAcknowledged={(resultId, note) => changeSummary((record) => withAcknowledged(record, resultId, note))}
        refresh={reloadConsultOrders}
      />
      <DoctorStructuredHistorySheet
        {...sheets.bind('doctorHx')}
        consultationId={id}
        patientSummary={summary?.raw}
        briefAllergies={brief.allergies}
        briefMedications={brief.medications}
        onSaved={(history) => changeSummary((record) => withHistory(record, history))}
        refresh={reloadConsultOrders}
      />
      {staged && (
        <StagedImagingSheet
          visible={settling.visible || isHandoffWaiting}
          onClose={() => {
            settling.onClose();
            if (isHandoffWaiting) sheets.close('handoff');
          }}
          staged={staged}
          patient={{
            patientId: consult.patientId,
            patientName: name,
            consultationId: id,
            referringDoctor: { doctorId: clinician.id, name: clinician.name ?? 'Referring Doctor' },
          }}
          onSettled={() => {
            draft.setState({ imaging: undefined });
            sheets.close('stagedImaging');
          }}
          onDoubt={() => draft.setState({ imaging: { ...staged, mayBeSent: true } })}
          refresh={reloadConsultOrders}
        />
      )}
    </>
  );
}
