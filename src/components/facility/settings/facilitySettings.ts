/** A facility is described in four records. Here they become one set of settings. */
import { facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { facilityBillingApi } from '@/core/api/endpoints/facilityBilling';
import { facilityWalletApi } from '@/core/api/endpoints/facilityWallet';
import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { getErrorMessage, hasStatus, isRefusal } from '@/core/api/errors';
import { fieldsOf, isRecord, present, text, type Loose } from '@/core/base/readers';
import { firstDefined, flagOf, textsOf, wordOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { labelOf } from '@/core/rules/words';

import { readWallet, type FacilityWallet } from '../money/wallet';
import { CREDIT_FIELDS, readCreditSettings, type CreditSettings } from './creditSettings';
import { RADIOLOGY_FIELDS, readRadiologySettings, type RadiologySettings } from './radiologySettings';

export const ALL_MODULES = [
  'consultations',
  'prescriptions',
  'pharmacy',
  'laboratory',
  'radiology',
  'telehealth',
  'ai_triage',
  'care_station',
  'assisted_intake',
  'inpatient',
  'maternity',
  'theatre',
  'blood_bank',
  'dialysis',
  'emergency',
  'pos',
  'independent_practice',
];

export interface Facility {
  name: string;
  /** In lower case. */
  type: string;
  status: string;
  modules?: string[];
  staffCount: number | null;
  address: string;
  phone: string;
  email: string;
}

export interface FacilitySettings {
  facility: Facility;
  /** Why the facility's own record could not be read: then nobody knows its modules. */
  recordFailure?: string;
  wallet?: FacilityWallet;
  /** Why nobody knows the two below. */
  profileFailure?: string;
  supportMode?: string;
  deliveryEnabled: boolean;
  /** An error in place of settings that could not be read, so that no save writes defaults over them. */
  credit: CreditSettings | Unread;
  radiology: RadiologySettings | Unread;
}

export interface Unread {
  failure: string;
}

type Outcome = PromiseSettledResult<unknown>;

export async function loadFacilitySettings(id: string, role?: string): Promise<FacilitySettings> {
  const [record, wallet, profile, billing] = await Promise.allSettled([
    adminApi.facility(id),
    facilityWalletApi.get(id),
    facilityProfileApi.get(id),
    facilityBillingApi.getConfig(id),
  ]);
  return deriveFacilitySettings({ record, wallet, profile, billing }, role);
}

export function deriveFacilitySettings(
  outcomes: Record<'record' | 'wallet' | 'profile' | 'billing', Outcome>,
  role?: string,
): FacilitySettings {
  const profile = answerOf(outcomes.profile);
  const wallet = answerOf(outcomes.wallet);
  let record = answerOf(outcomes.record) ?? {};
  if (outcomes.record.status === 'rejected') {
    if (!profile) throw outcomes.record.reason;
    record = { ...profile, type: wordOf(profile.type, labelOf(TYPE_BY_ROLE, role, '')) };
  }
  const facility = readFacility(record);

  const profileFailure = failureOf(outcomes.profile, isNothingStored);
  // The billing service refuses some who may edit the policy, and would for ever: only its outages count.
  const creditFailure = profileFailure ?? failureOf(outcomes.billing, isRefusal);
  return {
    facility,
    recordFailure: failureOf(outcomes.record),
    wallet: wallet && readWallet(wallet),
    profileFailure,
    supportMode: text(profile?.supportHandlingMode),
    deliveryEnabled:
      flagOf(profile?.deliveryEnabled, record.deliveryEnabled) ??
      !!facility.modules?.some((key) => key === 'delivery' || key === 'pharmacy_delivery'),
    credit: settingsFrom(
      [profile, answerOf(outcomes.billing), record],
      CREDIT_FIELDS,
      readCreditSettings,
      creditFailure,
    ),
    radiology: settingsFrom([profile, record], RADIOLOGY_FIELDS, readRadiologySettings, profileFailure),
  };
}

/** Each field from the first source that has it. One that none has may stand in a source that failed. */
function settingsFrom<Settings>(
  sources: (Loose | undefined)[],
  names: string[],
  read: (stored: Loose) => Settings,
  failure?: string,
): Settings | Unread {
  const held = names.map((name) => [name, present(...sources.map((source) => source?.[name]))]);
  return failure && held.some(([, value]) => value === undefined) ? { failure } : read(Object.fromEntries(held));
}

/** Which kind of site a screen is laid out for: by the facility's type, or by whose administrator is looking. */
export const siteKindOf = (type?: string, role?: string) => ({
  isLaboratory: type === 'laboratory' || role === 'lab_admin',
  isRadiology: type === 'radiology_center' || role === 'rad_admin',
});

const TYPE_BY_ROLE = {
  rad_admin: 'radiology_center',
  lab_admin: 'laboratory',
  pharmacy_admin: 'pharmacy',
  hospital_admin: 'hospital',
  clinic_admin: 'clinic',
  care_home_admin: 'care_home',
};

const answerOf = (outcome: Outcome) =>
  outcome.status === 'fulfilled' && isRecord(outcome.value) ? outcome.value : undefined;

const failureOf = (outcome: Outcome, isAnAnswer?: (failure: unknown) => boolean) =>
  outcome.status === 'rejected' && !isAnAnswer?.(outcome.reason) ? getErrorMessage(outcome.reason) : undefined;

/** A 404 is an answer: the facility has never saved such settings. */
const isNothingStored = (failure: unknown): boolean => hasStatus(failure, 404);

/** A read of settings that gives nothing where none were ever saved. */
export const ifStored = <Settings>(read: Promise<Settings>): Promise<Settings | undefined> =>
  read.catch((failure: unknown) => {
    if (!isNothingStored(failure)) throw failure;
    return undefined;
  });

export function readFacility(record: Loose): Facility {
  const modules = firstDefined(record.enabledModules, record.modules);
  const { street, city, state } = fieldsOf(record.address);
  return {
    name: wordOf(record.name, record.facilityName),
    type: wordOf(record.type, record.facilityType).toLowerCase(),
    status: wordOf(record.status),
    modules: Array.isArray(modules) ? textsOf(modules) : undefined,
    staffCount: finiteNumber(firstDefined(record.staffCount, record.totalStaff, record.staff)),
    address: wordOf([street, city, state]),
    phone: wordOf(record.phone),
    email: wordOf(record.email),
  };
}
