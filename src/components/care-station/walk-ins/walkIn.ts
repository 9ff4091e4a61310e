import type { Href } from 'expo-router';

import { nurseApi } from '@/core/api/endpoints/nurses';
import { fieldsOf, text } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

export const WAITING_FOR_VITALS = 'waiting_vitals';
const OVER = ['sent_to_doctor', 'cancelled', 'expired', 'completed', 'closed'];

export interface WalkInSession {
  /** Empty for a row that can be neither opened nor closed. */
  id: string;
  name?: string;
  status: string;
  code?: string;
  /** As it was judged at the door. */
  triage?: string;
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
    changedAt: timeOf(row.updatedAt, row.createdAt),
  };
}

export const loadWalkIns = async (): Promise<WalkInSession[]> => rowsOf(await nurseApi.walkIns(), readWalkIn);

export const isOver = ({ status }: WalkInSession): boolean => OVER.includes(status.toLowerCase());

/** Sent before: whoever opens them again doesn't send them a second time. */
export const isWithDoctor = (status: string): boolean => status.toLowerCase() === 'sent_to_doctor';

export const walkInHref = (walkIn: Pick<WalkInSession, 'id' | 'name' | 'status' | 'triage'>): Href => {
  const { id, name, status, triage } = walkIn;
  return { pathname: '/walkin/[id]', params: { id, name, status, ...(triage && { triage }) } };
};
