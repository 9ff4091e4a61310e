/** Whose view of which admission this is; none while one of the three is unknown. */
export function inpatientAdmissionScopeKey(userId: unknown, hospitalId: unknown, admissionId: unknown): string | null {
  const ids = [userId, hospitalId, admissionId].map((id) => (typeof id === 'string' ? id.trim() : ''));
  return ids.every(Boolean) ? `inpatient-admission:${ids.map(encodeURIComponent).join(':')}` : null;
}

/** Only a stay that is known to be going on takes writes. */
export const inpatientAdmissionWritable = (
  admission: { status?: string } | null | undefined,
  blocker?: string | null,
): boolean => !blocker && admission?.status?.trim().toLowerCase() === 'active';

export interface AdmissionIds {
  hospitalId: string;
  admissionId: string;
}

/** Orders and flags are asked for without the hospital: what comes back must say itself whose it is. */
export const belongsToAdmission = (
  record: { admissionId?: unknown; facilityId?: unknown },
  { hospitalId, admissionId }: AdmissionIds,
): boolean => record.admissionId === admissionId && record.facilityId === hospitalId;
