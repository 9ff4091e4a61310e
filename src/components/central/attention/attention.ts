import { adminOpsApi } from '@/core/api/endpoints/platformAdmin';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';
import { formatMinutes } from '@/core/rules/time';
import { titleCase } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

/** A consultation that is stuck, unattended or unpaid, and waits for an operator. */
export interface AttentionConsult {
  id: string;
  patientName: string;
  status: string;
  paymentStatus: string;
  doctorName: string;
  age: string;
  badge: { label: string; tone: StatusTone };
  servicePrice?: number;
  paidAmount?: number;
}

export function attentionReasonBadge(reason: string): AttentionConsult['badge'] {
  if (/pay|unpaid/i.test(reason)) return { label: 'Awaiting payment', tone: 'warning' };
  return { label: titleCase(reason), tone: /unattend|stuck/i.test(reason) ? 'danger' : 'neutral' };
}

/** What it means that one has left the list. */
export const NEEDS_NONE = 'This consultation needs no attention any more.';

export const loadAttention = async (): Promise<AttentionConsult[]> =>
  rowsOf((await adminOpsApi.attention({ limit: 100 })).data, (consult) => ({
    id: wordOf(consult.consultationId),
    patientName: wordOf(consult.patientName),
    status: wordOf(consult.status),
    paymentStatus: wordOf(consult.paymentStatus),
    doctorName: wordOf(consult.doctorName),
    age: `${formatMinutes(figureOf(consult.ageMinutes) ?? 0)} old`,
    badge: attentionReasonBadge(wordOf(consult.reason)),
    servicePrice: figureOf(consult.servicePrice),
    paidAmount: figureOf(consult.paidAmount),
  }));
