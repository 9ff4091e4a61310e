import { useState } from 'react';

import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { creditMethodsOf, type CreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { compact } from '@/ui/sending/useFields';
import { FormSheet } from '@/ui/sheets/FormSheet';

import type { Chart } from '../admission/useChart';

interface DeferCreditSheetProps {
  chart: Chart;
  policy: CreditPolicy;
  visible: boolean;
  onClose: () => void;
}

export function DeferCreditSheet({ chart, policy, visible, onClose }: DeferCreditSheetProps) {
  const { hospitalId, admissionId, patientName } = chart;
  const [isWaived, setWaived] = useState(false);
  const waivePayLaterFee = (isWaived && policy.fee.allowPerInvoiceWaiver) || undefined;
  return (
    <FormSheet
      visible={visible}
      onClose={() => {
        setWaived(false);
        onClose();
      }}
      title="Defer Balance to Credit Book"
      draft={`deferred bill ${admissionId}`}
      fields={[
        { name: 'method', label: 'Settlement method', options: creditMethodsOf(policy) },
        { name: 'customerName', label: 'Debtor / Guarantor Name', placeholder: patientName, autoCapitalize: 'words' },
        { name: 'customerPhone', label: 'Debtor Phone', placeholder: '+23480…', keyboardType: 'phone-pad' },
        { name: 'dueDate', label: 'Due Date (optional)', placeholder: 'YYYY-MM-DD' },
        { name: 'notes', label: 'Notes (optional)', multiline: true },
      ]}
      initial={{ method: 'credit', customerName: patientName }}
      submit="Defer Remaining Balance to Credit"
      send={({ method, ...terms }) =>
        inpatientApi.deferCredit(hospitalId, admissionId, {
          paymentMethod: method,
          method,
          ...compact({ ...terms, waivePayLaterFee }),
        })
      }
      ok="Remaining inpatient balance deferred to Credit Book"
      fail="Could not defer balance to credit"
      refresh={chart.reload}
    >
      {chart.bill && <DeferredFee principal={chart.bill.netDue} policy={policy} debtor={{ isWaived, setWaived }} />}
    </FormSheet>
  );
}
