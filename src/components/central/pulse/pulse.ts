/** The platform's figures, and whether its doctors are there for the queue. */
import { adminOpsApi } from '@/core/api/endpoints/platformAdmin';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { figureOf, firstDefined, rowsOf, wordOf } from '@/core/rules/answers';
import { formatDoctorName } from '@/core/rules/names';
import { finiteNumber } from '@/core/rules/numbers';
import { dots, plural, titleCase } from '@/core/rules/words';
import type { ChartPoint } from '@/ui/charts/chart';
import type { StatusTone } from '@/ui/theme';

export type PlatformAnalytics = Record<'users' | 'facilities' | 'consultations' | 'active', number | null>;

export function readPlatformAnalytics(answer: unknown): PlatformAnalytics {
  const pick = (...names: string[]) => finiteNumber(firstDefined(...names.map((name) => fieldsOf(answer)[name])));
  return {
    users: pick('totalUsers', 'users', 'userCount'),
    facilities: pick('totalFacilities', 'facilities', 'facilityCount'),
    consultations: pick('totalConsultations', 'consultations'),
    active: pick('activeUsers', 'active', 'activeToday'),
  };
}

/** The first eight modules that are in use, as bars. */
export function readModuleUsage(answer: unknown): ChartPoint[] {
  const { modules, usage } = fieldsOf(answer);
  return Object.entries(fieldsOf(firstDefined(modules, usage) ?? answer))
    .map(([key, used]) => {
      const { count, total, value } = fieldsOf(used);
      const figure = finiteNumber(used) ?? finiteNumber(firstDefined(count, total, value));
      return { label: titleCase(key).slice(0, 8), value: figure ?? 0 };
    })
    .filter(({ value }) => value > 0)
    .slice(0, 8);
}

export type CoverageStatus = ReturnType<typeof readCoverage>;

export function readCoverage(answer: unknown) {
  const { summary, doctors } = fieldsOf(answer);
  const count = (name: string) => figureOf(fieldsOf(summary)[name]) ?? 0;
  return {
    isNobodyOnline: isRecord(summary) && count('onlineAvailableDoctors') === 0,
    online: count('onlineAvailableDoctors'),
    inSession: count('inSessionDoctors'),
    onShift: count('scheduledOnShiftNow'),
    offlineOnShift: count('scheduledButOfflineCount'),
    waiting: count('waitingPatientsCount'),
    doctors: rowsOf(doctors, (doctor) => ({
      name: formatDoctorName(doctor.name, 'Doctor'),
      caption: dots(
        wordOf(doctor.specialization, 'General Practice'),
        wordOf(doctor.currentShiftWindow, doctor.onShiftNow ? 'On shift' : 'Unscheduled'),
      ),
      badge: stateOf(doctor),
    })),
  };
}

function stateOf(doctor: Loose): { label: string; tone: StatusTone } {
  if (doctor.inActiveSession) return { label: 'In Session', tone: 'info' };
  if (doctor.isOnline && doctor.isAcceptingConsultations) return { label: 'Online & Ready', tone: 'success' };
  return doctor.onShiftNow ? { label: 'Offline on Shift', tone: 'warning' } : { label: 'Off Duty', tone: 'neutral' };
}

export function coverageAlertText({ waiting, offlineOnShift }: CoverageStatus): string {
  const queue = waiting
    ? `${plural(waiting, 'patient is', 'patients are')} waiting in the queue with 0 available doctors online.`
    : 'Zero doctors are currently online and ready to accept consultations.';
  if (!offlineOnShift) return queue;
  return `${queue} ${plural(offlineOnShift, 'doctor is', 'doctors are')} scheduled on shift right now but offline.`;
}

export const onDutyMessage = ({ waiting, isNobodyOnline }: CoverageStatus): string =>
  waiting
    ? `Urgent: ${waiting} patient(s) waiting in the queue${isNobodyOnline ? ' with no doctor online' : ''}. Please sign in and toggle availability.`
    : !isNobodyOnline
      ? 'More doctors are needed. Please sign in and toggle your availability if you are on shift.'
      : 'Shift coverage alert: No doctor is currently online. Please sign in and toggle your availability if you are on shift.';

/** Only the count is asked for: one row is the smallest page. */
export async function loadAttentionCount(): Promise<number> {
  const { pagination } = fieldsOf(await adminOpsApi.attention({ limit: 1 }));
  return figureOf(fieldsOf(pagination).total) ?? 0;
}
