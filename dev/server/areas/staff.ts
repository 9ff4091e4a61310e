/*
 * Answers for staff accounts: care mode, licences, availability, avatar and sandbox flags for the
 * person asking, and the staff list, permissions and sandbox access for administrators. Routes
 * that change somebody else's account go through `memberOf`, which checks the asker's role before
 * it finds the member. Care modes, licences, availability and permissions are kept by user id,
 * with a default where there is no entry, while the avatar and sandbox flags are written onto the
 * user itself. `licencesOf` hands out the stored list, so adding and renewing change it in place.
 */
import { Refusal, signedIn, type Area, type Asked } from '../api';
import { FACILITIES, type Account, type User } from '../people';
import { dayIn } from '../records/when';
import { kept, type World } from '../world';

/**
 * Decides who needs a licence at all: a role that isn't listed here gets no first licence, and its
 * credential status is not_required.
 */
const CLINICAL: Record<string, [type: string, authority: string]> = {
  doctor: ['medical', 'MDCN'],
  anaesthesia_provider: ['medical', 'MDCN'],
  nurse: ['nursing', 'NMCN'],
  care_home_nurse: ['nursing', 'NMCN'],
  theatre_nurse: ['nursing', 'NMCN'],
  dialysis_nurse: ['nursing', 'NMCN'],
  midwife: ['midwifery', 'NMCN'],
  pharmacist: ['pharmacy', 'PCN'],
};

/**
 * Midnight UTC in full ISO form, so two such strings compare as text in the order of their dates.
 */
const inDays = (days: number) => `${dayIn(days)}T00:00:00.000Z`;

interface Licence {
  credentialId: string;
  type: string;
  authority: string;
  registrationNumber: string;
  expiresAt: string;
  verificationStatus: string;
  documentUrl?: string;
}

const licences = kept(() => new Map<string, Licence[]>());

/** Every clinician has a licence; the doctor's ends soon, the anaesthetist's has ended. */
export function licencesOf({ userId, role }: User, world: World): Licence[] {
  const own = licences(world).get(userId);
  // An empty list is truthy too, so a person found to have no licence isn't worked out again.
  if (own) return own;
  // For an unlisted role both names are undefined, and the check below then leaves the list empty.
  const [type, authority] = CLINICAL[role] ?? [];
  const first: Licence[] = [];
  if (type && authority) {
    const hasEnded = role === 'anaesthesia_provider';
    first.push({
      credentialId: `licence-${userId}`,
      type,
      authority,
      registrationNumber: `${authority}/${userId.slice(5)}042`,
      expiresAt: inDays(hasEnded ? -12 : role === 'doctor' ? 45 : 400),
      verificationStatus: hasEnded ? 'expired' : 'verified',
    });
  }
  // Stored before it is returned, so that later pushes and renewals land in the list that the next
  // call finds.
  licences(world).set(userId, first);
  return first;
}

/** Where people have chosen to work, by their ids. */
const careModes = kept(() => new Map<string, string>());

/**
 * A stored preference wins over the facility's usual one. Where a facility has several modes the
 * usual is both, and `effective` keeps them all; a preference for one mode keeps that one, and a
 * mode the facility lacks leaves `effective` empty. An unknown facility counts as outpatient.
 */
function careCapabilities({ userId, facilityId }: User, world: World) {
  const facilityCareModes = Object.values(FACILITIES).find(({ id }) => id === facilityId)?.careModes ?? ['outpatient'];
  const usual = facilityCareModes.length > 1 ? 'both' : facilityCareModes[0];
  const preference = careModes(world).get(userId) ?? usual;
  return {
    facilityCareModes,
    preference,
    effective: facilityCareModes.filter((mode) => [mode, 'both'].includes(preference ?? '')),
  };
}

const online = kept(() => new Set<string>());

