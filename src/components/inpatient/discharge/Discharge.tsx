import { useState } from 'react';

import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { creditMethodsOf } from '@/components/shared/credit/useCreditPolicy';
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { choicesOf } from '@/core/rules/choices';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { goBackOr } from '@/ui/screens/goBackOr';
import type { Field } from '@/ui/sending/form';
import { stepOn } from '@/ui/sending/step';
import { FormSheet } from '@/ui/sheets/FormSheet';

import type { Chart } from '../admission/useChart';
import { type Deferral, describeFee, FEE_TERMS } from '../billing/useDeferral';
import { dischargeFailure, type DischargeForm, dischargeRequest } from './dischargeRequest';

const DISPOSITIONS = [
  { value: 'routine', label: 'Routine / Home' },
  { value: 'transferred', label: 'Transfer Facility' },
  { value: 'ama', label: 'AMA' },
];
const CONDITIONS = choicesOf(['improved', 'recovered', 'stable', 'deteriorated']);
const CLINICS = choicesOf([
  'General Medicine',
  'Cardiology',
  'Endocrinology',
  'Antenatal',
  'Paediatrics',
  'General Surgery',
]);

const FIELDS: Field<keyof DischargeForm>[] = [
  { name: 'summary', label: 'Discharge summary (optional)', multiline: true },
  { name: 'instructions', label: 'Follow-up instructions (optional)', multiline: true },
  { name: 'disposition', label: 'Discharge Disposition', options: DISPOSITIONS },
  { name: 'condition', label: 'Condition at Discharge', options: CONDITIONS },
  { name: 'clinic', label: 'Outpatient Follow-up & Referral Clinic (F25 / F33)', options: CLINICS },
  { name: 'referralNotes', label: 'Specialty referral notes (optional)', multiline: true },
];

const DISCHARGE = ({ admission, isWritable }: Chart) => ({
  by: admission?.status,
  fault: !isWritable && 'Discharge is not available for the current admission scope',
  isDone: admission?.isDischarged,
});

/** Ends the admission: the button and its sheet. */
export function Discharge({ chart, deferral }: { chart: Chart; deferral: Deferral }) {
  const { hospitalId, admissionId, admission, patientName } = chart;
  const userId = useAuthStore((session) => userIdOf(session.user));
  const [isOpen, setOpen] = useState(false);
  const discharge = (form: DischargeForm) =>
    inpatientApi.discharge(hospitalId, admissionId, {
      ...dischargeRequest(form, admission?.attendingDoctorId ?? userId),
      ...deferral.terms,
    });
  return (
    <>
      {chart.allows('discharge') && (
        <Button label="Discharge patient" variant="outline" onPress={() => setOpen(true)} />
      )}
      <FormSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        title="Discharge patient"
        readFirst
        intro={`Complete this admission for ${patientName}. Authorize discharge, sign summary, and schedule follow-up.`}
        draft={`discharge ${chart.admissionId}`}
        fields={FIELDS}
        initial={{ disposition: 'routine', condition: 'improved', clinic: 'General Medicine' }}
        step={stepOn(chart, DISCHARGE)}
        submit="Confirm discharge & sign"
        send={discharge}
        ok={
          deferral.isOn
            ? 'Patient discharged with remaining balance deferred to Credit Book'
            : 'Patient discharged and follow-up scheduled'
        }
        word={dischargeFailure}
        then={deferral.clear}
        leave={() => goBackOr('/(tabs)')}
        refresh={chart.reload}
      >
        <DeferralCard deferral={deferral} name={patientName} />
      </FormSheet>
    </>
  );
}

const DeferralCard = ({ deferral, name }: { deferral: Deferral; name: string }) => (
  <Card gap="md" elevation="none">
    <SwitchRow
      title="Defer Remaining Balance to Credit"
      note="Allows discharge when hospital credit policy is enabled by recording an open debtor ledger entry."
      {...deferral.toggle}
    />
    {deferral.isOn && (
      <>
        <Choices
          label="Settlement method"
          options={creditMethodsOf(deferral.policy)}
          value={deferral.method}
          onChange={deferral.setMethod}
        />
        <DebtorFields
          debtor={deferral.debtor}
          words={{ name: 'Debtor / Guarantor Name', nameHint: name, phone: 'Debtor Phone', due: 'Due Date (optional)' }}
        />
        {deferral.fee && <DeferredFee {...deferral.fee} describe={(fee) => `${describeFee(fee)} · ${FEE_TERMS}`} />}
      </>
    )}
  </Card>
);
