import { careConnectApi, type BedsideRecord } from '@/core/api/endpoints/careConnect';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

export const NOT_REDEEMED = 'Could not redeem the code';

export interface CareConnectSession {
  connectionId: string;
  patientName: string;
  hasActiveVisit: boolean;
  queueStatus?: string;
  triageCategory?: string;
  /** In one line. */
  symptoms?: string;
}

/** As it was read out, or as the patient's QR code carries it. */
export const connectCodeIn = (typed: string): string => typed.trim().toUpperCase().replace('QUENMARA-CONNECT:', '');

export async function redeem(code: string): Promise<CareConnectSession> {
  const answer = fieldsOf(await careConnectApi.redeem(code));
  const connectionId = firstStr(answer.connectionId);
  if (!connectionId) throw new Error(NOT_REDEEMED);
  return {
    connectionId,
    patientName: text(answer.patientName) ?? 'Patient',
    hasActiveVisit: answer.hasActiveVisit === true,
    queueStatus: text(answer.queueStatus),
    triageCategory: text(answer.triageCategory),
    symptoms: firstStr(listOf(answer.symptoms)),
  };
}

/** Gives whether the entry landed on a live visit; else it is in the patient's chart. */
export const record = async (connectionId: string, entry: BedsideRecord): Promise<boolean> =>
  fieldsOf(await careConnectApi.record(connectionId, entry)).attachedToVisit === true;
