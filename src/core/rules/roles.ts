/** What a role gets of the app's frame: its family, its tabs, the tab it lands on, and the widgets of its headers. */

/** Every role that an account can have; a patient's is sent away. One that the app doesn't know yet gets what `other` gets. */
export type StaffRole =
  | 'accountant'
  | 'admin'
  | 'anaesthesia_provider'
  | 'blood_bank_scientist'
  | 'care_home_admin'
  | 'care_home_nurse'
  | 'caregiver'
  | 'clinic_admin'
  | 'clinical_officer'
  | 'cmo'
  | 'community_health_worker'
  | 'cs_admin'
  | 'cto'
  | 'customer_service'
  | 'delivery_agent'
  | 'dialysis_nurse'
  | 'doctor'
  | 'hospital_admin'
  | 'hr_admin'
  | 'it_admin'
  | 'lab_admin'
  | 'lab_technician'
  | 'laboratory_admin'
  | 'medicine_store_attendant'
  | 'midwife'
  | 'mortuary_attendant'
  | 'nurse'
  | 'patient'
  | 'pharmacist'
  | 'pharmacy'
  | 'pharmacy_admin'
  | 'platform_pharmacist'
  | 'quality_officer'
  | 'rad_admin'
  | 'rad_technician'
  | 'radiology_admin'
  | 'receptionist'
  | 'super_admin'
  | 'support'
  | 'surveillance_officer'
  | 'theatre_nurse';

/** A role as the server names it, taken at its word. */
export const roleOf = (value: unknown): StaffRole | undefined => (isRole(value) ? value : undefined);

const isRole = (value: unknown): value is StaffRole => typeof value === 'string' && value !== '';

/** What staff of the platform's central site count as on their way through the app. */
export type RouteRole = 'central_admin' | 'central_care_desk';

export type RoleShell =
  | 'doctor'
  | 'nurse'
  | 'pharmacist'
  | 'admin'
  | 'facility'
  | 'delivery'
  | 'lab'
  | 'radiology'
  | 'care_home'
  | 'support'
  | 'central'
  | 'other';

export type TabKey =
  | 'active'
  | 'alerts'
  | 'blood-bank'
  | 'board'
  | 'care-desk'
  | 'central'
  | 'central-queue'
  | 'deliveries'
  | 'dialysis'
  | 'escalations'
  | 'facilities'
  | 'facility-console'
  | 'finance'
  | 'history'
  | 'home'
  | 'hr'
  | 'imaging'
  | 'inbox'
  | 'incidents'
  | 'insurance'
  | 'inventory'
  | 'it-ops'
  | 'lab'
  | 'labour'
  | 'maternity'
  | 'mortuary'
  | 'patient-verify'
  | 'patients'
  | 'practice'
  | 'prescriptions'
  | 'profile'
  | 'pulse'
  | 'queue'
  | 'referrals'
  | 'residents'
  | 'rounds'
  | 'scan'
  | 'schedule'
  | 'shifts'
  | 'surveillance'
  | 'theatre'
  | 'today'
  | 'vitals'
  | 'walkins'
  | 'ward';

type Role = string | null | undefined;

/** What is known of the facility and the practice; a list that is absent asks for nothing. */
export interface TabContext {
  hasPractice?: boolean;
  facilityType?: string | null;
  enabledModules?: readonly string[];
  enabledFeatures?: readonly string[];
  verifiedCapabilities?: readonly string[];
}

// The lists are words in the order of the tabs.
const tabs = (words: string) => words.split(' ') as TabKey[];

const SHELLS: Record<RoleShell, { roles: string; tabs: TabKey[] }> = {
  doctor: { roles: 'doctor', tabs: tabs('queue schedule patients inbox today') },
  nurse: { roles: 'nurse care_home_nurse receptionist', tabs: tabs('queue walkins vitals inbox profile') },
  pharmacist: {
    roles: 'pharmacist pharmacy platform_pharmacist pharmacy_admin medicine_store_attendant',
    tabs: tabs('prescriptions walkins scan inventory profile'),
  },
  admin: { roles: 'cmo admin super_admin', tabs: tabs('pulse facilities board insurance profile') },
  facility: { roles: 'hospital_admin clinic_admin', tabs: tabs('facility-console board schedule hr inbox') },
  delivery: { roles: 'delivery_agent', tabs: tabs('deliveries active history profile') },
  lab: { roles: 'lab_technician lab_admin', tabs: tabs('lab scan profile') },
  radiology: { roles: 'rad_admin rad_technician', tabs: tabs('imaging profile') },
  care_home: { roles: 'care_home_admin', tabs: tabs('residents alerts hr shifts profile') },
  support: { roles: 'support customer_service cs_admin', tabs: tabs('home inbox escalations profile') },
  central: {
    roles: 'central_admin central_care_desk',
    tabs: tabs('central central-queue care-desk inbox profile'),
  },
  other: { roles: '', tabs: tabs('home profile') },
};

const shells = Object.entries(SHELLS) as [RoleShell, (typeof SHELLS)[RoleShell]][];

/** For tables that list their roles in one text, with blanks between them. */
export const isAmong = (role: Role, roles: string): boolean => !!role && roles.split(' ').includes(role);

export const shellForRole = (role: Role): RoleShell =>
  shells.find(([, { roles }]) => isAmong(role, roles))?.[0] ?? 'other';

const byShell = <Value>(pick: (shell: RoleShell) => Value) =>
  Object.fromEntries(shells.map(([shell]) => [shell, pick(shell)])) as Record<RoleShell, Value>;

export const TABS_BY_SHELL = byShell((shell) => SHELLS[shell].tabs);
export const LANDING_BY_SHELL = byShell((shell) => SHELLS[shell].tabs[0] ?? 'profile');

