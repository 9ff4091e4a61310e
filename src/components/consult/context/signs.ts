import type { BriefVital, IntakeBrief } from '@/components/queue/brief/intakeBrief';
import { timeOf } from '@/core/rules/answers';
import { readVitals, type Vitals } from '@/core/rules/clinical/vitals';
import { timeAgo } from '@/core/rules/time';

import type { ConsultationRecord } from '../workspace/consultation';

/** A vital sign as it counts for this visit, wherever it was recorded. */
export type Sign = BriefVital;

const DAY_MS = 86_400_000;

/**
 * The signs of one visit, each label once: what was measured last, then what only the intake knows. A check of the
 * temperature alone takes no blood pressure away, and last month's reading is none of today's.
 */
export function signsOf({ vitals, raw, endedAt = Infinity }: ConsultationRecord, brief: IntakeBrief, latest?: unknown) {
  const own = timed(vitals);
  const recorded = timed(latest);
  const begunAt = timeOf(raw.startedAt, raw.queueJoinedAt, raw.createdAt) ?? 0;
  const isOfVisit = ({ at }: Sign) => at === undefined || (at > begunAt - DAY_MS && at < endedAt);
  const isNewer = ({ at = 0 }: Sign) => at > (own[0]?.at ?? Infinity);
  const ofVisit = recorded.filter(isOfVisit);
  const all: Sign[] = [...ofVisit.filter(isNewer), ...own, ...brief.vitals, ...ofVisit];
  return all.filter((sign, place) => all.findIndex(({ label }) => label === sign.label) === place);
}

function timed(vitals: unknown): Sign[] {
  const { entries, recordedAt: at } = readVitals(vitals);
  return entries.map((entry) => ({ ...entry, at }));
}

/** For rules that go by the signs' own names. */
export const vitalsOf = (signs: Sign[]): Vitals =>
  readVitals(Object.fromEntries(signs.map(({ label, value }) => [label === 'BP' ? 'bp' : label, value])));

const FRESH_MS = 600_000;

/** How old a sign is, unless it was taken just now: by a clock that goes on, as a consultation stays open for hours. */
export const ageOf = ({ at }: Sign, now: number): string =>
  at && now - at > FRESH_MS ? timeAgo(new Date(at), now) : '';
