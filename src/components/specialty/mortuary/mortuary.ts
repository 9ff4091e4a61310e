import { mortuaryApi } from '@/core/api/endpoints/mortuary';
import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { firstStr, inWords, labelOf } from '@/core/rules/words';

import { shortReference } from '../board/references';

export interface MortuaryAdmission {
  /** Empty when it has none. */
  id: string;
  title: string;
  isFromOutside: boolean;
  isReleased: boolean;
  storageLocation?: string;
  admittedAt?: number;
  releasedAt?: number;
  hasClaimant: boolean;
}

/** Who is in care, and how much paperwork could hold a release. */
export interface DeathWorklists {
  inCare: MortuaryAdmission[];
  coronerCases: number;
  overdueNotifications: number;
  pendingCertifications: number;
  /** All of it, as one text that changes when anything in it does. */
  paperwork: string;
}

export async function loadWorklists(facilityId: string): Promise<DeathWorklists> {
  const { unreleasedBodies, ...lists } = fieldsOf(await mortuaryApi.worklists(facilityId));
  return {
    inCare: rowsOf(unreleasedBodies, readAdmission),
    coronerCases: listOf(lists.coronerCases).length,
    overdueNotifications: listOf(lists.overdueNotifications).length,
    pendingCertifications: listOf(lists.pendingCertifications).length,
    paperwork: JSON.stringify(lists),
  };
}

export const loadAdmissions = async (facilityId: string) =>
  rowsOf(await mortuaryApi.admissions(facilityId), readAdmission);

function readAdmission(admission: Loose): MortuaryAdmission {
  const id = firstStr(admission.mortuaryAdmissionId, admission.id) ?? '';
  const reference = shortReference(id);
  return {
    id,
    title:
      firstStr(fieldsOf(admission.externalIntake).name, reference && `Record ${reference}`) ??
      'Record reference not available',
    isFromOutside: !!admission.externalIntake,
    isReleased: admission.status === 'released',
    storageLocation: firstStr(admission.storageLocation),
    admittedAt: timeOf(admission.admittedAt),
    releasedAt: timeOf(fieldsOf(admission.released).at),
    hasClaimant: !!firstStr(fieldsOf(admission.claimant).name),
  };
}

export interface ReleaseGateResult {
  passed: boolean;
  criteria: { label: string; passed: boolean; detail?: string }[];
}

const CRITERIA = {
  death_registered: 'Death registered with the registrar',
  burial_certificate: 'Burial certificate issued',
  coroner_authority: "Coroner's written authority",
  claimant_identity: 'Claimant identity recorded',
};

export async function loadReleaseGate(facilityId: string, admissionId: string): Promise<ReleaseGateResult> {
  const { passed, gate } = fieldsOf(await mortuaryApi.releaseGate(facilityId, admissionId));
  return {
    passed: passed === true,
    criteria: rowsOf(gate, (one, place) => ({
      label: labelOf(CRITERIA, one.criterion, inWords(wordOf(one.criterion, `criterion-${place}`))),
      passed: one.passed === true,
      detail: firstStr(one.detail),
    })),
  };
}
