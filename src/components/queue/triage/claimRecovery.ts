import type { Href } from 'expo-router';

import { claimBlockedLabel } from '@/core/rules/queue/queueLabels';

import type { QueueRow } from '../queueRow';

/** Why a patient can't be claimed, and what helps. */
export interface ClaimRecovery {
  kind: 'credential' | 'facility' | 'open_chart' | 'brief' | 'restore' | 'refresh';
  badge: string;
  ctaLabel: string;
  route?: Href;
}

export interface ClaimRecoveryInput {
  canClaim?: boolean;
  claimBlockedCode?: string | null;
  claimBlockedReason?: string | null;
  consultationId: string;
  /** The doctor's own licence is not in order. */
  credentialBlocked?: boolean;
}

export const CREDENTIAL_CLAIM_CODES = [
  'CREDENTIAL_REQUIRED',
  'CURRENT_CREDENTIAL_REQUIRED_FOR_CLINICAL_ACTIVATION',
  'credential_required',
  'credential_pending',
  'no_credential',
  'pending_verification',
  'expired',
  'licence_required',
  'license_required',
];

export const FACILITY_CLAIM_CODES = [
  'FACILITY_CONTEXT_REQUIRED',
  'QUEUE_SCOPE_DENIED',
  'DOCTOR_FACILITY_MISMATCH',
  'outside_facility',
  'facility_mismatch',
  'different_facility',
  'out_of_scope',
  'facility_context_required',
];

const UPLOAD_LICENCE: ClaimRecovery = {
  kind: 'credential',
  badge: 'Licence verification required',
  ctaLabel: 'Upload licence →',
  route: '/staff-identity',
};

export function resolveProClaimRecovery(input: ClaimRecoveryInput): ClaimRecovery | undefined {
  const { canClaim, consultationId, credentialBlocked } = input;
  const [code, reason] = [input.claimBlockedCode ?? '', input.claimBlockedReason ?? ''];
  if (credentialBlocked) return UPLOAD_LICENCE;
  if (canClaim !== false && !code && !reason) return undefined;

  const is = (...words: string[]) => words.includes(code) || words.includes(reason);
  const mentions = (words: RegExp) => words.test(`${code} ${reason}`);
  const label = claimBlockedLabel(reason);
  if (is(...CREDENTIAL_CLAIM_CODES) || mentions(/licen[cs]e|credential/i)) {
    return { ...UPLOAD_LICENCE, badge: label ?? UPLOAD_LICENCE.badge };
  }
  if (is(...FACILITY_CLAIM_CODES) || mentions(/facility|scope/i)) {
    const badge = label ?? 'Facility context mismatch';
    return { kind: 'facility', badge, ctaLabel: 'Switch facility context →', route: '/staff-identity' };
  }
  if (is('assigned_to_you') && consultationId) {
    const route: Href = `/consult/${encodeURIComponent(consultationId)}`;
    return { kind: 'open_chart', badge: 'Already yours', ctaLabel: 'Open chart →', route };
  }
  if (mentions(/intake/i)) return { kind: 'brief', badge: 'Intake still in progress', ctaLabel: 'View brief' };
  if (is('holding')) return { kind: 'restore', badge: 'Patient on 15m hold', ctaLabel: 'Restore to queue' };
  return { kind: 'refresh', badge: label ?? 'Cannot be claimed right now', ctaLabel: 'Refresh queue' };
}

export const recoveryOf = (row: QueueRow, credentialBlocked: boolean): ClaimRecovery | undefined =>
  resolveProClaimRecovery({ ...row, consultationId: row.id, credentialBlocked });
