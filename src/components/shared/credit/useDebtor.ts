import { useState } from 'react';

import type { CreditTerms } from '@/core/api/endpoints/creditTerms';
import { compact, useSheetFields } from '@/ui/sending/useFields';

import type { CreditPolicy } from './useCreditPolicy';

export type Debtor = ReturnType<typeof useDebtor>;

export type Patient = { patientName?: string; patientPhone?: string };

/** To begin with, the patient. */
export const owedBy = ({ patientName = '', patientPhone = '' }: Patient) => ({
  customerName: patientName,
  customerPhone: patientPhone,
  dueDate: '',
});

/** Who will owe what a patient leaves unpaid, until when, and whether its fee is waived. */
export function useDebtor(policy: CreditPolicy, patient: Patient, subject: string) {
  const form = useSheetFields(`debtor ${subject}`, owedBy(patient));
  const [isWaived, setWaived] = useState(false);
  return { ...form, setWaived, ...termsOf(policy, form.fields, isWaived) };
}

export function termsOf(policy: CreditPolicy, debtor: ReturnType<typeof owedBy>, isWaiverAsked: boolean) {
  const { customerName, customerPhone, dueDate } = debtor;
  const isWaived = isWaiverAsked && policy.fee.allowPerInvoiceWaiver;
  /** What a payment says of them: texts trimmed, and nothing of what is blank or not waived. */
  const terms: CreditTerms = compact({ customerName, customerPhone, dueDate, waivePayLaterFee: isWaived || null });
  return { isWaived, terms, isNamed: Boolean(terms.customerName && terms.customerPhone) };
}
