import { router } from 'expo-router';

import { safeHttpsUrl } from '@/core/rules/training/lessonText';
import { openLink } from '@/platform/links';

export const openCourse = (enrollmentId: string) =>
  router.push({ pathname: '/training/learn/[enrollmentId]', params: { enrollmentId } });

export const openCertificate = (certificateId: string) =>
  router.push({ pathname: '/training/certificate/[certificateId]', params: { certificateId } });

/** Lessons name addresses from anywhere: only a plain https one is opened. */
export function openSafeLink(address: string): void {
  const safe = safeHttpsUrl(address);
  if (safe) void openLink(safe);
}
