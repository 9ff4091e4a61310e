import { useStore } from 'zustand';

import { ConsultRecordSheet } from '../bedside/ConsultRecordSheet';
import { allergiesOf } from '../context/consultContext';
import type { HandoffResult } from '../handoff/handoffResult';
import { HandoffSheet } from '../handoff/HandoffSheet';
import { VisitWrapUpSheet } from '../handoff/VisitWrapUpSheet';
import { withHistory } from '../history/structuredHistory';
import { ConsultRadiologyModals } from '../imaging/ConsultRadiologyModals';
import { withAcknowledged, withImagingOrder } from '../imaging/radiologyResult';
import { StagedImagingSheet } from '../imaging/StagedImagingSheet';
import { LabOrderSheet } from '../lab-orders/LabOrderSheet';
import { LabResultReviewSheet } from '../lab-orders/LabResultReviewSheet';
import { AddendumModal } from '../notes/AddendumModal';
import { type OrderRow, primaryPrescription } from '../orders/orders';
import { LatePrescribeSheet } from '../prescribing/LatePrescribeSheet';
import { PrescribeSheet } from '../prescribing/PrescribeSheet';
import { StagedPrescriptionSheet } from '../prescribing/StagedPrescriptionSheet';
import { useUnsentPrescription } from '../prescribing/useUnsentPrescription';
import { changedUnder } from './draft';
import type { Workspace } from './useWorkspace';

/** Every sheet that opens from the workspace. */
export function WorkspaceSheets({ workspace }: { workspace: Workspace }) {
  const { id, clinician, draft, sheets, change, loadConsult } = workspace;
  return (
    <>
      {clinician.canOrder && <OrderSheets workspace={workspace} />}
      {!clinician.isNurseView && <ImagingSheets workspace={workspace} />}
      {!clinician.isNurseView && <CompletionSheets workspace={workspace} />}
      {clinician.canRecordVitals && (
        <ConsultRecordSheet {...sheets.bind('record')} consultationId={id} refresh={loadConsult} />
      )}
      <AddendumModal
        {...sheets.bind('addendum')}
        consultationId={id}
        consult={workspace.consult}
        author={clinician}
        draft={draft}
        change={change}
        loadConsult={loadConsult}
      />
    </>
  );
}

function OrderSheets({ workspace }: { workspace: Workspace }) {
  const { id, consult, brief, context, name, fullName, draft, sheets, holdSent, ownOrders } = workspace;
  const { loadConsult, reloadConsultOrders } = workspace;
  const unsent = useUnsentPrescription(id, draft, ownOrders.rx);
  const medications = useStore(draft, (now) => now.medications);
  const hasStagedImaging = useStore(draft, ({ imaging }) => !!imaging);
  const unsettled = unsent.names.length ? 'stagedPrescription' : hasStagedImaging ? 'stagedImaging' : undefined;
  // The lists don't wait for the consultation: an order that isn't seen would be placed again.
  const onOrderCreated = () => Promise.all([loadConsult(), reloadConsultOrders()]);
  const prescribing = {
    consultationId: id,
    initialMedications: medications,
    onClearDraft: () => draft.setState({ medications: undefined }),
    allergies: allergiesOf(consult.raw, brief, context.ehrAllergies),
    refresh: onOrderCreated,
    onPrescribed: (order: OrderRow) => holdSent('rx', order),
  };
  return (
    <>
      <PrescribeSheet {...sheets.bind('prescribe')} {...prescribing} patientId={consult.patientId} />
      <LatePrescribeSheet {...sheets.bind('latePrescribe')} {...prescribing} listed={ownOrders.rx} />
      <LabOrderSheet
        {...sheets.bind('labOrder')}
        consultationId={id}
        // An incomplete list may show an older order of the same tests only later.
        listed={workspace.areOrdersAwaited || workspace.haveOrdersFailed ? undefined : workspace.orders.labs}
        refresh={onOrderCreated}
        onOrdered={(order) => holdSent('labs', order)}
      />
      <LabResultReviewSheet
        {...sheets.bind('labReview')}
        consultationId={id}
        patientName={fullName ?? name}
        walkInCode={consult.walkInCode}
        consultation={consult.raw}
        refresh={loadConsult}
        onSettle={unsettled && (() => sheets.open(unsettled))}
        saveTyped={workspace.notes.saveTyped}
      />
    </>
  );
}

