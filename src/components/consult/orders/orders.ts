import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { listedStatus } from '@/core/rules/clinical/prescription';
import { SHORT_DATE, toDate, writerOf } from '@/core/rules/time';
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
  /** In epoch milliseconds. */
  at?: number;
  /** As it is shown: "Mar 4, 2026". */
  date?: string;
  status: string;
  routingChannel?: string;
  pharmacyId?: string;
}

export interface Orders {
  rx: OrderRow[];
  labs: OrderRow[];
}

export async function loadOrders(id: string, patientId?: string, held?: PatientSummary) {
  const { rx, labs, summary } = await fetchConsultOrdersData(id, patientId, held?.raw);
  return {
    rx: rx.map(readPrescribed),
    labs: labs.map(readLabOrder),
    /** Absent when it could not be read: the lists may then lack what has been ordered since. */
    summary: summary && readPatientSummary(summary, Date.now()),
  };
}

/** Of a list, or of the answer to what was sent together with that. */
export const readPrescribed = (row: Loose): OrderRow => readOrder(row, row.prescriptionId, row.medications, 'active');
export const readLabOrder = (row: Loose): OrderRow => readOrder(row, row.orderId, row.tests, 'pending');

/** The orders with what has just been sent, the newest first, until a list has that itself. */
export function withSent(listed: Partial<Orders> = {}, sent: Orders): Orders {
  const merged = (rows: OrderRow[] = [], own: OrderRow[]) => [
    ...own.filter((order) => !rows.some((row) => isSame(row, order))),
    ...rows,
  ];
  return { rx: merged(listed.rx, sent.rx), labs: merged(listed.labs, sent.labs) };
}

const isSame = (row: OrderRow, sent: OrderRow) => (sent.id ? row.id === sent.id : namesOf(row) === namesOf(sent));

const writeDay = writerOf(SHORT_DATE, 'en-US');

const readOrder = (row: Loose, id: unknown, items: unknown, usualStatus: string): OrderRow => ({
  id: firstStr(id, row.id),
  consultationId: firstStr(row.consultationId),
  items: listOf(items).flatMap((item) => {
    const { name, dosage, frequency } = fieldsOf(item);
    const called = firstStr(item, name);
    return called ? [{ name: called, dosage: firstStr(dosage), frequency: firstStr(frequency) }] : [];
  }),
  at: toDate(row.createdAt)?.getTime(),
  date: writeDay(row.createdAt) || undefined,
  status: listedStatus(row)?.toLowerCase() ?? usualStatus,
  routingChannel: firstStr(row.routingChannel),
  pharmacyId: firstStr(row.pharmacyId, row.preferredLocalPharmacyId),
});

export const namesOf = ({ items }: OrderRow): string => items.map(({ name }) => name).join(', ');

/** Those that were ordered at this visit. The patient's record lists others too, some of which name no consultation. */
export const orderedAt = (rows: OrderRow[], id: string, sent: OrderRow[], knownIds: unknown[] = []): OrderRow[] =>
  rows.filter(
    (row) => row.consultationId === id || (row.id && knownIds.includes(row.id)) || sent.some((one) => isSame(row, one)),
  );

/** The prescription whose pharmacy the handoff proposes: the one that was just sent, whatever the record still says. */
export const primaryPrescription = (own: OrderRow[], { prescriptionId }: ConsultationRecord, sent?: OrderRow) =>
  own.find((row) => sent && isSame(row, sent)) ??
  own.find((row) => prescriptionId && row.id === prescriptionId) ??
  own[0];
