import { useState } from 'react';

import type { CreditTerms } from '@/core/api/endpoints/creditTerms';
import { compact, useDraftFields } from '@/ui/useFields';

import type { CreditPolicy } from './useCreditPolicy';

export type Debtor = ReturnType<typeof useDebtor>;

/**
 * Who will owe a deferred balance, until when, and whether its fee is waived. Starts from the patient; with a `subject`,
 * such as the payment, who and when are there again when the person comes back.
 */
export function useDebtor(policy: CreditPolicy, patient: { name?: string; phone?: string } = {}, subject?: string) {
  const { fields, bind, set, reset } = useDraftFields(subject && `debtor ${subject}`, {
    customerName: patient.name ?? '',
    customerPhone: patient.phone ?? '',
    dueDate: '',
  });
  const [isWaiverAsked, setWaived] = useState(false);
  const isWaived = isWaiverAsked && policy.fee.allowPerInvoiceWaiver;
  /** What a payment says of them: texts trimmed, and nothing of what is blank or not waived. */
  const terms: CreditTerms = compact({ ...fields, waivePayLaterFee: isWaived || undefined });
  const isNamed = Boolean(terms.customerName && terms.customerPhone);
  return { fields, bind, set, reset, isWaived, setWaived, terms, isNamed };
}