function ImagingSheets({ workspace }: { workspace: Workspace }) {
  const {
    id,
    consult,
    clinician,
    name,
    brief,
    summary,
    draft,
    sheets,
    changeSummary,
    reloadConsultOrders,
    radiologyResults,
  } = workspace;
  const staged = useStore(draft, ({ imaging }) => imaging);
  const { report } = sheets.staged;
  const order = sheets.bind('radiologyOrder');
  const history = sheets.bind('doctorHx');
  const settling = sheets.bind('stagedImaging');
  const isHandoffWaiting = !!staged?.mayBeSent && sheets.bind('handoff').visible && !consult.isDone;
  return (
    <>
      <ConsultRadiologyModals
        showRadOrder={order.visible}
        onCloseRadOrder={order.onClose}
        // As it is by now: a colleague may have interpreted it since.
        selectedRadResult={radiologyResults.find(({ id }) => id === report?.id) ?? report}
        onCloseRadResult={() => sheets.stage({ report: undefined })}
        showDoctorHx={history.visible}
        onCloseDoctorHx={history.onClose}
        consultationId={id}
        patientId={consult.patientId}
        patientName={name}
        facilityId={consult.facilityId}
        doctorId={clinician.id}
        doctorName={clinician.name}
        isDone={consult.isDone}
        patientSummary={summary?.raw}
        briefAllergies={brief.allergies}
        briefMedications={brief.medications}
        onCreated={(order) => changeSummary((record) => withImagingOrder(record, order))}
        onAcknowledged={(resultId, note) => changeSummary((record) => withAcknowledged(record, resultId, note))}
        onHistorySaved={(history) => changeSummary((record) => withHistory(record, history))}
        onReloadOrders={reloadConsultOrders}
        staged={staged}
        onSettleStaged={() => sheets.open('stagedImaging')}
        onStageForHandoff={(imaging) => {
          draft.setState({ imaging });
          sheets.open('handoff');
        }}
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

function CompletionSheets({ workspace }: { workspace: Workspace }) {
  const { id, consult, clinician, ownOrders, sentPrescription, draft, sheets, notes, loadConsult } = workspace;
  const { rx, labs } = ownOrders;
  const handoff = sheets.bind('handoff');
  const wrapUp = sheets.bind('wrapUp');
  // Closed, they don't follow the typing.
  const isOpen = handoff.visible || wrapUp.visible;
  const diagnosis = useStore(draft, (now) => (isOpen ? now.diagnosis : ''));
  const note = useStore(draft, (now) => (isOpen ? now.note : ''));
  const imaging = useStore(draft, (now) => now.imaging);
  const diagnosisNews = useStore(draft, (now) => changedUnder(now, 'diagnosis'));
  const noteNews = useStore(draft, (now) => changedUnder(now, 'note'));
  const news = [diagnosisNews && `Diagnosis. ${diagnosisNews}`, noteNews && `Clinical note. ${noteNews}`];
  const unsent = useUnsentPrescription(id, draft, rx);
  const settling = sheets.bind('stagedPrescription');
  const isHandoffWaiting = unsent.names.length > 0 && clinician.canOrder && handoff.visible && !consult.isDone;

  function onHandoffCompleted(result: HandoffResult) {
    // Both texts went along, so the record holds them, in its own words.
    draft.setState({ stored: { diagnosis: diagnosis.trim(), note: note.trim() }, imaging: undefined });
    sheets.stage({ handoff: result });
    sheets.close('handoff');
  }
  const prescription = primaryPrescription(rx, consult, sentPrescription);
  const visit = {
    consultationId: id,
    hasPrescription: rx.length > 0 || !!consult.prescriptionId,
    hasLabOrders: labs.length > 0 || consult.hasLabOrders,
    defaultRoutingChannel: prescription?.routingChannel,
    defaultPharmacyId: prescription?.pharmacyId,
    isRoutingUnknown: !prescription && !!consult.prescriptionId,
    finalWords: notes.finalWords,
    news: news.flatMap((text) => text || []),
    onCompleted: onHandoffCompleted,
    refresh: loadConsult,
  };
  return (
    <>
      <HandoffSheet
        {...handoff}
        {...visit}
        visible={handoff.visible && !consult.isDone && !imaging?.mayBeSent && !isHandoffWaiting}
        patientId={consult.patientId}
        stagedRadiologyOrder={imaging}
      />
      <VisitWrapUpSheet
        {...wrapUp}
        {...visit}
        consultation={consult}
        patientName={workspace.name}
        canDx={clinician.canDx}
        canRx={clinician.canRx}
        isNurseView={clinician.isNurseView}
        diagnosis={diagnosis}
        setDiagnosis={(text) => draft.setState({ diagnosis: text })}
        clinicalNote={note}
        setClinicalNote={(text) => draft.setState({ note: text })}
        savingDx={notes.isSaving}
        onSaveDiagnosis={notes.saveDiagnosis}
        ddxData={workspace.advice.ddx}
        rxCount={rx.length}
        labCount={labs.length}
        poctCount={workspace.pocTests.length}
        radCount={workspace.radiologyOrders.length}
        onSettleImaging={imaging && (() => sheets.open('stagedImaging'))}
        onSettlePrescription={
          clinician.canOrder && unsent.names.length ? () => sheets.open('stagedPrescription') : undefined
        }
        onOpenPrescribe={() => sheets.open('prescribe')}
        onOpenLabOrder={() => sheets.open('labOrder')}
        onOpenPoctOrder={workspace.orderRapidTests}
        onOpenRadiologyOrder={() => sheets.open('radiologyOrder')}
        onOpenFullHandoff={() => sheets.open('handoff')}
        onProceedNextCase={workspace.proceedToNextCase}
      />
      <StagedPrescriptionSheet
        visible={settling.visible || isHandoffWaiting}
        names={unsent.names}
        onClose={() => {
          settling.onClose();
          if (isHandoffWaiting) handoff.onClose();
        }}
        onOpen={() => {
          settling.onClose();
          handoff.onClose();
          wrapUp.onClose();
          sheets.open('prescribe');
        }}
        onDrop={() => {
          unsent.drop();
          settling.onClose();
        }}
      />
    </>
  );
}
