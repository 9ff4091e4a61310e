import { consultationsApi } from '@/core/api/endpoints/consultations';
import { patientLabApi } from '@/core/api/endpoints/patientLab';
import { patientsApi } from '@/core/api/endpoints/patients';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

/** As the server sent them. */
export interface ConsultOrdersData {
  rx: Loose[];
  labs: Loose[];
  /** Absent when it could not be read: the caller keeps the one it holds. */
  summary?: Loose;
}

/** Never fails: each list falls back on the patient summary, and that on the one already held. */
export async function fetchConsultOrdersData(
  consultationId: string,
  patientId: string | undefined,
  heldSummary?: unknown,
): Promise<ConsultOrdersData> {
  const [prescriptions, labOrders, answer] = await Promise.all([
    patientId && orNothing(patientsApi.prescriptions()),
    orNothing(patientLabApi.myOrders()),
    orNothing(consultationsApi.patientSummary(consultationId)),
  ]);
  const summary = isRecord(answer) ? answer : undefined;
  const source = summary ?? fieldsOf(heldSummary);

  const ordersOf = (asked: unknown, summarised: unknown) => {
    // Those two lists answer for the signed-in account: a row that names no consultation may be the doctor's own.
    const named = recordsOf(asked).filter((row) => consultationOf(row) === consultationId);
    return named.length
      ? named
      : recordsOf(summarised).filter((row) => (consultationOf(row) ?? consultationId) === consultationId);
  };
  return {
    rx: ordersOf(prescriptions, source.activePrescriptions),
    labs: ordersOf(labOrders, source.labOrders),
    summary,
  };
}

const orNothing = (asked: Promise<unknown>) => asked.catch(() => undefined);

const consultationOf = (row: Loose) => firstStr(row.consultationId);
