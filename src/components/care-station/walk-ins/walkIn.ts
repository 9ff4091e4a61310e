import type { Href } from 'expo-router';

import { nurseApi } from '@/core/api/endpoints/nurses';
import { fieldsOf, text } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { patientAge } from '@/core/rules/identity/patient';
import { firstStr } from '@/core/rules/words';
import { compact } from '@/ui/sending/useFields';

export const WAITING_FOR_VITALS = 'waiting_vitals';
/** While it says so, perhaps nobody has measured them: the interview may have begun before. */
const UNMEASURED = [WAITING_FOR_VITALS, 'intake_in_progress'];
const OVER = ['sent_to_doctor', 'cancelled', 'expired', 'completed', 'closed'];

export interface WalkInSession {
  /** Empty for a row that can be neither opened nor closed. */
  id: string;
  name?: string;
  status: string;
  code?: string;
  /** As it was judged at the door. */
  triage?: string;
  /** As it was told at the door. */
  complaint?: string;
  /** In years. */
  age?: number;
  /** In epoch milliseconds. */
  changedAt?: number;
}

export function readWalkIn(answer: unknown): WalkInSession {
  const row = fieldsOf(answer);
  return {
    id: wordOf(row.sessionId, row.id),
    name: text(row.patientName, row.name),
    status: text(row.status) ?? WAITING_FOR_VITALS,
    code: firstStr(row.code),
    triage: text(row.triageCategory),
    complaint: text(row.chiefComplaint),
    age: Number(patientAge(row) ?? 0),
    changedAt: timeOf(row.updatedAt, row.createdAt),
  };
}

export const loadWalkIns = async (): Promise<WalkInSession[]> => rowsOf(await nurseApi.walkIns(), readWalkIn);

export const isOver = ({ status }: Pick<WalkInSession, 'status'>): boolean => OVER.includes(status.toLowerCase());

/** By whomever: the board waits for their vitals no longer. */
export const isMeasured = (status: string): boolean => !isOver({ status }) && !UNMEASURED.includes(status);

/** Sent before: whoever opens them again doesn't send them a second time. */
export const isWithDoctor = (status: string): boolean => status.toLowerCase() === 'sent_to_doctor';

export const walkInHref = (walkIn: Pick<WalkInSession, 'id' | 'name' | 'status' | 'triage' | 'complaint'>): Href => {
  const { id, name, status, triage, complaint } = walkIn;
  return { pathname: '/walkin/[id]', params: { id, name, status, ...compact({ triage, complaint }) } };
};
