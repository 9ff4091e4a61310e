/** The stand-in's facilities and one account for every role that the app knows. */
import type { StaffRole } from '../../src/core/rules/roles';

/**
 * Shared by every account below.
 */
export const PASSWORD = 'Quenmara-2026';

/** The code that every authenticator app shows here. */
export const ONE_TIME_CODE = '123456';

/**
 * One role held at one facility. A person with several has one entry for each, with the same
 * practitionerId.
 */
export interface Appointment {
  /**
   * Tells a person's appointments apart: the second row of the staff list holds prac-2-role-1 and
   * prac-2-role-2.
   */
  practitionerRoleId: string;
  practitionerId: string;
  /**
   * May differ from the user's own role: the hospital's nurse is a receptionist in her second
   * appointment.
   */
  role: string;
  status: string;
  facilityId: string;
  facilityName: string;
  /**
   * The facility's type under another name, equal to facilityType on a user of that facility.
   */
  facilityCategory: string;
  privileges: { code: string }[];
}

/**
 * Optional fields are left out, not set to null, when they don't apply.
 */
export interface User {
  userId: string;
  /**
   * The part before the "@" is what accountNamed searches by, so it has to be unique.
   */
  email: string;
  role: StaffRole;
  /**
   * Tells whether somebody belongs to a facility. The name below can't, because platform staff
   * have a facilityName without an id.
   */
  facilityId?: string;
  facilityName?: string;
  facilityType?: string;
  practitionerId?: string;
  /**
   * Refers to one of the account's appointments and starts out as the first of them.
   */
  selectedPractitionerRoleId?: string;
  /**
   * Copied when the account is built, so a later change to the appointment's status does not show
   * here by itself.
   */
  selectedPractitionerRoleStatus?: string;
  profile: { firstName: string; lastName: string };
  /**
   * Lets a user carry extra fields, such as the staffTier of platform staff.
   */
  [more: string]: unknown;
}

/**
 * The user together with what signing in and choosing a role need. Some handlers compare accounts
 * as objects, so a copy would not count as the same account.
 */
export interface Account {
  user: User;
  password: string;
  /**
   * Empty for whoever has no clinical role or no facility.
   */
  appointments: Appointment[];
  /**
   * Among the accounts here, true only for the it_admin.
   */
  hasSecondFactor?: boolean;
  /** What must be done before anything else is answered, by the codes of the refusals. */
  owes?: string[];
}

interface Facility {
  id: string;
  name: string;
  type: string;
  careModes: string[];
}

/**
 * Using satisfies checks every entry against Facility yet keeps the exact keys, so Site below is a
 * union of them and a misspelled site in the staff list does not compile.
 */
export const FACILITIES = {
  hospital: { id: 'fac-1', name: 'Lagoon View Hospital', type: 'hospital', careModes: ['outpatient', 'inpatient'] },
  clinic: { id: 'fac-2', name: 'Hope Clinic', type: 'clinic', careModes: ['outpatient'] },
  pharmacy: { id: 'fac-3', name: 'Alpha Pharmacy', type: 'pharmacy', careModes: ['outpatient'] },
  store: { id: 'fac-4', name: 'Mama Ngozi Medicines', type: 'ppmv', careModes: ['outpatient'] },
  laboratory: { id: 'fac-5', name: 'Clearwater Laboratory', type: 'laboratory', careModes: ['outpatient'] },
  imaging: { id: 'fac-6', name: 'Harmattan Imaging', type: 'radiology_center', careModes: ['outpatient'] },
  home: { id: 'fac-7', name: 'Palm Grove Care Home', type: 'care_home', careModes: ['inpatient'] },
  ownStore: { id: 'quenmara_ppmv', name: 'Quenmara PPMV Medicine Store', type: 'ppmv', careModes: ['outpatient'] },
  central: { id: 'quenmara-central', name: 'Quenmara Central', type: 'quenmara_central', careModes: ['outpatient'] },
} satisfies Record<string, Facility>;

type Site = keyof typeof FACILITIES;

/**
 * Roles that come with an appointment when they have a site. The pattern must match the whole
 * role, so "platform_pharmacist" is not taken for "pharmacist", and each kind of nurse has to be
 * listed.
 */
const CLINICIANS =
  /^(doctor|nurse|midwife|pharmacist|care_home_nurse|dialysis_nurse|theatre_nurse|anaesthesia_provider)$/;

