import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { toDate } from '@/core/rules/time';
import { firstStr } from '@/core/rules/words';

import type { ConsultationRecord } from '../workspace/consultation';
import { type PatientSummary, readPatientSummary } from '../workspace/patientSummary';
import { fetchConsultOrdersData } from './consultOrders';

/** A prescription or a laboratory order of this consultation. */
export interface OrderRow {
  id?: string;
  consultationId?: string;
  /** Its medications or tests. */
  items: { name: string; dosage?: string; frequency?: string }[];
  /** As it is shown: "Mar 4, 2026". */
  date?: string;
  status: string;
  routingChannel?: string;
  pharmacyId?: string;
}

export async function loadOrders(id: string, patientId?: string, held?: PatientSummary) {
  const { rx, labs, summary } = await fetchConsultOrdersData(id, patientId, held?.raw);
  return {
    rx: rx.map((row) => readOrder(row, row.prescriptionId, row.medications, 'active')),
    labs: labs.map((row) => readOrder(row, row.orderId, row.tests, 'pending')),
    summary: summary ? readPatientSummary(summary) : held,
  };
}

const readOrder = (row: Loose, id: unknown, items: unknown, usualStatus: string): OrderRow => ({
  id: firstStr(id, row.id),
  consultationId: firstStr(row.consultationId),
  items: listOf(items).flatMap((item) => {
    const { name, dosage, frequency } = fieldsOf(item);
    const called = firstStr(item, name);
    return called ? [{ name: called, dosage: firstStr(dosage), frequency: firstStr(frequency) }] : [];
  }),
  date: toDate(row.createdAt)?.toLocaleDateString('en-US', { month: 'short', day: 'numeric', year: 'numeric' }),
  status: firstStr(row.status)?.toLowerCase() ?? usualStatus,
  routingChannel: firstStr(row.routingChannel),
  pharmacyId: firstStr(row.pharmacyId, row.preferredLocalPharmacyId),
});

export const namesOf = ({ items }: OrderRow): string => items.map(({ name }) => name).join(', ');

/** The prescription whose pharmacy the handoff proposes. */
export const primaryPrescription = (rx: OrderRow[], id: string, { prescriptionId }: ConsultationRecord) =>
  rx.find((row) => prescriptionId && row.id === prescriptionId) ?? rx.find((row) => row.consultationId === id) ?? rx[0];
