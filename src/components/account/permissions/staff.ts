/** A facility's staff, and what each of them may do there. */
import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf, listOf, text, type Loose } from '@/core/base/readers';
import { recordsOf, rowsOf, textsOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';

export interface StaffMember {
  userId: string;
  email: string;
  role: string;
  /** Empty for who has given none. */
  name: string;
  /** The account's state, such as "active" or "pending"; may be empty. */
  status: string;
  permissionCount: number;
  /** May sign off a radiology report. */
  releasesImaging: boolean;
  /** Has asked to be let back into the sandbox. */
  asksForSandbox: boolean;
  /** Works with real patients alone. */
  isLiveOnly: boolean;
  /** The account itself is one for practice. */
  isSandboxAccount: boolean;
}

/** Something that a member may be allowed to do. */
export interface PermissionModule {
  key: string;
  label: string;
  description?: string;
  category: string;
}

/** The right of a reporting radiologist to finalise preliminary reports. */
export const RADIOLOGY_RELEASE = 'clinical.radiology_release';

export const loadStaff = async (facilityId: string): Promise<StaffMember[]> =>
  recordsOf(await facilityAdminApi.staff(facilityId))
    .filter(({ role }) => role && role !== 'patient')
    .map(readMember);

export const loadModules = async (facilityId: string): Promise<PermissionModule[]> =>
  rowsOf(
    fieldsOf(await facilityAdminApi.permissionModules(facilityId)).modules,
    ({ key, label, description, category }) => ({
      key: text(key) ?? '',
      label: text(label, key) ?? '',
      description: text(description),
      category: text(category) ?? '',
    }),
  );

/** The keys of what a member may do, also of what no module of the facility stands for. */
export async function loadPermissions(facilityId: string, userId: string): Promise<string[]> {
  const { permissions } = fieldsOf(await facilityAdminApi.staffPermissions(facilityId, userId));
  // Taken for none, it would take all of them away with the next save.
  if (!Array.isArray(permissions)) throw new Error(UNREAD_PERMISSIONS);
  return textsOf(permissions);
}

export const UNREAD_PERMISSIONS = 'Could not load this staff member’s permissions.';

/** Gives a doctor the right of a reporting radiologist, or takes it away. */
export const allowSignOff = (facilityId: string, userId: string, isAllowed: boolean) =>
  radiologyStaffApi.updateStaffRadiologyPermissions(facilityId, userId, {
    [isAllowed ? 'grant' : 'revoke']: [RADIOLOGY_RELEASE],
  });

/** What a member's record, or the answer to a change of it, says of the sandbox. */
export const readSandboxAccess = (member: Loose) => ({
  asksForSandbox: Boolean(member.sandboxAccessRequested),
  isLiveOnly: member.sandboxFeatureDisabled === true,
  isSandboxAccount: Boolean(member.is_sandbox || member.isSandbox),
});

function readMember(member: Loose): StaffMember {
  const { firstName, lastName } = fieldsOf(member.profile);
  return {
    userId: text(member.userId, member.id) ?? '',
    email: text(member.email) ?? '',
    role: text(member.role) ?? '',
    name: personName(firstName, lastName),
    status: text(member.status) ?? '',
    permissionCount: listOf(member.permissions).length,
    releasesImaging: listOf(member.permissions).includes(RADIOLOGY_RELEASE),
    ...readSandboxAccess(member),
  };
}
