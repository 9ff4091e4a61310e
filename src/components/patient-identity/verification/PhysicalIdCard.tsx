/*
 * Lets permitted staff record that they have seen a patient's identity document. The outer
 * component chooses between two notices and the form, and the form sends the document and reports
 * success upwards. The role is tested before the patient's standing, so staff who may not confirm
 * see the first notice even for a patient already cleared.
 */
import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { compact, useSheetFields } from '@/ui/sending/useFields';

import type { LookedUpPatient } from './lookup';
import { ID_TYPES, mayConfirmPhysicalId } from './physicalId';

export function PhysicalIdCard({ patient, onVerified }: { patient: LookedUpPatient; onVerified: () => void }) {
  // A missing user gives no role, which counts as not permitted.
  const mayConfirm = useAuthStore(({ user }) => mayConfirmPhysicalId(user?.role));
  if (!mayConfirm) {
    return (
      <Notice
        tone="info"
        text="Physical ID confirmation needs a clinician or pharmacist"
        note="Tier 1 (Phone + Live Face Photo) already allows care and non-controlled medication pickup. Ask a nurse, doctor or pharmacist on shift to confirm Physical ID for controlled medications."
      />
    );
  }
  // A digital ID gives the highest tier without anybody having seen a document.
  if (patient.physicalIdVerified || patient.verificationTier === 2) {
    return <Notice tone="success" text="Physical ID confirmed — patient is cleared for controlled medications." />;
  }
  return <PhysicalIdForm patientId={patient.userId} onVerified={onVerified} />;
}

/**
 * A document type is chosen from the start, so the number is the one thing that has to be entered.
 */
const BLANK = { idType: 'nin', idNumber: '', notes: '' };

function PhysicalIdForm({ patientId, onVerified }: { patientId: string; onVerified: () => void }) {
  // The patient's id is part of the name given to these fields, so entries for two patients go by
  // different names.
  const { fields, bind, bindChoice, send } = useSheetFields(`sighted ID of patient ${patientId}`, BLANK);
  const { run, busy } = useAction();
  // The type and number come after the spread, so they are present whatever compact leaves out. '
  // A123 ' is sent as 'A123'.
  const sighted = { ...compact(fields), idType: fields.idType, idNumber: fields.idNumber.trim() };
  // On success onVerified runs, and VerifiedPatient passes its onDone for that, so a confirmed ID
  // closes the patient.
  const verify = () =>
    run('verify', () => send(() => pharmacyApi.verifyPhysicalId(patientId, sighted)), {
      // Gives false when there is a number and the message when there is none. It reads the
      // trimmed value, so a number of spaces alone is stopped too.
      check: () => !sighted.idNumber && 'Enter the ID number',
      ok: 'Patient ID verified',
      fail: 'Verification failed',
      buzz: 'both',
      then: onVerified,
    });
  return (
    <Card gap="md">
      <Choices label="ID Type" options={ID_TYPES} {...bindChoice('idType')} />
      <Input label="ID Number" placeholder="Enter the ID number" autoCorrect={false} {...bind('idNumber')} />
      <Input label="Notes (optional)" placeholder="Any verification notes" {...bind('notes')} />
      <Button label={busy() ? 'Verifying...' : 'Verify ID'} size="lg" disabled={busy()} onPress={() => void verify()} />
    </Card>
  );
}
