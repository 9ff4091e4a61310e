import { controlledDrugAlertsApi } from '@/core/api/endpoints/controlledDrugs';
import { isUrgent, type LabOrder } from '@/core/rules/lab/labOrder';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { isAmong, type TabKey } from '@/core/rules/roles';

import { present } from '@/core/base/readers';

import type { RpmAlert } from './rpmAlerts';
import type { SlaDashboard } from './slaBoard';

export type BadgeKind =
  | 'at_risk'
  | 'controlled_drug'
  | 'critical_results'
  | 'critical_values'
  | 'escalations'
  | 'incidents'
  | 'open_tickets'
  | 'pending_lab'
  | 'pending_prescriptions'
  | 'queue'
  | 'rpm_alerts'
  | 'sla_breaches'
  | 'stat_imaging'
  | 'unread_messages'
  | 'vitals_overdue';

/** The largest count that is told exactly, and how a larger one is shown. */
type Cap = '9+' | '99+';
type Severity = keyof typeof RANKS;
type Role = string | null | undefined;

/** Null where a count could not be read, absent where there is nothing to count by. */
export type UrgentCounts = Partial<Record<BadgeKind, number | null>>;

export interface UrgentBadge {
  kind: BadgeKind;
  label: string;
  accessibilityLabel: string;
  href: string;
  severity: Severity;
  count: number;
  display: string;
  stale: boolean;
}

const RANKS = { critical: 0, urgent: 1, routine: 2 };

const KINDS: Record<BadgeKind, [label: string, spoken: string, href: string, severity: Severity, cap: Cap]> = {
  queue: ['Queue', 'Telehealth queue', '/queue', 'urgent', '99+'],
  critical_results: ['Critical', 'Critical results', '/alerts', 'critical', '9+'],
  unread_messages: ['Messages', 'Unread messages', '/care-team-inbox', 'routine', '99+'],
  vitals_overdue: ['Vitals', 'Overdue vitals', '/vitals', 'urgent', '99+'],
  pending_prescriptions: ['Scripts', 'Pending prescriptions', '/prescriptions', 'urgent', '99+'],
  controlled_drug: ['Controlled', 'Controlled drug alerts', '/inventory', 'critical', '9+'],
  pending_lab: ['Lab', 'Pending lab orders', '/lab', 'urgent', '99+'],
  critical_values: ['Critical', 'Critical lab values', '/lab', 'critical', '9+'],
  sla_breaches: ['SLA', 'SLA breaches', '/board', 'critical', '99+'],
  rpm_alerts: ['RPM', 'Open RPM alerts', '/alerts', 'critical', '99+'],
  stat_imaging: ['STAT', 'STAT imaging orders', '/imaging', 'critical', '9+'],
  open_tickets: ['Tickets', 'Open tickets', '/home', 'urgent', '99+'],
  escalations: ['Escalations', 'Open escalations', '/escalations', 'critical', '99+'],
  at_risk: ['At risk', 'At-risk patients', '/dialysis', 'urgent', '99+'],
  incidents: ['Incidents', 'Open incidents', '/incidents', 'critical', '99+'],
};

const ROLES: [roles: string, ...kinds: BadgeKind[]][] = [
  ['doctor', 'critical_results', 'queue', 'rpm_alerts', 'unread_messages'],
  ['nurse care_home_nurse', 'critical_results', 'vitals_overdue', 'queue'],
  ['pharmacist pharmacy_admin platform_pharmacist', 'controlled_drug', 'pending_prescriptions'],
  ['lab_technician lab_admin', 'critical_values', 'pending_lab'],
  ['rad_technician rad_admin', 'stat_imaging'],
  ['hospital_admin clinic_admin admin super_admin', 'sla_breaches', 'queue'],
  ['support customer_service cs_admin', 'open_tickets', 'sla_breaches'],
  ['midwife anaesthesia_provider theatre_nurse', 'escalations', 'critical_results'],
  ['blood_bank_scientist', 'escalations'],
  ['dialysis_nurse', 'at_risk', 'escalations'],
  ['quality_officer', 'incidents', 'escalations'],
  ['care_home_admin', 'rpm_alerts'],
];

/** What is urgent for a role; of badges that weigh the same, the one named first is shown first. */
export function badgeKindsForRole(role: Role): BadgeKind[] {
  const [, ...kinds] = ROLES.find(([roles]) => isAmong(role, roles)) ?? [''];
  return kinds;
}

