import { useStore } from 'zustand';

import { toast } from '@/ui/toast';

import { ConsultRecordSheet } from '../bedside/ConsultRecordSheet';
import type { HandoffResult } from '../handoff/handoffResult';
import { HandoffSheet } from '../handoff/HandoffSheet';
import { VisitWrapUpSheet } from '../handoff/VisitWrapUpSheet';
import { ConsultRadiologyModals } from '../imaging/ConsultRadiologyModals';
import { LabOrderSheet } from '../lab-orders/LabOrderSheet';
import { LabResultReviewSheet } from '../lab-orders/LabResultReviewSheet';
import { AddendumModal } from '../notes/AddendumModal';
import { primaryPrescription } from '../orders/orders';
import { LatePrescribeSheet } from '../prescribing/LatePrescribeSheet';
import { PrescribeSheet } from '../prescribing/PrescribeSheet';
import type { Workspace } from './useWorkspace';

/** Every sheet that opens from the workspace. */
export function WorkspaceSheets({ workspace }: { workspace: Workspace }) {
  const { id, clinician, sheets, change, loadConsult } = workspace;
  return (
    <>
      {clinician.canOrder && <OrderSheets workspace={workspace} />}
      {!clinician.isNurseView && <ImagingSheets workspace={workspace} />}
      {!clinician.isNurseView && <CompletionSheets workspace={workspace} />}
      {clinician.canRecordVitals && (
        <ConsultRecordSheet {...sheets.bind('record')} consultationId={id} onSaved={loadConsult} />
      )}
      <AddendumModal
        {...sheets.bind('addendum')}
        consultationId={id}
        author={clinician}
        change={change}
        loadConsult={loadConsult}
      />
    </>
  );
}

function OrderSheets({ workspace }: { workspace: Workspace }) {
  const { id, consult, name, fullName, sheets, loadConsult, reloadConsultOrders } = workspace;
  // The lists don't wait for the consultation: an order that isn't seen would be placed again.
  const onOrderCreated = () => void Promise.all([loadConsult(), reloadConsultOrders()]);
  const unstage = () => sheets.stage({ medications: undefined });
  return (
    <>
      <PrescribeSheet
        {...sheets.bind('prescribe')}
        consultationId={id}
        patientId={consult.patientId}
        initialMedications={sheets.staged.medications}
        onClearDraft={unstage}
        onPrescribed={() => {
          unstage();
          onOrderCreated();
        }}
      />
      <LatePrescribeSheet {...sheets.bind('latePrescribe')} consultationId={id} onPrescribed={onOrderCreated} />
      <LabOrderSheet {...sheets.bind('labOrder')} consultationId={id} onOrdered={onOrderCreated} />
      <LabResultReviewSheet
        {...sheets.bind('labReview')}
        consultationId={id}
        patientName={fullName ?? name}
        walkInCode={consult.walkInCode}
        consultation={consult.raw}
        onComplete={() => loadConsult()}
      />
    </>
  );
}

function ImagingSheets({ workspace }: { workspace: Workspace }) {
  const { id, consult, clinician, name, brief, summary, context, sheets, reloadConsultOrders } = workspace;
  const order = sheets.bind('radiologyOrder');
  const history = sheets.bind('doctorHx');
  return (
    <ConsultRadiologyModals
      showRadOrder={order.visible}
      onCloseRadOrder={order.onClose}
      selectedRadResult={sheets.staged.report}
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
      ehrAllergies={context.ehrAllergies}
      ehrConditions={context.ehrConditions}
      ehrMedications={context.ehrMedications}
      briefAllergies={brief.allergies}
      briefMedications={brief.medications}
      // Not waited for: in a dead spot the read would hold a sheet whose write has long arrived.
      onReloadOrders={() => void reloadConsultOrders()}
      onStageForHandoff={(imaging) => {
        sheets.stage({ imaging });
        sheets.open('handoff');
      }}
    />
  );
}

function CompletionSheets({ workspace }: { workspace: Workspace }) {
  const { id, consult, clinician, orders, draft, sheets, writes, loadConsult } = workspace;
  const { rx = [], labs = [] } = orders ?? {};
  const handoff = sheets.bind('handoff');
  const wrapUp = sheets.bind('wrapUp');
  // Closed, they don't follow the typing.
  const isOpen = handoff.visible || wrapUp.visible;
  const diagnosis = useStore(draft, (now) => (isOpen ? now.diagnosis : ''));
  const note = useStore(draft, (now) => (isOpen ? now.note : ''));

  function onHandoffCompleted(result: HandoffResult) {
    sheets.stage({ handoff: result });
    sheets.close('handoff');
    toast.success('Consultation completed');
    return loadConsult();
  }
  const prescription = primaryPrescription(rx, id, consult);
  const visit = {
    consultationId: id,
    hasPrescription: rx.length > 0 || !!consult.prescriptionId,
    hasLabOrders: labs.length > 0 || consult.hasLabOrders,
    defaultRoutingChannel: prescription?.routingChannel,
    defaultPharmacyId: prescription?.pharmacyId,
    onCompleted: onHandoffCompleted,
  };
  return (
    <>
      <HandoffSheet
        {...handoff}
        {...visit}
        patientId={consult.patientId}
        defaultDiagnosis={diagnosis}
        defaultNote={note}
        stagedRadiologyOrder={sheets.staged.imaging}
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
        savingDx={workspace.isSaving}
        onSaveDiagnosis={writes.saveDiagnosis}
        ddxData={workspace.advice.ddx}
        rxCount={rx.length}
        labCount={labs.length}
        poctCount={workspace.pocTests.length}
        radCount={workspace.radiologyOrders.length}
        hasStagedImaging={!!sheets.staged.imaging}
        onOpenPrescribe={() => sheets.open('prescribe')}
        onOpenLabOrder={() => sheets.open('labOrder')}
        onOpenPoctOrder={workspace.orderRapidTests}
        onOpenRadiologyOrder={() => sheets.open('radiologyOrder')}
        onOpenFullHandoff={() => sheets.open('handoff')}
        onProceedNextCase={workspace.proceedToNextCase}
      />
    </>
  );
}
