import type { PrescriptionReview } from '@/core/api/endpoints/pharmacyDesk';
import type { Prescription } from '@/core/rules/clinical/prescription';

import { isPpmvId, type PartnerPharmacy } from '../partners';

export const DECISIONS = ['approve', 'request_changes', 'reject'] as const;

export const CLINICAL_CHECKS = {
  clinicalAppropriatenessConfirmed: 'Clinical appropriateness confirmed',
  allergiesReviewed: 'Allergies reviewed',
  interactionsReviewed: 'Drug interactions reviewed',
  doseReviewed: 'Dose, route, frequency, and duration reviewed',
};

export interface Review {
  decision: (typeof DECISIONS)[number];
  /** Empty for the open partner network. */
  site: string;
  checks: Record<string, boolean>;
  notes: string;
}

const OWN_STORE = 'quenmara_ppmv';

export const proposedSite = (rx: Prescription): string => rx.preferredPharmacyId ?? (rx.isControlled ? '' : OWN_STORE);

/** A controlled medicine never goes to a patent-medicine store, whoever proposed one. */
export function siteOf(rx: Prescription, chosen: string, directory: PartnerPharmacy[]): string {
  const isStore =
    isPpmvId(chosen) ||
    directory.some(({ isPpmv, routingId, transferId }) => isPpmv && [routingId, transferId].includes(chosen));
  return rx.isControlled && isStore ? '' : chosen;
}

export const isOpenToAll = (rx: Prescription): boolean => rx.isControlled && rx.isOpenNetwork;

export function faultOf(rx: Prescription, { decision, site, checks, notes }: Review): string | false {
  if (decision !== 'approve') return !notes.trim() && 'Clinical notes are required';
  if ((site || isOpenToAll(rx)) && Object.keys(CLINICAL_CHECKS).every((name) => checks[name])) return false;
  const where = rx.isControlled ? 'licensed pharmacy (or Open Partner Network)' : 'local pharmacy';
  return `Select a ${where} and complete every clinical safety check`;
}

export function requestOf({ decision, site, checks, notes }: Review): PrescriptionReview {
  if (decision !== 'approve') return { decision, notes };
  return {
    decision,
    notes,
    clinicalChecks: checks,
    ...(site ? { localPharmacyId: site } : { allowOpenNetwork: true }),
  };
}
