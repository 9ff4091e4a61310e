import { surveillanceApi } from '@/core/api/endpoints/surveillance';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { formatMinutes, timeAgo } from '@/core/rules/time';
import { firstStr, inWords, titleCase } from '@/core/rules/words';

/** A notifiable case, or a maternal or perinatal death that was routed in from its own notification. */
export interface SurveillanceEntry {
  id: string;
  /** Only of an entry that can be classified here. */
  caseId?: string;
  title: string;
  subtitle?: string;
  status?: string;
  approval?: string;
  detectedAt?: number;
  /** When the facility detected it, which the statutory windows count from. */
  countsFrom?: number;
  notifiedAt?: number;
  dsnoDueAt?: number;
  hardFlagAt?: number;
}

export const loadWorklist = async (facilityId: string) =>
  rowsOf(await surveillanceApi.tier1Worklist(facilityId), readEntry);

/** The latest first. */
export const loadCases = async (facilityId: string) =>
  rowsOf(await surveillanceApi.cases(facilityId), readEntry).sort(
    (one, other) => (other.countsFrom ?? 0) - (one.countsFrom ?? 0),
  );

export function readEntry(entry: Loose, place: number): SurveillanceEntry {
  const clocks = fieldsOf(entry.clocks);
  const kind = firstStr(entry.kind) ?? 'case';
  const caseId = firstStr(entry.caseId, entry.id);
  return {
    id: firstStr(caseId, entry.bridgeId) ?? `surv-${place}`,
    caseId: kind === 'case' ? caseId : undefined,
    title: firstStr(entry.diseaseName, titleCase(entry.disease)) ?? 'Notifiable condition',
    subtitle: firstStr(entry.notifiableCaseNumber, kind === 'maternal_death_bridge' && 'MPDSR notification'),
    status: firstStr(entry.status),
    approval: inWords(wordOf(entry.dsnoApprovalStatus, fieldsOf(entry.dsnoApproval).status)),
    detectedAt: timeOf(entry.detectedAt, clocks.facilityDetectedAt, entry.createdAt),
    countsFrom: timeOf(clocks.facilityDetectedAt, entry.detectedAt, entry.createdAt),
    notifiedAt: timeOf(entry.notifiedAt, clocks.notifiedAt),
    dsnoDueAt: timeOf(entry.dsnoDueAt, clocks.dsnoDueAt),
    hardFlagAt: timeOf(entry.hardFlagAt, clocks.hardFlagAt),
  };
}

export interface StatutoryClockState {
  label: string;
  tone: 'success' | 'danger' | 'warning' | 'info';
  /** The notification is still owed. */
  outstanding: boolean;
  overdue: boolean;
}

/** The server sets both deadlines; they are only compared with the time here. */
export function statutoryClock(entry: SurveillanceEntry, now: number): StatutoryClockState | undefined {
  const { notifiedAt, dsnoDueAt, hardFlagAt } = entry;
  const passed = { tone: 'danger', outstanding: true, overdue: true } as const;
  if (notifiedAt)
    return { label: `Notified ${timeAgo(notifiedAt, now)}`, tone: 'success', outstanding: false, overdue: false };
  if (hardFlagAt && now > hardFlagAt) return { label: '48h window passed', ...passed };
  if (!dsnoDueAt) return undefined;
  if (now > dsnoDueAt) return { label: '24h DSNO window passed', ...passed };
  const minutes = Math.floor((dsnoDueAt - now) / 60_000);
  return {
    label: `DSNO due in ${formatMinutes(minutes)}`,
    tone: minutes <= 360 ? 'warning' : 'info',
    outstanding: true,
    overdue: false,
  };
}

/** The overdue first, then what is still owed, each by its deadline. */
export function byUrgency(entries: SurveillanceEntry[], now: number): SurveillanceEntry[] {
  const rankOf = (entry: SurveillanceEntry) => {
    const clock = statutoryClock(entry, now);
    return clock?.overdue ? 0 : clock?.outstanding ? 1 : 2;
  };
  const dueOf = ({ dsnoDueAt = Number.MAX_SAFE_INTEGER }: SurveillanceEntry) => dsnoDueAt;
  return [...entries].sort((one, other) => rankOf(one) - rankOf(other) || dueOf(one) - dueOf(other));
}
