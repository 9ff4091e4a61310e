import { listOf, text } from '@/core/base/readers';
import { lenientNumber } from '../numbers';

export type VerificationTier = 0 | 1 | 2 | 3;

export const VERIFICATION_TIER_LABELS: Record<VerificationTier, string> = {
  0: 'Unverified',
  1: 'Care & Standard Pickup Verified',
  2: 'Physical ID Confirmed',
  3: 'Full Legal Name & Digital ID Verified',
};

export const VERIFICATION_TIER_SHORT_LABELS: Record<VerificationTier, string> = {
  0: 'Tier 0 · Unverified',
  1: 'Tier 1 · Care & Pickup',
  2: 'Tier 2 · Physical ID',
  3: 'Tier 3 · Full Identity',
};

const HIGHER_TIERS = [1, 2, 3] as const;

export const normalizeVerificationTier = (value: unknown): VerificationTier =>
  HIGHER_TIERS.find((tier) => tier === lenientNumber(value)) ?? 0;

/** A server's label without its talk of tiers: "Tier 2 · Physical ID" is "Physical ID". */
export const stripPatientTierJargon = (label: string | null | undefined): string =>
  (label ?? '')
    .replace(/\(\s*tier\s*[0-3]\+?(\s*[·:–-][^)]*)?\s*\)/gi, '')
    .replace(/\btier\s*[0-3]\+?\s*[·:–-]?\s*/gi, '')
    .replace(/\s{2,}/g, ' ')
    .replace(/\s+([,.;:!?])/g, '$1')
    .trim();

/** Server labels that say less than the tier's own. */
const VAGUE_LABEL = /^(phone|id|nin) verified$/i;

export function formatVerificationTierLabel(tier: unknown, serverLabel?: string | null): string {
  const label = text(serverLabel)?.trim() ?? '';
  const words = VAGUE_LABEL.test(label) ? '' : stripPatientTierJargon(label);
  return words || VERIFICATION_TIER_LABELS[normalizeVerificationTier(tier)];
}

/** A patient without a phone is matched by face, unless there is no photo and a physical ID speaks for them. */
export const requiresNoPhoneFallbackFaceMatch = (
  hasFacePhoto: boolean | null | undefined,
  secondaryMethod: string | null | undefined,
): boolean => !(hasFacePhoto === false && secondaryMethod === 'physical_id');

const STAFF_FALLBACK = 'staff_no_phone_fallback';
/** How a patient who was looked up is verified, the preferred way first. */
const LOOKUP_METHODS = ['sms_otp', 'in_app_code', 'in_app_qr', STAFF_FALLBACK] as const;

export type LookupMethod = (typeof LOOKUP_METHODS)[number];

export interface LookupOptions {
  isKiosk?: boolean;
  staffFallbackAllowed?: boolean;
}

export function resolveAvailableLookupMethods(
  methods: unknown,
  { isKiosk, staffFallbackAllowed }: LookupOptions = {},
): LookupMethod[] {
  const mayFallBack = !isKiosk && staffFallbackAllowed !== false;
  const offered = listOf(methods)
    .map((method) => LOOKUP_METHODS.find((known) => known === method))
    .filter((method) => method !== undefined)
    .filter((method) => method !== STAFF_FALLBACK || mayFallBack);
  const isWanted = mayFallBack && (staffFallbackAllowed === true || !offered.length);
  return isWanted && !offered.includes(STAFF_FALLBACK) ? [...offered, STAFF_FALLBACK] : offered;
}

export function selectInitialLookupMethod(methods: unknown, options?: LookupOptions): LookupMethod {
  const offered = resolveAvailableLookupMethods(methods, options);
  return LOOKUP_METHODS.find((method) => offered.includes(method)) ?? 'in_app_code';
}

export interface VerificationFacts {
  phoneVerified?: boolean | null;
  hasFacePhoto?: boolean | null;
  physicalIdVerified?: boolean | null;
  digitalIdVerified?: boolean | null;
  fullLegalNameVerified?: boolean | null;
  verificationTier?: number | null;
  /** The server's own decisions win over what follows from the facts. */
  canAccessCare?: boolean | null;
  canPickupMeds?: boolean | null;
  canAccessControlledMeds?: boolean | null;
  tierLabel?: string | null;
}

export interface ClientVerificationCapabilities {
  tier: VerificationTier;
  hasFacePhoto: boolean;
  phoneVerified: boolean;
  physicalIdVerified: boolean;
  digitalIdVerified: boolean;
  fullLegalNameVerified: boolean;
  canAccessCare: boolean;
  canPickupMeds: boolean;
  canAccessControlledMeds: boolean;
  tierLabel: string;
}

export function computeClientVerificationCapabilities(
  facts?: VerificationFacts | null,
): ClientVerificationCapabilities {
  const phoneVerified = Boolean(facts?.phoneVerified);
  const hasFacePhoto = Boolean(facts?.hasFacePhoto);
  const physicalIdVerified = Boolean(facts?.physicalIdVerified);
  const digitalIdVerified = Boolean(facts?.digitalIdVerified);
  const fullLegalNameVerified = Boolean(facts?.fullLegalNameVerified ?? digitalIdVerified);

  const isKnown = phoneVerified && hasFacePhoto;
  const reached = digitalIdVerified && fullLegalNameVerified ? 3 : physicalIdVerified ? 2 : 1;
  const tier = normalizeVerificationTier(facts?.verificationTier ?? (isKnown ? reached : 0));
  return {
    tier,
    hasFacePhoto,
    phoneVerified,
    physicalIdVerified,
    digitalIdVerified,
    fullLegalNameVerified,
    canAccessCare: facts?.canAccessCare ?? isKnown,
    canPickupMeds: facts?.canPickupMeds ?? isKnown,
    canAccessControlledMeds: facts?.canAccessControlledMeds ?? (isKnown && physicalIdVerified),
    tierLabel: formatVerificationTierLabel(tier, facts?.tierLabel),
  };
}
