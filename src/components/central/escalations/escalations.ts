/** What nobody answered in time, and how far up its ladder it has come. */
import { escalationApi, escalationSummaryApi } from '@/core/api/endpoints/escalations';
import { fieldsOf } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { formatWaitMinutes } from '@/core/rules/central/careDesk';
import { plural } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

export type EscalationView = 'support_summary' | 'facility_worklist' | 'no_facility';

export function escalationViewFor(role: string | undefined, facilityId: string): EscalationView {
  if (role === 'support' || role === 'cmo') return 'support_summary';
  return facilityId ? 'facility_worklist' : 'no_facility';
}

export function formatOpenFor(minutes: number | undefined): string {
  if (minutes === undefined || !Number.isFinite(minutes) || minutes < 0) return 'Unknown';
  const days = Math.floor(Math.round(minutes) / (24 * 60));
  return days ? plural(days, 'day') : formatWaitMinutes(minutes);
}

export function tierText(tier = 0, tierCount = 0): string {
  if (tier < 1) return 'Not escalated yet';
  return tierCount >= tier ? `Tier ${tier} of ${tierCount}` : `Tier ${tier}`;
}

export function escalationSeverityTone(severity: string): StatusTone {
  if (/critical|emergency/i.test(severity)) return 'danger';
  if (/high|urgent/i.test(severity)) return 'warning';
  return severity ? 'info' : 'neutral';
}

export interface EscalationSummaryRow {
  id: string;
  facilityId: string;
  facilityName: string;
  assignee: string;
  status: string;
  tier: string;
  openFor: string;
}

export const loadEscalationSummary = async (): Promise<EscalationSummaryRow[]> =>
  rowsOf(await escalationSummaryApi.platform(), (row, place) => ({
    id: wordOf(row.instanceId, place),
    facilityId: wordOf(row.facilityId),
    facilityName: wordOf(row.facilityName, 'Facility'),
    assignee: wordOf(fieldsOf(row.assignee).label),
    status: wordOf(row.status),
    tier: tierText(figureOf(row.tier), figureOf(row.tierCount)),
    openFor: formatOpenFor(figureOf(row.ageMinutes)),
  }));

export interface EscalationInstance {
  id: string;
  /** Empty when the server has named none. */
  instanceId: string;
  title: string;
  ladder: string;
  status: string;
  tone: StatusTone;
  tier: string;
  raisedAt?: number;
  acknowledgedAt?: number;
}

export const loadEscalations = async (facilityId: string): Promise<EscalationInstance[]> =>
  rowsOf(await escalationApi.open(facilityId), (row, place) => {
    const instanceId = wordOf(row.instanceId, row.escalationInstanceId, row.id);
    const acknowledgedAt = timeOf(row.acknowledgedAt);
    return {
      id: instanceId || String(place),
      instanceId,
      title: wordOf(row.patientName, row.subject, row.title, row.reason, 'Escalation'),
      ladder: wordOf(row.policyName, row.trigger),
      status: wordOf(row.status, acknowledgedAt ? 'acknowledged' : 'open'),
      tone: escalationSeverityTone(wordOf(row.severity, row.priority)),
      tier: wordOf(row.currentTier, row.tier),
      raisedAt: timeOf(row.raisedAt, row.createdAt),
      acknowledgedAt,
    };
  });
