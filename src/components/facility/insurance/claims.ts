/** What a facility bills to health insurers. Amounts are naira. */
import { insuranceApi } from '@/core/api/endpoints/insurance';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { formatCalendarDay } from '@/core/rules/days';
import { finiteNumber, round2 } from '@/core/rules/numbers';
import { dots, titleCase } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

export const DRAFT_CLAIM_STATUSES = ['draft', 'eligibility_checked', 'pre_auth_required', 'pre_authorized'];
export const IN_FLIGHT_CLAIM_STATUSES = ['submitted', 'accepted', 'partially_approved', 'appealed'];
export const APPEALABLE_CLAIM_STATUSES = ['rejected', 'denied'];

const TONES: [statuses: string[], tone: StatusTone][] = [
  [DRAFT_CLAIM_STATUSES, 'warning'],
  [IN_FLIGHT_CLAIM_STATUSES, 'info'],
  [['paid', 'settled'], 'success'],
  [APPEALABLE_CLAIM_STATUSES, 'danger'],
];

export const claimTone = (status: string): StatusTone =>
  TONES.find(([statuses]) => statuses.includes(status))?.[1] ?? 'neutral';

export const claimTitle = (id: string): string => `Claim ${id.slice(0, 8)}`;

export type InsuranceClaim = ReturnType<typeof readClaim>;

function readClaim(claim: Loose) {
  const status = wordOf(claim.status, 'draft');
  return {
    id: wordOf(claim.claimId),
    status,
    isDraft: DRAFT_CLAIM_STATUSES.includes(status),
    isInFlight: IN_FLIGHT_CLAIM_STATUSES.includes(status),
    memberId: wordOf(claim.memberId),
    consultationId: wordOf(claim.consultationId),
    claimRef: wordOf(claim.claimRef),
    encounterDate: timeOf(claim.encounterDate),
    createdAt: timeOf(claim.createdAt),
    submittedAt: timeOf(claim.submittedAt),
    paidAt: timeOf(claim.paidAt),
    totalBilled: round2(claim.totalBilled),
    approvedAmount: finiteNumber(claim.approvedAmount),
    copayPercent: finiteNumber(claim.copayPercent),
    patientResponsibility: finiteNumber(claim.patientResponsibility),
    hmoPayable: finiteNumber(claim.hmoPayable),
    denialReason: wordOf(claim.denialReason),
    lines: rowsOf(claim.lineItems, (line) => ({
      description: wordOf(line.description),
      caption: dots(`Code: ${wordOf(line.serviceCode, '—')}`, `Qty: ${wordOf(line.quantity, '—')}`),
      billedAmount: finiteNumber(line.billedAmount),
      preAuthCode: wordOf(line.preAuthCode),
    })),
    history: rowsOf(claim.history, (step) => ({ status: titleCase(step.status), at: timeOf(step.at) })),
  };
}

export async function loadClaim(id: string) {
  const claim = await insuranceApi.claim(id);
  if (!isRecord(claim)) throw new Error('Claim not found');
  return readClaim(claim);
}

export const loadClaims = async () => rowsOf((await insuranceApi.claims({ limit: 50 })).data, readClaim);

export type HmoProvider = Awaited<ReturnType<typeof loadProviders>>[number];

export const loadProviders = async () =>
  rowsOf(await insuranceApi.providers(true), (provider, place) => ({
    id: wordOf(provider.hmoId, place),
    name: wordOf(provider.name),
    adapter: titleCase(provider.adapterKey),
    website: wordOf(provider.website),
    isActive: provider.active !== false,
  }));

export type InsurancePolicy = Awaited<ReturnType<typeof loadPolicies>>[number];

export const loadPolicies = async () =>
  rowsOf(await insuranceApi.policies(), (policy, place) => {
    const plan = wordOf(policy.planName);
    const copay = wordOf(policy.copayPercent);
    const eligibility = fieldsOf(policy.lastEligibility);
    return {
      id: wordOf(policy.policyId, place),
      memberId: wordOf(policy.memberId),
      status: wordOf(policy.status, 'active'),
      terms: [
        plan && `Plan: ${plan}`,
        copay && `Copay: ${copay}%`,
        !!policy.effectiveDate &&
          `Valid: ${formatCalendarDay(policy.effectiveDate)} — ${formatCalendarDay(policy.expiryDate)}`,
      ],
      eligibility: wordOf(eligibility.status),
      checkedAt: timeOf(eligibility.checkedAt),
    };
  });
