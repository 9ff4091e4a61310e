/** The side menu's sections by role, before anybody's rights are looked at. */
import type { Href } from 'expo-router';

import { isAmong } from '@/core/rules/roles';

/**
 * Only the string form of Href: addresses are split at the query, compared and used as lookup
 * keys, which the object form would not allow.
 */
type Place = Extract<Href, string>;

/**
 * The address is also the identity of an entry. Gates and the removal of duplicates compare it
 * whole, query included, so '/care-station' and '/care-station?mode=assisted' can stand in one
 * menu, while two labels for '/shifts' cannot.
 */
export interface ProNavItem {
  href: Place;
  label: string;
  icon: string;
}

/**
 * The heading does more than title the section: what a person folds or opens is remembered under
 * it, and a search matches it. Renaming one detaches the overrides stored under the old name.
 */
export interface ProNavSection {
  heading: string;
  items: ProNavItem[];
  /**
   * Only a starting point: search text, the person's own choice and the current place each come
   * before it, and getProNav opens the first section when all would be folded.
   */
  defaultCollapsed: boolean;
}

export interface ProNavContext {
  /**
   * Without it the facility sections are left out, since their details entry needs this id to form
   * its address.
   */
  facilityId?: string;
  /**
   * Read only for a receptionist, where 'laboratory' in any letter case selects the laboratory
   * desk's list.
   */
  facilityType?: string;
  /** The doctor's own practice is active. */
  hasPractice?: boolean;
  /**
   * Puts Learning forward, but the gate on '/training' still decides whether the role gets to see
   * it.
   */
  trainingEligible?: boolean;
}

/**
 * A missing role is valid input and leads to the general list, as does a role that no row names.
 */
export type Role = string | null | undefined;

const item = (label: string, href: Place, icon: string): ProNavItem => ({ label, href, icon });
const open = (heading: string, ...items: ProNavItem[]): ProNavSection => ({ heading, items, defaultCollapsed: false });
const folded = (heading: string, ...items: ProNavItem[]): ProNavSection => ({ heading, items, defaultCollapsed: true });

const CARE_STATION = item('Care Station & Outpost', '/care-station', '🖥️');
const ESCALATIONS = item('Support & site escalations', '/support-tickets', '🛟');
const DIAGNOSTICS = item('Diagnostics', '/diagnostics', '🔬');
const VERIFY = item('Patient verify', '/patient-verify', '✓');
const ASSIST = item('Assist patient accounts', '/patient-assist', '🪪');
/**
 * This and REFERRALS share an address. If one role's list held both, only the first would stay in
 * the menu.
 */
const MARKETPLACE = item('Referral marketplace', '/referral-marketplace', '🔁');
const REFERRALS = item('Referrals', '/referral-marketplace', '🔁');
const FOLLOW_UPS = item('Follow-up queue', '/admin/follow-ups', '📅');
const OPS_HEALTH = item('Ops health', '/admin/ops', '🩹');
const WALLET = item('Facility wallet', '/facility/wallet', '💰');
const CREDIT_BOOK = item('Credit book (AR)', '/facility/credit-book', '📒');
const BANK_ACCOUNTS = item('Bank accounts', '/facility/bank-accounts', '🏦');
const STOCK = item('Stock / procurement', '/facility/stock-count', '📦');
const SHIFTS = item('Shifts', '/shifts', '🔄');
/**
 * The same address as SHIFTS under another label, so a list should hold one or the other.
 */
const ROTA = item('Shifts & rota', '/shifts', '🔄');
/**
 * sectionsFor removes this entry by comparing object references. A list that builds its own entry
 * with the same address would keep it after the practice is active.
 */
const NEW_PRACTICE = item('Practice onboarding', '/practice/onboarding', '✨');
const NEW_SCAN = item('New scan order', '/imaging/new-order', '➕');
const LAB_ORDERS = item('Incoming orders', '/lab/incoming', '📥');
const VERIFY_ID = item('Verify Patient ID', '/patient-verify', '✓');

/** Stands for the address of the person's own facility. */
export const OWN_FACILITY = '/facility/[id]';
/**
 * sectionsFor recognises this section by reference, not by heading, so lists must use this
 * constant and not a copy. The details entry carries a placeholder address, which getProNav swaps
 * for the real one after the gate has been looked up under the placeholder.
 */
const FACILITY = folded(
  'Facility',
  item('Facility details', OWN_FACILITY, '🏥'),
  WALLET,
  CREDIT_BOOK,
  BANK_ACCOUNTS,
  STOCK,
  item('Assets & maintenance', '/facility/asset-status', '🛠'),
);
/**
 * The spread makes a new object, so the check for a missing facility has to name it separately
 * from FACILITY. The items array is shared: an entry added there appears here as well.
 */
