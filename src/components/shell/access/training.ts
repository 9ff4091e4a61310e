/** What the academy's screens share: how a status looks, and where a certificate can be checked. */
import { safeHttpsUrl } from '@/core/rules/lessonText';
import type { StatusTone } from '@/ui/theme';

import { webUrl } from '../navigation/openWeb';

const TONES = new Map<unknown, StatusTone>([
  ...['certified', 'valid', 'completed'].map((status) => [status, 'success'] as const),
  ...['rejected', 'revoked'].map((status) => [status, 'danger'] as const),
  ...['withdrawn', 'void'].map((status) => [status, 'neutral'] as const),
  ['expired', 'warning'],
]);

export const trainingTone = (status: unknown): StatusTone => TONES.get(status) ?? 'info';

/** Where anybody can check a certificate; none when the platform has no safe address. */
export const certificateVerifyUrl = ({ certificateId }: { certificateId: string }): string | null =>
  safeHttpsUrl(webUrl(`/academy/verify/${encodeURIComponent(certificateId)}`));
