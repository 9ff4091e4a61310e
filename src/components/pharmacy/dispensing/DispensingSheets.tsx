import type { Prescription } from '@/core/rules/clinical/prescription';

import type { PartnerPharmacy } from '../partners';
import { PartialDispenseRemSheet } from './PartialDispenseRemSheet';
import { PatientCodeSheet } from './PatientCodeSheet';
import { RemainderSheet } from './RemainderSheet';
import type { DispenseSelectionLine } from './selection';
import type { Dispensing } from './useDispensing';
import { VerifyPatientIdSheet } from './VerifyPatientIdSheet';

interface DispensingSheetsProps {
  prescription: Prescription;
  lines: DispenseSelectionLine[];
  pharmacies: PartnerPharmacy[];
  dispensing: Dispensing;
  busy: boolean;
  /** Other words to ask for the patient's code. */
  codeWords?: { title: string; text: string; verb: string };
}

export function DispensingSheets(props: DispensingSheetsProps) {
  const { prescription: rx, lines, pharmacies, dispensing, busy, codeWords } = props;
  const { sheet, remainder, close } = dispensing;
  return (
    <>
      {sheet === 'partial' && (
        <PartialDispenseRemSheet
          prescription={rx}
          initialMedications={lines.map((line) => ({ ...line, remainingQty: line.remainingQty ?? line.original }))}
          initialQtyOverrides={lines.map(({ checked, qty }) => (checked ? qty : 0))}
          pharmacies={pharmacies}
          submitting={busy}
          onSendAgain={dispensing.sendAgain}
          onSubmitPartialDispense={(body) => dispensing.submit({ kind: 'partial', body })}
          onClose={close}
        />
      )}
      {sheet === 'code' && (
        <PatientCodeSheet
          title="OTP required"
          text="This prescription contains a controlled substance. Enter the one-time code to authorize dispensing."
          verb="Confirm dispense"
          {...codeWords}
          code={dispensing.code}
          busy={busy}
          onChange={dispensing.setCode}
          onConfirm={dispensing.confirmCode}
          onClose={close}
        />
      )}
      <VerifyPatientIdSheet
        key={rx.accountId}
        visible={sheet === 'id'}
        patientId={rx.accountId}
        patientName={rx.patientName}
        currentTier={dispensing.tier}
        facePhotoUrl={rx.facePhotoUrl}
        onVerified={dispensing.onVerified}
        onClose={dispensing.closeIdCheck}
      />
      {remainder && <RemainderSheet remainder={remainder} onClose={dispensing.closeRemainder} />}
    </>
  );
}