const FACILITY_MONEY = { ...FACILITY, heading: 'Facility money & stock' };

const WORK = folded(
  'Work',
  item('Team Chat & Colleagues', '/messages', '💬'),
  item('My schedule', '/schedule', '📅'),
  ROTA,
);
const WORKFORCE = folded(
  'Workforce',
  item('Staff schedule', '/schedule', '📅'),
  item('Shifts & leave', '/shifts', '🔄'),
);
/**
 * Listed for many roles that do not pass the gate on '/care-connect'. For a laboratory technician
 * the section ends up empty and getProNav drops it.
 */
const COMMUNICATIONS = folded('Communications', item('Care connect', '/care-connect', '🔗'));
/**
 * Stands in no role's list; sectionsFor inserts it.
 */
const LEARNING = folded('Learning', item('Quenmara Training', '/training', '🎓'));
/**
 * Staff permissions and delegations are gated to administrators, so most other roles are left with
 * five of the seven. The HR administrator has four, because staff identity already stands under
 * People.
 */
const ACCOUNT = folded(
  'Account',
  item('Notification settings', '/notification-settings', '⚙️'),
  item('Multi-factor auth', '/mfa-setup', '🔐'),
  item('Staff identity & facilities', '/staff-identity', '🪪'),
  item('Staff permissions', '/staff-permissions', '🔑'),
  item('Delegations & approvals', '/admin/delegations', '🔗'),
  item('Privacy policy', '/legal/privacy', '🔒'),
  item('Terms of service', '/legal/terms', '📄'),
);

/**
 * The first element is a space-separated list of roles, and the rest are their sections in menu
 * order.
 */
type RoleSections = [roles: string, ...sections: ProNavSection[]];

/**
 * The fallback when no row matches; its roles element is dropped unread.
 */
const ANYONE: RoleSections = ['', open('Tools', item('Schedule', '/schedule', '📅'), SHIFTS), ACCOUNT];

/**
 * The first row that names the role wins, so a role repeated in a later row would have no effect
 * there. Section order matters beyond looks: an address that occurs twice stays in the earlier
 * section. For a pharmacist, stock count therefore shows under Pharmacy and is missing from
 * Facility.
 */
