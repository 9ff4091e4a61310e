/*
 * Polls the waiting times of the telehealth queue and turns a loosely shaped answer into a typed
 * board. The hook fetches for a facility and hands the answer to readSlaDashboard, which takes the
 * figures from the summary and has readEntry shape each row. Missing fields get defaults, except
 * total, which stays undefined so that a caller can count the rows instead.
 */
import { queueApi } from '@/core/api/endpoints/telehealthQueue';
import { POLL_INTERVALS } from '@/core/api/settings';
import { fieldsOf, listOf, present, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';
import { labelOf } from '@/core/rules/words';
import { scopeOf, useAuthStore } from '@/core/session/authStore';

import { usePoll, type PollOptions } from './usePoll';

export interface SlaQueueEntry {
  id: string;
  patientName: string;
  triageBand: string;
  status: string;
  /** "on_track", "at_risk" or "breached". */
  state: string;
  targetMinutes: number;
  elapsedMinutes: number;
}

export interface SlaDashboard {
  /** The worst first. */
  queue: SlaQueueEntry[];
  /** As the server counts them. */
  total?: number;
  /**
   * A whole number from 0 up: 2.9 is read as 2, and a missing figure as 0.
   */
  breached: number;
}

/** How long patients wait, at a facility or in whatever scope the server chooses. Badges and screens share one reading. */
export function useSlaBoard(facilityId: string | undefined, options: Partial<PollOptions> = {}) {
  const scope = useAuthStore(scopeOf);
  return usePoll(async () => readSlaDashboard(await queueApi.slaDashboard(facilityId || undefined)), {
    interval: POLL_INTERVALS.slaBoard,
    ...options,
    share: 'sla',
    pollKey: `${facilityId ?? ''}:${scope}`,
  });
}

const RANKS = { breached: 0, at_risk: 1 };
/**
 * Any other state ranks 2, after both of these; rows of equal rank keep their order, since the
 * sort is stable.
 */
const rankOf = ({ state }: SlaQueueEntry) => labelOf(RANKS, state, 2);

export function readSlaDashboard(answer: unknown): SlaDashboard {
  const { queue, summary } = fieldsOf(answer);
  const { total, breached } = fieldsOf(summary);
  return {
    queue: rowsOf(listOf(present(queue, answer), 'data', 'items'), readEntry).sort((a, b) => rankOf(a) - rankOf(b)),
    total: figureOf(total),
    breached: Math.max(0, Math.floor(figureOf(breached) ?? 0)),
  };
}

/**
 * Without a queueId the row's place serves as its id, given before the sort. The time waited falls
 * back on waitedMinutes, then on 0.
 */
function readEntry(entry: Loose, place: number): SlaQueueEntry {
  const sla = fieldsOf(entry.sla);
  return {
    id: wordOf(entry.queueId, place),
    patientName: wordOf(entry.patientName, 'Patient'),
    triageBand: wordOf(entry.triageBand),
    status: wordOf(entry.status),
    state: wordOf(sla.state, 'on_track'),
    targetMinutes: figureOf(sla.targetMinutes) ?? 0,
    elapsedMinutes: figureOf(sla.elapsedMinutes, entry.waitedMinutes) ?? 0,
  };
}
