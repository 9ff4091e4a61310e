import { useState } from 'react';

import type { CreditTerms } from '@/core/api/endpoints/creditTerms';
import { compact, useDraftFields, useSheetFields } from '@/ui/useFields';

import type { CreditPolicy } from './useCreditPolicy';

export type Debtor = ReturnType<typeof useDebtor>;

interface Patient {
  name?: string;
  phone?: string;
}

/**
 * Who will owe a deferred balance, until when, and whether its fee is waived. Starts from the patient; who and when are
 * there again when the person comes back to the `subject`, such as the payment.
 */
export const useDebtor = (policy: CreditPolicy, patient: Patient, subject: string) =>
  useTerms(policy, useDraftFields(`debtor ${subject}`, blankOf(patient)));

/** The same for a sheet that is mounted for each opening, as with `useSheetFields`. */
export const useSheetDebtor = (policy: CreditPolicy, patient: Patient, subject: string) =>
  useTerms(policy, useSheetFields(`debtor ${subject}`, blankOf(patient)));

const blankOf = ({ name = '', phone = '' }: Patient) => ({ customerName: name, customerPhone: phone, dueDate: '' });

type Form = ReturnType<typeof useDraftFields<'customerName' | 'customerPhone' | 'dueDate'>>;

function useTerms(policy: CreditPolicy, form: Form) {
  const [isWaiverAsked, setWaived] = useState(false);
  const isWaived = isWaiverAsked && policy.fee.allowPerInvoiceWaiver;
  /** What a payment says of them: texts trimmed, and nothing of what is blank or not waived. */
  const terms: CreditTerms = compact({ ...form.fields, waivePayLaterFee: isWaived || undefined });
  const isNamed = Boolean(terms.customerName && terms.customerPhone);
  return { ...form, isWaived, setWaived, terms, isNamed };
}
