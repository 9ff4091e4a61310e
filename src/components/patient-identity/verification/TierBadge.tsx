/*
 * Shows a verification tier as a badge, with its wording from the shared rules.
 */
import { formatVerificationTierLabel, type VerificationTier } from '@/core/rules/identity/verification';
import { StatusBadge } from '@/ui/StatusBadge';

/**
 * Tiers 2 and 3 share a tone.
 */
const TONES = { 0: 'neutral', 1: 'info', 2: 'success', 3: 'success' } as const;

export const TierBadge = ({ tier, label }: { tier: VerificationTier; label?: string }) => (
  <StatusBadge label={formatVerificationTierLabel(tier, label)} tone={TONES[tier]} dot={false} />
);