/** Counts what is urgent for a role and has no reading that a screen shares. A source that fails leaves its count as it was. */
export async function fetchUrgentCounts(
  role: Role,
  facilityId?: string | null,
  held: UrgentCounts = {},
): Promise<UrgentCounts> {
  const isPlatform = role === 'platform_pharmacist';

  // What has no source yet is never urgent.
  const sources: Partial<Record<BadgeKind, () => Promise<number>>> = {
    pending_prescriptions: async () =>
      isPlatform ? (await controlledDrugAlertsApi.platformPendingReviewList()).length : 0,
    controlled_drug: async () => {
      if (!isPlatform) return facilityId ? controlledDrugAlertsApi.facilityControlledAlertsCount(facilityId) : 0;
      const { summary } = await controlledDrugAlertsApi.platformControlledAlerts({ status: 'actionable', limit: 50 });
      return summary.totalActiveAlerts;
    },
  };
  const counts = badgeKindsForRole(role).map(
    async (kind) => [kind, await sources[kind]?.().catch(() => held[kind] ?? null)] as const,
  );
  return Object.fromEntries(await Promise.all(counts));
}

/** Counted from the reading that the alerts screen shows. */
export function alertCounts(alerts: RpmAlert[] = []): UrgentCounts {
  const open = alerts.filter(({ status }) => status === 'open');
  return {
    rpm_alerts: open.length + alerts.filter(({ status }) => status === 'acknowledged').length,
    critical_results: open.filter(({ severity }) => severity === 'critical').length,
    escalations: open.length,
  };
}

/** Counted from the reading that the board, the console and the pulse show. */
export const queueCounts = (board?: SlaDashboard): UrgentCounts =>
  board ? { queue: board.total ?? board.queue.length, sla_breaches: board.breached } : {};

/** Counted from the reading that the laboratory's screens show. */
export const labCounts = (orders: LabOrder[] = []): UrgentCounts => ({
  pending_lab: orders.filter(({ statusText }) => LAB_WORK.includes(word(statusText))).length,
  critical_values: orders.filter(isUrgent).length,
});

/** Counted from the reading that a site's queue shows; the platform's reviewers have none. */
export const prescriptionCounts = (prescriptions?: Prescription[]): UrgentCounts =>
  prescriptions ? { pending_prescriptions: prescriptions.filter(isPendingPrescription).length } : {};

const LAB_WORK = ['pending', 'ordered', 'sample_collected', 'processing', 'awaiting_validation', 'in_progress'];
const PHARMACY_WORK = [
  ...['pending', 'pending_pharmacist_review', 'accepted', 'preparing', 'partially_dispensed', 'routed', 'open'],
];

const word = (value: unknown) => (typeof value === 'string' ? value.toLowerCase() : '');

const isPendingPrescription = ({ workflowStatus, status }: Prescription) =>
  PHARMACY_WORK.includes(word(present(workflowStatus, status)));

/** The badges to show, the gravest first and among those the largest count. */
export function buildVisibleBadges(
  counts: UrgentCounts | undefined,
  kinds: readonly BadgeKind[],
  stale: boolean,
  role: Role,
): UrgentBadge[] {
  const badges = kinds.flatMap((kind) => {
    const count = counts?.[kind];
    if (!count || count < 0) return [];
    const [label, spoken, ownHref, severity, cap] = KINDS[kind];
    const display = formatBadgeCount(count, cap);
    // The platform's pharmacists have no stock of their own to look into.
    const href = kind === 'controlled_drug' && role === 'platform_pharmacist' ? '/(tabs)/prescriptions' : ownHref;
    return { kind, label, accessibilityLabel: `${spoken}, ${display}`, href, severity, count, display, stale };
  });
  return badges.sort((one, other) => RANKS[one.severity] - RANKS[other.severity] || other.count - one.count);
}

/** Nothing to show gives the empty text. */
export function formatBadgeCount(count: number, cap: Cap = '99+'): string {
  if (!Number.isFinite(count) || count <= 0) return '';
  return count >= parseInt(cap, 10) + 1 ? cap : String(Math.floor(count));
}

/** How busy it is, without the number itself. */
export function badgeCountBucket(count: number | null | undefined): string {
  if (count == null) return 'unknown';
  if (count <= 1) return count <= 0 ? 'zero' : '1';
  if (count <= 9) return count <= 5 ? '2-5' : '6-9';
  return count <= 99 ? '10-99' : '100+';
}

const TABS: Partial<Record<TabKey, BadgeKind>> = {
  queue: 'queue',
  prescriptions: 'pending_prescriptions',
  lab: 'pending_lab',
  imaging: 'stat_imaging',
  alerts: 'rpm_alerts',
  board: 'sla_breaches',
  vitals: 'vitals_overdue',
  escalations: 'escalations',
  incidents: 'incidents',
  dialysis: 'at_risk',
};

export const badgeKindForTab = (tab: TabKey): BadgeKind | undefined => TABS[tab];