/** A role's own tabs, for the modes in which its people work. */
type OwnTabs = Partial<Record<'outpatient' | 'inpatient' | 'both', string>> & { outpatient: string };

const OWN_TABS: Partial<Record<string, string | OwnTabs>> = {
  doctor: {
    inpatient: 'rounds patients inbox schedule today',
    both: 'today rounds queue patients inbox',
    outpatient: 'queue schedule patients inbox today',
  },
  nurse: {
    inpatient: 'ward queue vitals inbox profile',
    both: 'ward queue walkins vitals inbox',
    outpatient: 'queue walkins vitals inbox profile',
  },
  hospital_admin: {
    inpatient: 'facility-console ward board hr inbox',
    both: 'facility-console ward board hr inbox',
    outpatient: 'facility-console board schedule hr inbox',
  },
  clinic_admin: {
    inpatient: 'facility-console ward board hr inbox',
    both: 'facility-console ward board hr inbox',
    outpatient: 'facility-console walkins schedule hr inbox',
  },
  receptionist: 'walkins queue schedule patient-verify profile',
  pharmacist: 'prescriptions walkins scan inventory profile',
  platform_pharmacist: 'prescriptions walkins scan inventory profile',
  medicine_store_attendant: 'scan inventory profile',
  pharmacy_admin: 'prescriptions inventory deliveries facility-console profile',
  lab_technician: 'lab scan profile',
  lab_admin: 'lab inventory facility-console profile',
  rad_technician: 'imaging scan profile',
  rad_admin: 'imaging facility-console inventory profile',
  care_home_admin: 'residents alerts hr shifts profile',
  caregiver: 'residents home vitals alerts profile',
  care_home_nurse: 'residents vitals alerts inbox profile',
  delivery_agent: 'deliveries active history profile',
  support: 'home inbox escalations profile',
  customer_service: 'home inbox patient-verify referrals profile',
  cs_admin: 'home board inbox profile',
  hr_admin: 'hr shifts home profile',
  accountant: 'finance insurance home profile',
  it_admin: 'it-ops home profile',
  midwife: 'maternity labour escalations patients profile',
  anaesthesia_provider: 'theatre home escalations patients profile',
  theatre_nurse: 'theatre home escalations profile',
  blood_bank_scientist: 'blood-bank escalations scan profile',
  dialysis_nurse: 'dialysis escalations patients profile',
  surveillance_officer: 'surveillance home profile',
  mortuary_attendant: 'mortuary home profile',
  quality_officer: 'incidents escalations home profile',
  admin: 'pulse home facilities board profile',
  central_admin: 'central central-queue care-desk inbox profile',
  central_care_desk: 'care-desk central central-queue inbox profile',
  super_admin: 'pulse home facilities profile',
  cmo: 'pulse board facilities escalations profile',
} satisfies Partial<Record<StaffRole | RouteRole, string | OwnTabs>>;

/** What a facility must have for a tab to stay. */
const TAB_REQUIREMENTS: Partial<Record<TabKey, { module?: string; featureFlag?: string; capability?: string }>> = {
  practice: { module: 'independent_practice', featureFlag: 'independent_practice_enabled' },
};

export function tabsFor(role: Role, modes: readonly string[] = [], context: TabContext = {}): TabKey[] {
  return ownTabs(role, modes, context).filter((tab) => {
    const { module, featureFlag, capability } = TAB_REQUIREMENTS[tab] ?? {};
    const has = (needed: string | undefined, held: readonly string[] | undefined) =>
      !needed || !held || held.includes(needed);
    return (
      has(module, context.enabledModules) &&
      has(featureFlag, context.enabledFeatures) &&
      has(capability, context.verifiedCapabilities)
    );
  });
}

function ownTabs(role: Role, modes: readonly string[], { hasPractice, facilityType }: TabContext): TabKey[] {
  if (role === 'doctor' && hasPractice) return tabs('practice queue schedule patients today');
  if (role === 'receptionist' && facilityType?.toLowerCase() === 'laboratory') {
    return tabs('lab walkins patient-verify inbox profile');
  }
  const own = role ? OWN_TABS[role] : undefined;
  if (!own) return TABS_BY_SHELL[shellForRole(role)];
  if (typeof own === 'string') return tabs(own);
  const inpatient = modes.includes('inpatient');
  const mode = inpatient && modes.includes('outpatient') ? 'both' : inpatient ? 'inpatient' : 'outpatient';
  return tabs(own[mode] ?? own.outpatient);
}

export const landingFor = (...given: Parameters<typeof tabsFor>): TabKey => tabsFor(...given)[0] ?? 'profile';
export const tabsForRole = (role: Role): TabKey[] => TABS_BY_SHELL[shellForRole(role)];
export const landingForRole = (role: Role): TabKey => LANDING_BY_SHELL[shellForRole(role)];

const isOneOf = (names: string) => (name: Role) => isAmong(name, names);

const syncPillShells = isOneOf('nurse pharmacist doctor care_home lab');
const inboxShells = isOneOf('doctor nurse facility care_home lab');
const alertShells = isOneOf('doctor nurse');

export const usesSyncPill = (role: Role) => syncPillShells(shellForRole(role));
export const usesCareTeamInbox = (role: Role) => inboxShells(shellForRole(role));
export const usesRpmAlerts = (role: Role) =>
  role !== 'receptionist' && (alertShells(shellForRole(role)) || isOneOf('hospital_admin care_home_admin')(role));
export const canSeeQueue = isOneOf('doctor nurse care_home_nurse hospital_admin clinic_admin');

export const humanizeRole = (role: Role): string =>
  role === 'cmo' ? 'Chief Medical Officer' : (role?.replaceAll('_', ' ') ?? 'staff');
