import { useState } from 'react';

import type { CreditTerms } from '@/core/api/endpoints/creditTerms';
import { compact, useSheetFields } from '@/ui/sending/useFields';

import type { CreditPolicy } from './useCreditPolicy';

export type Debtor = ReturnType<typeof useDebtor>;

interface Patient {
  name?: string;
  phone?: string;
}

/**
 * Who will owe a deferred balance, until when, and whether its fee is waived. Starts from the patient. Like the payment
 * that it is for, it is given up with its sheet unless it may have arrived.
 */
export function useDebtor(policy: CreditPolicy, { name = '', phone = '' }: Patient, subject: string) {
  const form = useSheetFields(`debtor ${subject}`, { customerName: name, customerPhone: phone, dueDate: '' });
  const [isWaiverAsked, setWaived] = useState(false);
  const isWaived = isWaiverAsked && policy.fee.allowPerInvoiceWaiver;
  /** What a payment says of them: texts trimmed, and nothing of what is blank or not waived. */
  const terms: CreditTerms = compact({ ...form.fields, waivePayLaterFee: isWaived || undefined });
  const isNamed = Boolean(terms.customerName && terms.customerPhone);
  return { ...form, isWaived, setWaived, terms, isNamed };
}
