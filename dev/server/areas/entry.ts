/*
 * Lets people in who have no session yet, and takes appeals from suspended ones. Invitations,
 * facility enrolment and practice applications all end in one helper that adds an account to the
 * world and opens a session for it. A handoff instead opens a session for an account that already
 * exists. Tokens are looked up in small tables here, and an unknown one is refused or reported as
 * invalid.
 */
import { roleOf, type StaffRole } from '../../../src/core/rules/roles';
import { Refusal, type Area } from '../api';
import { FACILITIES, type Account, type User } from '../people';
import { kept, type World } from '../world';

/**
 * The patient's invitation has no facility, so an account made from it gets no facility details.
 */
const invitations = kept(() => [
  {
    token: 'invite-pharmacist',
    role: 'pharmacist',
    inviteType: 'facility',
    facilityType: 'pharmacy',
    facilityName: FACILITIES.pharmacy.name,
    recipientName: 'Tolu Martins',
    recipientEmail: 'tolu.martins@quenmara.example',
    inviterName: 'Uche Okafor',
    note: 'Welcome to the team. You start on Monday.',
    roleMeta: { label: 'Pharmacist', description: 'Dispense and counsel at Alpha Pharmacy.' },
  },
  {
    token: 'invite-patient',
    role: 'patient',
    inviteType: 'patient',
    inviterName: 'Adaeze Okonkwo',
    roleMeta: { label: 'Patient', description: 'Keep your record and see your doctor on your phone.' },
  },
]);

/** Sites that were asked to enrol, by the token of their link. */
const enrolments = {
  'enrol-radiology': {
    facilityType: 'radiology_center',
    organizationName: 'Savannah Scans',
    contactName: 'Bola Idowu',
    contactEmail: 'bola@savannah.example',
    contactPhone: '08031234567',
  },
};

/** Sign-ins handed over from another app, each good for one use. */
const handoffs = kept(() => new Map([['handoff-nurse', 'nurse@quenmara.example']]));
/**
 * Maps the lower-case identifier to the reference it was given, which allows one appeal for each.
 */
const appeals = kept(() => new Map<string, string>());

/**
 * The caller's fields are spread over the defaults, so `admin` holds only where no role was
 * passed. The name is split off first, because it is stored inside the profile and not on the
 * user.
 */
const newcomer = (world: World, password: unknown, person: Partial<User> & { name: unknown }) => {
  const { name, ...user } = person;
  // Compares emails exactly as written, and runs before the account is built, so a refusal leaves
  // the list unchanged.
  if (world.accounts.some((known) => known.user.email === user.email)) {
    throw new Refusal(409, 'An account with this email exists already. Log in instead.', 'EMAIL_TAKEN');
  }
  const [firstName = '', ...others] = String(name).split(' ');
  // The user id is counted from the accounts present before this one joins: with 12 there, the
  // newcomer is `user-13`.
  const account: Account = {
    password: String(password),
    appointments: [],
    user: {
      userId: `user-${world.accounts.length + 1}`,
      email: '',
      role: 'admin',
      profile: { firstName, lastName: others.join(' ') },
      ...user,
    },
  };
  world.accounts.push(account);
  return { tokens: world.openSession(account), user: account.user };
};

/**
 * The role for whoever registers a site, by facility type. A type not listed here falls back to
 * `clinic_admin` at the call.
 */
const ADMINS: Record<string, StaffRole> = {
  pharmacy: 'pharmacy_admin',
  ppmv: 'pharmacy_admin',
  laboratory: 'lab_admin',
  radiology_center: 'rad_admin',
  care_home: 'care_home_admin',
  hospital: 'hospital_admin',
};