const SECTIONS: RoleSections[] = [
  [
    'doctor',
    open(
      'Care tools',
      DIAGNOSTICS,
      item('Radiology sign-off', '/imaging/signoff', '🩻'),
      MARKETPLACE,
      item('Clinical support escalations', '/support-tickets', '🛟'),
    ),
    WORK,
    COMMUNICATIONS,
    folded(
      'Practice',
      NEW_PRACTICE,
      item('Patient panel', '/practice/panel', '👥'),
      item('Practice earnings', '/practice/earnings', '₦'),
      item('Practice fees', '/practice/fees', '🏷️'),
      item('Invite patients', '/practice/invite', '📨'),
    ),
    FACILITY,
    ACCOUNT,
  ],
  [
    'nurse receptionist',
    open('Care tools', CARE_STATION, DIAGNOSTICS, VERIFY, ASSIST),
    WORK,
    COMMUNICATIONS,
    FACILITY,
    ACCOUNT,
  ],
  [
    // A receptionist of a laboratory.
    'laboratory_desk',
    open('Laboratory Front Desk', item('Front desk & handout', '/lab/incoming', '🧾'), CARE_STATION, VERIFY, ASSIST),
    WORK,
    COMMUNICATIONS,
    FACILITY,
    ACCOUNT,
  ],
  [
    'medicine_store_attendant',
    open(
      'Store tools',
      item('Diagnostics worklist', '/diagnostics', '🔬'),
      ASSIST,
      item('Team messages', '/messages', '💬'),
    ),
    WORK,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  [
    'pharmacist pharmacy_admin',
    open(
      'Pharmacy',
      CARE_STATION,
      item('Walk-In & Assisted Intake', '/care-station?mode=assisted', '🚶'),
      DIAGNOSTICS,
      ASSIST,
      item('Live delivery map', '/delivery/live-map', '🗺'),
      item('Stock count', '/facility/stock-count', '📋'),
      ESCALATIONS,
    ),
    WORK,
    FACILITY,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  ['platform_pharmacist', open('Central Pharmacy', ASSIST, ESCALATIONS), WORK, COMMUNICATIONS, ACCOUNT],
  [
    'lab_technician',
    open('Laboratory', LAB_ORDERS, CARE_STATION, MARKETPLACE, VERIFY_ID),
    WORK,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  [
    'lab_admin',
    open('Laboratory', LAB_ORDERS, CARE_STATION, MARKETPLACE, VERIFY_ID, ASSIST, ESCALATIONS),
    WORK,
    FACILITY,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  [
    'rad_technician',
    open('Radiology', item('Awaiting sign-off', '/imaging/signoff', '🩻'), NEW_SCAN),
    WORK,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  [
    'rad_admin',
    open(
      'Radiology',
      item('Sign-off queue', '/imaging/signoff', '🩻'),
      NEW_SCAN,
      item('Study catalog', '/imaging/catalog', '📋'),
      item('Referral commissions', '/imaging/commissions', '₦'),
      ASSIST,
      ESCALATIONS,
    ),
    WORK,
    FACILITY,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  [
    'hospital_admin clinic_admin',
    open('Operations', CARE_STATION, ASSIST, ESCALATIONS, FOLLOW_UPS, REFERRALS),
    WORKFORCE,
    FACILITY_MONEY,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  [
    'care_home_admin',
    open('Care home', item('Assist resident accounts', '/patient-assist', '🪪'), ESCALATIONS, STOCK),
    WORKFORCE,
    FACILITY,
    COMMUNICATIONS,
    ACCOUNT,
  ],
  ['caregiver care_home_nurse', open('Work', ROTA), COMMUNICATIONS, ACCOUNT],
  ['midwife', open('Care tools', CARE_STATION, DIAGNOSTICS, ASSIST), folded('Work', SHIFTS), COMMUNICATIONS, ACCOUNT],
  ['anaesthesia_provider theatre_nurse dialysis_nurse', open('Work', SHIFTS), COMMUNICATIONS, ACCOUNT],
  ['support customer_service cs_admin', open('Service', ESCALATIONS, VERIFY), ACCOUNT],
  ['hr_admin', open('People', item('Staff identity', '/staff-identity', '🪪')), ACCOUNT],
  ['accountant', open('Finance', WALLET, CREDIT_BOOK, item('Payout history', '/facility/withdraw', '↗')), ACCOUNT],
  ['it_admin', open('Systems', ESCALATIONS, OPS_HEALTH), ACCOUNT],
  ['central_admin', open('Central', ESCALATIONS, ASSIST, FOLLOW_UPS, REFERRALS), WORKFORCE, COMMUNICATIONS, ACCOUNT],
  ['central_care_desk', open('Care desk', ESCALATIONS, VERIFY, ASSIST), ACCOUNT],
  [
    'cmo cto admin super_admin',
    open(
      'Platform ops',
      ESCALATIONS,
      CARE_STATION,
      ASSIST,
      item('Needs attention', '/admin/attention', '🚑'),
      item('User lookup', '/admin/users', '🛟'),
      FOLLOW_UPS,
      item('Broadcast', '/admin/broadcast', '📣'),
      OPS_HEALTH,
    ),
    folded(
      'Facility tools',
      WALLET,
      CREDIT_BOOK,
      BANK_ACCOUNTS,
      item('Delivery live map', '/delivery/live-map', '🗺'),
      item('Lab incoming', '/lab/incoming', '📥'),
    ),
    COMMUNICATIONS,
    ACCOUNT,
  ],
  ['delivery_agent blood_bank_scientist surveillance_officer mortuary_attendant quality_officer', ACCOUNT],
];

/**
 * Picks the role's row and adjusts it to the context, without looking at rights. The result holds
 * fresh section objects and item arrays, so the shared constants stay as they are; sections may
 * come out with entries the role cannot see, which getProNav removes.
 */
export function sectionsFor(role: Role, context: ProNavContext): ProNavSection[] {
  const { facilityId, facilityType, hasPractice, trainingEligible } = context;
  // The substitute name serves only to find the row. Gates are still checked against
  // 'receptionist', so that is the role they must admit for entries such as '/lab/incoming'.
  const isLaboratoryDesk = role === 'receptionist' && facilityType?.toLowerCase() === 'laboratory';
  const [, ...own] = SECTIONS.find(([roles]) => isAmong(isLaboratoryDesk ? 'laboratory_desk' : role, roles)) ?? ANYONE;
  // Learning goes in second, behind the role's main section: Store tools, Learning, Work and so
  // on. The facility check has to run before the sections are copied, because it compares
  // references and a copy would slip through.
  return [...own.slice(0, 1), ...(trainingEligible ? [LEARNING] : []), ...own.slice(1)]
    .filter((section) => facilityId || (section !== FACILITY && section !== FACILITY_MONEY))
    .map((section) => ({
      ...section,
      items: section.items.filter((one) => !(hasPractice && one === NEW_PRACTICE)),
    }));
}