const MODULES = [
  ['patients.view', 'View patient records', 'Open the record of a patient of this facility.', 'Patients'],
  ['patients.register', 'Register patients', 'Create accounts and confirm identities.', 'Patients'],
  ['clinical.prescribe', 'Prescribe', 'Write and renew prescriptions.', 'Clinical'],
  ['clinical.vitals', 'Chart vital signs', 'Record measurements on wards and at the desk.', 'Clinical'],
  ['billing.refund', 'Refund payments', 'Return a payment to the patient.', 'Billing'],
].map(([key, label, description, category]) => ({ key, label, description, category }));

const permissions = kept(() => new Map<string, string[]>());
/**
 * The default applies while nothing has been saved. A saved empty list stays empty, because ??
 * replaces just null and undefined.
 */
const permissionsOf = (userId: string, world: World) =>
  permissions(world).get(userId) ?? ['patients.view', 'clinical.vitals'];

/**
 * Matches the role admin itself and names that end in _admin; admin at the start of a longer name
 * isn't enough.
 */
const ADMINISTRATORS = /_admin$|^admin$/;

/** The member that an administrator asks about. */
function memberOf(asked: Asked, world: World): Account {
  // Comes before the lookup, so an asker without the role gets the same 403 whether or not the id
  // exists.
  if (!ADMINISTRATORS.test(signedIn(asked).user.role)) {
    throw new Refusal(403, 'Only an administrator of this facility can manage its staff.', 'FORBIDDEN');
  }
  const member = world.accounts.find(({ user }) => user.userId === asked.param('userId'));
  if (!member) throw new Refusal(404, 'This person has left the facility.', 'NOT_FOUND');
  return member;
}

