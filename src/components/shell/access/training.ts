/** What the academy's screens share: how a status looks, and where a certificate can be checked. */
import { safeHttpsUrl } from '@/core/rules/training/lessonText';
import { labelOf } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

import { webUrl } from '../navigation/openWeb';

const TONES: Record<string, StatusTone> = {
  certified: 'success',
  valid: 'success',
  completed: 'success',
  rejected: 'danger',
  revoked: 'danger',
  expired: 'warning',
  withdrawn: 'neutral',
  void: 'neutral',
};

export const trainingTone = (status: unknown): StatusTone => labelOf(TONES, status, 'info');

/** Where anybody can check a certificate; none when the platform has no safe address. */
export const certificateVerifyUrl = ({ certificateId }: { certificateId: string }): string | null =>
  safeHttpsUrl(webUrl(`/academy/verify/${encodeURIComponent(certificateId)}`));
