/** A care plan belongs to a hospital admission or to a care-home resident; its link says which. */
import { text, type Loose } from '@/core/base/readers';
import type { AdmissionIds } from '@/core/rules/ward/inpatientAdmission';

import type { ResidentIds } from '../resident/resident';

export type AdmissionResource = { kind: 'admission'; patientId: string } & AdmissionIds;
export type ResidentResource = { kind: 'resident'; patientId: string } & ResidentIds;
export type CarePlanResource = AdmissionResource | ResidentResource;

/** What the link is about, or what is wrong with it. */
export function parseCarePlanResource(params: Loose): CarePlanResource | string {
  const param = (name: string) => text([params[name]].flat()[0])?.trim() ?? '';
  const kind = param('resourceKind');
  const patientId = param('patientId');
  if (kind === 'admission') {
    const [hospitalId, admissionId] = [param('hospitalId'), param('admissionId')];
    if (patientId && hospitalId && admissionId) return { kind, patientId, hospitalId, admissionId };
    return 'This care-plan link is missing admission scope. Open the admission record again to continue.';
  }
  if (kind === 'resident') {
    const [careHomeId, residentId] = [param('careHomeId'), param('residentId')];
    if (careHomeId && residentId && residentId === patientId) return { kind, patientId, careHomeId, residentId };
    return 'This care-plan link is missing resident scope. Open the resident record again to continue.';
  }
  return 'This care-plan link is missing a valid resourceKind. Open the admission or resident record again to continue.';
}
