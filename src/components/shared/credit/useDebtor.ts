import type { CreditTerms } from '@/core/api/endpoints/creditTerms';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { compact, useSheetFields } from '@/ui/sending/useFields';

import type { CreditPolicy } from './useCreditPolicy';

export type Debtor = ReturnType<typeof useDebtor>;

interface Patient {
  name?: string;
  phone?: string;
}

/**
 * Who will owe a deferred balance, until when, and whether its fee is waived. Starts from the patient. Like the payment
 * that it is for, it is given up with its sheet unless it may have arrived. `inSheet` is for who sends with `send`: the
 * waiver comes back with the rest. On a screen it is off at every start.
 */
export function useDebtor(
  policy: CreditPolicy,
  { name = '', phone = '' }: Patient,
  subject: string,
  { inSheet = false } = {},
) {
  const form = useSheetFields(`debtor ${subject}`, { customerName: name, customerPhone: phone, dueDate: '' });
  const [isWaiverAsked, setWaived, sendWaiver] = useSheetDraft(inSheet ? `waiver ${subject}` : undefined, false);
  const send: typeof form.send = (write) => sendWaiver(() => form.send(write));
  const isWaived = isWaiverAsked && policy.fee.allowPerInvoiceWaiver;
  /** What a payment says of them: texts trimmed, and nothing of what is blank or not waived. */
  const terms: CreditTerms = compact({ ...form.fields, waivePayLaterFee: isWaived || undefined });
  const isNamed = Boolean(terms.customerName && terms.customerPhone);
  return { ...form, send, isWaived, setWaived, terms, isNamed };
}
