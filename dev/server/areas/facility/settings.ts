/** A facility's own record, its settings and its hours. */
import { roleOf } from '../../../../src/core/rules/roles';
import { Refusal, type Area } from '../../api';
import { PASSWORD } from '../../people';
import { coverOf, profileOf } from '../../records/facilityProfiles';
import { kept, type World } from '../../world';

/**
 * Module names are parted by single spaces, because facilityOf splits on exactly that. A type with
 * no entry gets an empty list.
 */
const MODULES: Record<string, string> = {
  hospital:
    'consultations prescriptions pharmacy laboratory radiology telehealth ai_triage care_station assisted_intake inpatient maternity theatre blood_bank dialysis emergency',
  clinic: 'consultations prescriptions telehealth ai_triage care_station assisted_intake maternity',
  pharmacy: 'prescriptions pharmacy pos pharmacy_delivery',
  ppmv: 'pharmacy pos',
  laboratory: 'laboratory care_station',
  radiology_center: 'radiology',
  care_home: 'inpatient',
};

/** What has been saved over a facility's first records, by the kind of record and the facility. */
const saved = kept(() => new Map<string, object>());

/**
 * Adds to what was saved earlier under the key: saving a phone and then a name keeps both. The
 * merge is shallow, so a nested object such as an address is replaced whole. A first save works
 * too, since spreading undefined adds nothing.
 */
function change(world: World, key: string, body: object) {
  saved(world).set(key, { ...saved(world).get(key), ...body });
}

/**
 * Lays the saved changes over the first record, so they must be spread last. The staff are counted
 * on each call and include people who are invited but still pending. The modules follow the type
 * in the profile.
 */
function facilityOf(world: World, id: string) {
  const { facilityId, name, type } = profileOf(world, id);
  return {
    facilityId,
    name,
    type,
    status: 'active',
    enabledModules: MODULES[type]?.split(' ') ?? [],
    staffCount: world.accounts.filter(({ user }) => user.facilityId === id).length,
    address: { street: '14 Marina Road', city: 'Lagos Island', state: 'Lagos' },
    phone: '+2348035550190',
    email: `${id}@facilities.example`,
    ...saved(world).get(`record ${id}`),
  };
}

/**
 * Works like facilityOf with its own key. Sunday has no hours, and a hospital counts as open
 * around the clock. A saved weekly replaces the entire week, not single days.
 */
function hoursOf(world: World, id: string) {
  const day = [{ start: '08:00', end: '18:00' }];
  return {
    timeZone: 'Africa/Lagos',
    is24x7: profileOf(world, id).type === 'hospital',
    weekly: {
      monday: day,
      tuesday: day,
      wednesday: day,
      thursday: day,
      friday: day,
      saturday: [{ start: '09:00', end: '14:00' }],
    },
    closures: [],
    source: 'default',
    openNow: true,
    ...saved(world).get(`hours ${id}`),
  };
}

/**
 * Changes are kept in two ways. The admin, billing and hours routes save them apart under a
 * prefixed key, while the profile and the cover are written to directly. A new name in the profile
 * thus shows in the admin record unless one was saved there, but not the other way round. Billing
 * settings are an empty object until first saved.
 */
export const settingsArea: Area = {
  'GET /admin/facilities/:id': ({ param }, world) => facilityOf(world, param('id')),
  'PATCH /admin/facilities/:id': ({ param, body }, world) => {
    change(world, `record ${param('id')}`, body);
    return facilityOf(world, param('id'));
  },
  'GET /facilities/:id/profile': ({ param }, world) => profileOf(world, param('id')),
  'PUT /facilities/:id/profile': ({ param, body }, world) => Object.assign(profileOf(world, param('id')), body),
  'GET /facility-billing/:id/config': ({ param }, world) => saved(world).get(`billing ${param('id')}`) ?? {},
  'PUT /facility-billing/:id/config': ({ param, body }, world) => change(world, `billing ${param('id')}`, body),

  'GET /facility-hours/:id': ({ param }, world) => hoursOf(world, param('id')),
  'PUT /facility-hours/:id': ({ param, body }, world) => {
    // The source comes after the body so that saved hours are always marked canonical, whatever
    // the caller sent.
    change(world, `hours ${param('id')}`, { ...body, source: 'canonical' });
    return hoursOf(world, param('id'));
  },
  'GET /facility-hours/:id/quenmara-central': ({ param }, world) => coverOf(world, param('id')),
  'PUT /facility-hours/:id/quenmara-central': ({ param, body }, world) =>
    Object.assign(coverOf(world, param('id')), body, { source: 'explicit' }),

  'POST /admin/facilities/:id/staff/invite': ({ param, body }, world) => {
    const { facilityId, name, type } = profileOf(world, param('id'));
    const email = String(body.email);
    // Looks through the accounts of all facilities, not just this one, and compares the text
    // exactly.
    if (world.accounts.some(({ user }) => user.email === email))
      throw new Refusal(409, 'Somebody with this email has an account already.');
    // A role that roleOf does not recognise becomes receptionist. The facility's name and type are
    // copied in, so a later change to the profile does not reach this user.
    const user = {
      userId: world.newId('user'),
      email,
      role: roleOf(body.role) ?? 'receptionist',
      status: 'pending',
      facilityId,
      facilityName: name,
      facilityType: type,
      profile: { firstName: String(body.firstName), lastName: String(body.lastName) },
    };
    // From here on the person counts in staffCount, and a second invitation to the same email is
    // refused.
    world.accounts.push({ user, password: PASSWORD, appointments: [] });
    // Returns the user and not the account, which keeps the password out of the answer.
    return user;
  },
};