/** Ways onto the platform for people without a session: links, registration, appeals. */
export const entryArea: Area = {
  'POST /site-interest': () => ({}),
  'POST /auth/redeem-handoff': ({ body }, world) => {
    const email = handoffs(world).get(String(body.handoffToken));
    // A spent or unknown token gives no email, so no account matches and both cases end in the
    // same 410.
    const account = world.accounts.find(({ user }) => user.email === email);
    if (!account) throw new Refusal(410, 'This sign-in link was used already. Sign in here instead.', 'HANDOFF_USED');
    // Removed only once an account was found, which makes the link good for one sign-in.
    handoffs(world).delete(String(body.handoffToken));
    return { tokens: world.openSession(account), user: account.user, redirectPath: '/notifications' };
  },
  'GET /auth/verify-email': ({ query }) => {
    if (query.token !== 'confirm-email') throw new Refusal(410, 'This confirmation link has expired.', 'EXPIRED');
    return {};
  },
  'GET /test-invitations/:token/verify': ({ param }, world) => {
    // A withdrawn invitation is a normal answer here, with `valid: false`; registering with one is
    // refused with an error instead.
    const invitation = invitations(world).find(({ token }) => token === param('token'));
    return invitation ? { valid: true, data: invitation } : { valid: false, error: 'This invitation was withdrawn.' };
  },
  'POST /test-invitations/register': ({ body }, world) => {
    const invitation = invitations(world).find(({ token }) => token === body.token);
    if (!invitation) throw new Refusal(410, 'This invitation was withdrawn.', 'INVITATION_CLOSED');
    // The invitation stores only the site's name, so the id and type are recovered by matching it.
    // Renaming a facility in one place only would lose the link.
    const site = Object.values(FACILITIES).find(({ name }) => name === invitation.facilityName);
    return newcomer(world, body.password, {
      name: `${body.firstName} ${body.lastName}`,
      email: String(body.email),
      role: roleOf(invitation.role),
      facilityId: site?.id,
      facilityName: site?.name,
      facilityType: site?.type,
    });
  },
  'GET /facility-enrollment/validate-token': ({ query }) => {
    // Searches the table's own entries instead of indexing it, so a token such as `constructor`
    // does not pick up an inherited property.
    const details = Object.entries(enrolments).find(([token]) => token === query.token)?.[1];
    if (!details) throw new Refusal(410, 'This enrollment link has expired.', 'EXPIRED');
    return details;
  },
  'POST /facility-enrollment/self-onboard': ({ body }, world) => {
    const facilityName = String(body.facilityName);
    const type = String(body.facilityType);
    // The arguments are evaluated before the account is added, so facility and user share a
    // number: with 12 accounts, `fac-13` goes with `user-13`.
    const signedIn = newcomer(world, body.password, {
      name: body.adminName,
      email: String(body.adminEmail),
      role: ADMINS[type] ?? 'clinic_admin',
      facilityId: `fac-${world.accounts.length + 1}`,
      facilityName,
      facilityType: type,
      is_sandbox: true,
    });
    return { ...signedIn, facilityName };
  },
  'POST /site-interest/practice-apply': ({ body }, world) =>
    newcomer(world, body.password, {
      name: body.contactName,
      email: String(body.email),
      role: 'doctor',
      practiceSignup: true,
      practiceOnboardingState: 'draft',
    }),
  'POST /support/suspension-appeal': ({ body }, world) => {
    // Lower-cased so that the same address in other capitals meets the same appeal.
    const identifier = String(body.identifier).toLowerCase();
    // Only a known account that is not suspended is turned away; an identifier with no account may
    // still appeal.
    if (world.accounts.some(({ user }) => user.email === identifier && !user.suspended)) {
      throw new Refusal(409, 'This account is active. Reset its password instead.', 'ACCOUNT_NOT_SUSPENDED');
    }
    const ticketReference = appeals(world).get(identifier);
    if (ticketReference) {
      // The earlier reference travels with the refusal, so the person can be shown the appeal
      // already made.
      throw new Refusal(409, 'An appeal is under review', 'APPEAL_ALREADY_PENDING', { ticketReference });
    }
    // Read before the new entry is added, so the first appeal is `APL-1001` and the second
    // `APL-1002`.
    const referenceCode = `APL-${1001 + appeals(world).size}`;
    appeals(world).set(identifier, referenceCode);
    return { referenceCode };
  },
};