const PORTRAIT = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 72 72"><rect width="72" height="72" fill="#0f766e"/><circle cx="36" cy="28" r="13" fill="#fcd9b6"/><path d="M10 72a26 24 0 0 1 52 0Z" fill="#f8fafc"/></svg>',
)}`;

/** Keeps a change of the asker's account. */
const marked = (change: Partial<User>) => (asked: Asked) => {
  // `change` is one object made when the routes are built and shared by their requests; copying
  // its fields onto the user leaves it as it was.
  Object.assign(signedIn(asked).user, change);
  return {};
};

/** Staff's own account and identity, and what administrators decide about them. */
export const staffArea: Area = {
  'GET /me/care-capabilities': (asked, world) => careCapabilities(signedIn(asked).user, world),
  'PUT /me/care-mode': (asked, world) => {
    const { user } = signedIn(asked);
    careModes(world).set(user.userId, String(asked.body.preference));
    return careCapabilities(user, world);
  },
  'GET /users/me/credential-status': (asked, world) => {
    const { user } = signedIn(asked);
    if (!CLINICAL[user.role]) return { required: false, ok: true, status: 'not_required' };
    const held = licencesOf(user, world);
    // One licence that is both verified and still running is enough, wherever it stands in the
    // list, so a doctor who adds a second, pending one stays ok. The comparison is strict: a
    // licence dated today at midnight UTC no longer counts.
    const valid = held.some((one) => one.verificationStatus === 'verified' && one.expiresAt > inDays(0));
    // toReversed makes a copy, so the stored order is kept. Its first entry is the licence added
    // last, the one that explains why the status isn't ok.
    const [latest] = held.toReversed();
    if (valid) return { required: true, ok: true, status: 'ok' };
    if (!latest)
      return { required: true, ok: false, status: 'no_credential', message: 'No licence is on your record.' };
    return latest.verificationStatus === 'expired'
      ? { required: true, ok: false, status: 'expired', message: 'Your practising licence has expired.' }
      : { required: true, ok: false, status: 'pending_verification', message: 'Your licence is being verified.' };
  },
  'POST /practitioners/me/credentials/document': () => ({ documentUrl: 'https://files.quenmara.example/licence' }),
  'POST /practitioners/me/credentials': (asked, world) => {
    const { type, authority, registrationNumber, expiresAt, documentUrl } = asked.body;
    const held = licencesOf(signedIn(asked).user, world);
    // Joins the stored list as pending, so it doesn't make the credential status ok, which takes a
    // verified licence.
    held.push({
      credentialId: `licence-${Date.now()}`,
      type: String(type),
      authority: String(authority),
      registrationNumber: String(registrationNumber),
      expiresAt: String(expiresAt),
      verificationStatus: 'pending',
      documentUrl: documentUrl ? String(documentUrl) : undefined,
    });
    return {};
  },
  'PATCH /practitioners/me/credentials/:id/renew': (asked, world) => {
    const licence = licencesOf(signedIn(asked).user, world).find((one) => one.credentialId === asked.param('id'));
    if (!licence) throw new Refusal(404, 'This licence is no longer on your record.', 'NOT_FOUND');
    // The new date comes with a return to pending: someone whose single verified licence is
    // renewed reads pending_verification afterwards.
    Object.assign(licence, { expiresAt: asked.body.expiresAt, verificationStatus: 'pending' });
    return {};
  },
  'GET /doctors/me/profile': (asked, world) => ({
    availability: { isAcceptingConsultations: online(world).has(signedIn(asked).user.userId) },
  }),
  'PUT /doctors/me/availability': (asked, world) => {
    const { userId } = signedIn(asked).user;
    if (asked.body.isAcceptingConsultations) online(world).add(userId);
    else online(world).delete(userId);
    return {};
  },
  'POST /account/avatar': (asked) => {
    const { user } = signedIn(asked);
    Object.assign(user, { photoURL: PORTRAIT });
    return { photoURL: PORTRAIT };
  },
  'POST /account/environment': marked({ is_sandbox: false }),
  'POST /pos/environment/go-live': marked({ is_sandbox: false }),
  'POST /account/sandbox-access-request': marked({ sandboxAccessRequested: true }),

  'GET /admin/facilities/:facilityId/staff': (asked, world) => {
    if (!ADMINISTRATORS.test(signedIn(asked).user.role)) {
      throw new Refusal(403, 'Only an administrator of this facility can manage its staff.', 'FORBIDDEN');
    }
    // In the rows below, active stands before the spread, so a status on the user would replace
    // it; permissions stand after it, so they come from the kept map or its default.
    return world.accounts
      .filter(({ user }) => user.facilityId === asked.param('facilityId'))
      .map(({ user }) => ({ status: 'active', ...user, permissions: permissionsOf(user.userId, world) }));
  },
  'GET /admin/facilities/:facilityId/permission-modules': ({ param }) => ({
    modules: MODULES,
    facilityType: Object.values(FACILITIES).find(({ id }) => id === param('facilityId'))?.type,
  }),
  'GET /admin/facilities/:facilityId/staff/:userId/permissions': (asked, world) => ({
    permissions: permissionsOf(memberOf(asked, world).user.userId, world),
  }),
  'PUT /admin/facilities/:facilityId/staff/:userId/permissions': (asked, world) => {
    // `memberOf` throws before anything is set, so a refusal leaves the permissions as they were.
    // The posted list replaces the old one whole.
    permissions(world).set(memberOf(asked, world).user.userId, asked.body.permissions as string[]);
    return {};
  },
  'PUT /radiology/:facilityId/staff/:userId/permissions': (asked, world) => {
    const { userId } = memberOf(asked, world).user;
    const { grant = [], revoke = [] } = asked.body as Record<string, string[]>;
    // Granted keys are taken out first and added back once, which prevents duplicates; a key in
    // both lists ends up granted. From the default pair, granting clinical.prescribe and revoking
    // clinical.vitals leaves patients.view and clinical.prescribe.
    const left = permissionsOf(userId, world).filter((key) => ![...grant, ...revoke].includes(key));
    permissions(world).set(userId, [...left, ...grant]);
    return {};
  },
  'PATCH /admin/users/:userId/sandbox': (asked, world) => {
    const { user } = memberOf(asked, world);
    const canAccessSandbox = asked.body.canAccessSandbox === true;
    // Either decision settles the request, so its flag is cleared also when access is turned down.
    // Access takes a literal true; the text "true" counts as no.
    const state = { canAccessSandbox, sandboxFeatureDisabled: !canAccessSandbox, sandboxAccessRequested: false };
    Object.assign(user, state);
    return state;
  },
};
