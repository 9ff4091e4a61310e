import { getWebOrigin } from '@/core/api/settings';
import { isAmong } from '@/core/rules/roles';
import { openLink } from '@/platform/links';

/** Where a role's work is on the web dashboard; everybody else starts at its front page. */
const WEB_HOMES: [roles: string, path: string][] = [
  ['midwife', '/maternity'],
  ['theatre_nurse anaesthesia_provider', '/theatre'],
  ['dialysis_nurse', '/dialysis'],
  ['blood_bank_scientist', '/blood-bank'],
  ['surveillance_officer', '/surveillance'],
  ['quality_officer', '/incidents'],
  ['mortuary_attendant', '/deaths'],
  ['medicine_store_attendant', '/dashboard/pharmacy'],
  ['care_home_nurse', '/dashboard/care-home'],
  ['rad_technician rad_admin', '/dashboard/radiology'],
  ['hr_admin', '/dashboard/hr'],
  ['accountant', '/dashboard/accountant'],
  ['it_admin', '/dashboard/it'],
  ['cs_admin support customer_service', '/dashboard/cs'],
];

export const webUrl = (path: string): string => `${getWebOrigin()}/${path.replace(/^\//, '')}`;

export const webHomeForRole = (role: string | undefined): string =>
  webUrl(WEB_HOMES.find(([roles]) => isAmong(role, roles))?.[1] ?? '/dashboard');

/** Opens a page of the web dashboard outside the app. Tells whether that worked; never throws. */
export const openWeb = (address: string): Promise<boolean> => openLink(address);