/** Who works for the platform as a whole has no facility. A role's second holder has the site in the email. */
const STAFF: [role: StaffRole, name: string, site?: Site][] = [
  ['doctor', 'Adaeze Okonkwo', 'hospital'],
  ['nurse', 'Bisi Adeyemi', 'hospital'],
  ['receptionist', 'Chidi Eze', 'clinic'],
  ['midwife', 'Hauwa Bello', 'hospital'],
  ['theatre_nurse', 'Ifeoma Nwosu', 'hospital'],
  ['anaesthesia_provider', 'Tunde Bakare', 'hospital'],
  ['dialysis_nurse', 'Zainab Musa', 'hospital'],
  ['blood_bank_scientist', 'Emeka Obi', 'hospital'],
  ['surveillance_officer', 'Yusuf Garba', 'hospital'],
  ['mortuary_attendant', 'Peter Udo', 'hospital'],
  ['quality_officer', 'Amina Sani', 'hospital'],
  ['hospital_admin', 'Ngozi Umeh', 'hospital'],
  ['clinic_admin', 'Femi Alabi', 'clinic'],
  ['hr_admin', 'Grace Effiong', 'hospital'],
  ['accountant', 'Kunle Ojo', 'hospital'],
  ['it_admin', 'Sola Ige', 'hospital'],
  ['pharmacist', 'Kemi Lawal', 'pharmacy'],
  ['pharmacy_admin', 'Uche Okafor', 'pharmacy'],
  ['medicine_store_attendant', 'Ngozi Ibe', 'store'],
  ['lab_technician', 'Ibrahim Danjuma', 'laboratory'],
  ['lab_admin', 'Funke Ajayi', 'laboratory'],
  ['rad_technician', 'Obinna Kalu', 'imaging'],
  ['rad_admin', 'Halima Abubakar', 'imaging'],
  ['care_home_admin', 'Rita Okoro', 'home'],
  ['care_home_nurse', 'Joy Essien', 'home'],
  ['caregiver', 'Samuel Ade', 'home'],
  ['delivery_agent', 'Musa Lawan', 'pharmacy'],
  ['support', 'Titi Balogun'],
  ['customer_service', 'Dayo Akin'],
  ['cs_admin', 'Ify Chukwu'],
  ['platform_pharmacist', 'Nkechi Anya'],
  ['cmo', 'Olu Adebayo'],
  ['admin', 'Maryam Yakubu'],
  ['super_admin', 'David Nnamdi'],
  ['admin', 'Efe Omoruyi', 'central'],
  ['customer_service', 'Lara Bassey', 'central'],
  ['doctor', 'Aisha Mohammed', 'central'],
  ['doctor', 'Kelechi Nwankwo', 'clinic'],
  ['nurse', 'Moji Coker', 'clinic'],
  ['receptionist', 'Ronke Salami', 'hospital'],
  ['receptionist', 'Bola Adigun', 'laboratory'],
  ['doctor', 'Uzo Madu', 'imaging'],
  ['accountant', 'Sade Thomas'],
];

/**
 * The number must differ between the appointments of one person, as it is all that sets their ids
 * apart.
 */
const appoint = (role: string, site: Site, practitionerId: string, number: number): Appointment => ({
  practitionerRoleId: `${practitionerId}-role-${number}`,
  practitionerId,
  role,
  status: 'active',
  facilityId: FACILITIES[site].id,
  facilityName: FACILITIES[site].name,
  facilityCategory: FACILITIES[site].type,
  privileges: [],
});

/**
 * Ids follow the position in the staff list: the second row becomes user-2 and prac-2. A row put
 * in the middle shifts the ids of all rows after it, so new ones belong at the end.
 */
export const ACCOUNTS: Account[] = STAFF.map(([role, name, site], index) => {
  const [firstName = '', lastName = ''] = name.split(' ');
  // True only for the first row with this role, which gets the plain email. The doctor at the
  // clinic comes later and becomes clinic-doctor, and the accountant without a site
  // platform-accountant.
  const isFirst = STAFF.findIndex(([other]) => other === role) === index;
  // Worked out for everybody, but it reaches the user only if there is an appointment.
  const practitionerId = `prac-${index + 1}`;
  const appointments = site && CLINICIANS.test(role) ? [appoint(role, site, practitionerId, 1)] : [];
  // The hospital's nurse also works a shift at the clinic's front desk.
  if (role === 'nurse' && isFirst) appointments.push(appoint('receptionist', 'clinic', practitionerId, 2));
  // The first appointment is the selected one, so the nurse starts as a nurse and not at the front
  // desk. Without appointments this is undefined, and spreading it below adds no fields.
  const [selected] = appointments;
  return {
    password: PASSWORD,
    appointments,
    hasSecondFactor: role === 'it_admin',
    user: {
      userId: `user-${index + 1}`,
      email: `${isFirst ? '' : `${site ?? 'platform'}-`}${role.replaceAll('_', '-')}@quenmara.example`,
      role,
      ...(site
        ? { facilityId: FACILITIES[site].id, facilityName: FACILITIES[site].name, facilityType: FACILITIES[site].type }
        : { facilityName: 'Quenmara Platform', staffTier: 'platform' }),
      profile: { firstName, lastName },
      ...(selected && {
        practitionerId,
        selectedPractitionerRoleId: selected.practitionerRoleId,
        selectedPractitionerRoleStatus: selected.status,
      }),
    },
  };
});

const { clinic } = FACILITIES;

/** Started today: the agreement waits to be signed. */
ACCOUNTS.push({
  password: PASSWORD,
  appointments: [],
  owes: ['CONTRACT_REQUIRED'],
  user: {
    userId: 'user-new',
    email: 'newcomer@quenmara.example',
    role: 'nurse',
    facilityId: clinic.id,
    facilityName: clinic.name,
    facilityType: clinic.type,
    profile: { firstName: 'Tola', lastName: 'Ogunleye' },
  },
});

/** Works at no facility: her patients are those of her own practice. */
ACCOUNTS.push({
  password: PASSWORD,
  appointments: [],
  user: {
    userId: 'user-practice',
    email: 'practice-doctor@quenmara.example',
    role: 'doctor',
    profile: { firstName: 'Folake', lastName: 'Adeleke' },
  },
});

/** A role's first holder, or anybody by the name before the "@": "lab_technician", "central-doctor". */
export function accountNamed(name: string, accounts = ACCOUNTS): Account {
  // The "@" makes the whole name count: "doctor" finds neither central-doctor, which starts
  // differently, nor a longer name that begins with it. Underscores become hyphens as they do in
  // the emails.
  const account = accounts.find(({ user }) => user.email.startsWith(`${name.replaceAll('_', '-')}@`));
  // Throws so that a mistyped name stops at once, and callers needn't check for undefined.
  if (!account) throw new Error(`The stand-in has no ${name}`);
  return account;
}

export const nameOf = ({ user: { profile } }: Account): string => `${profile.firstName} ${profile.lastName}`;
