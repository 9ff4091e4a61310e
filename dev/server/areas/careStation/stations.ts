import { found, Refusal, signedIn, type Area } from '../../api';
import { nameOf, type Account } from '../../people';
import { siteAsking, stationAsking, stations, stationTokenOf, stepInPins, type Station } from '../../records/stations';
import { kept } from '../../world';

const settings = kept(() => new Map<string, Record<string, unknown>>());

const asListed = ({ enrollmentCode: _, ...station }: Station) => station;
const asStaff = (account: Account) => ({ userId: account.user.userId, name: nameOf(account), role: account.user.role });

export const stationHandlers: Area = {
  'GET /care-stations': (asked, world) =>
    stations(world)
      .filter(({ facilityId }) => facilityId === siteAsking(asked, world))
      .map(asListed),
  'POST /care-stations': (asked, world) => {
    const stationId = world.newId('station');
    const enrollmentCode = `ENRL${stationId.slice(-4)}`;
    const facilityId = siteAsking(asked, world);
    const station: Station = {
      stationId,
      name: String(asked.body.name),
      facilityId,
      status: 'pending',
      enrollmentCode,
    };
    stations(world).push(station);
    return { station: asListed(station), enrollmentCode };
  },
  'POST /care-stations/:id/revoke': (asked, world) => {
    signedIn(asked);
    const station = stations(world).find(({ stationId }) => stationId === asked.param('id'));
    return asListed(Object.assign(found(station, 'Station'), { status: 'revoked' }));
  },
  'POST /care-stations/enroll': ({ body }, world) => {
    const station = stations(world).find((one) => one.status === 'pending' && one.enrollmentCode === body.code);
    if (!station) throw new Refusal(400, 'Invalid code', 'INVALID_CODE');
    station.status = 'active';
    return { stationToken: stationTokenOf(station), station: asListed(station) };
  },

  'GET /care-stations/me': (asked, world) => asListed(stationAsking(asked, world)),
  'GET /care-stations/staff': (asked, world) => {
    const { facilityId } = stationAsking(asked, world);
    return world.accounts
      .filter(({ user }) => user.facilityId === facilityId && stepInPins(world).has(user.userId))
      .map(asStaff);
  },
  'POST /care-stations/step-in': (asked, world) => {
    stationAsking(asked, world);
    const account = world.accounts.find(({ user }) => user.userId === asked.body.staffUserId);
    if (!account || stepInPins(world).get(account.user.userId) !== asked.body.pin) {
      throw new Refusal(400, 'Wrong PIN.', 'INVALID_PIN');
    }
    return { accessToken: world.openSession(account).accessToken, expiresIn: 600, staff: asStaff(account) };
  },
  'POST /care-stations/ble-token': (asked, world) => ({ token: `${siteAsking(asked, world)}.${world.newId('ble')}` }),

  'GET /admin/facilities/:id/care-station-config': ({ param }, world) => {
    const { kioskExitPin, ...config } = settings(world).get(param('id')) ?? {};
    return { careStationConfig: { ...config, hasStationPin: !!kioskExitPin } };
  },
  'PUT /admin/facilities/:id/care-station-config': ({ param, body }, world) => {
    settings(world).set(param('id'), { ...settings(world).get(param('id')), ...body });
    return {};
  },
  'POST /admin/facilities/:id/care-station-config/verify-pin': ({ param, body }, world) => {
    if (!body.pin || settings(world).get(param('id'))?.kioskExitPin !== body.pin) {
      throw new Refusal(400, 'That is not the Station PIN.', 'INVALID_PIN');
    }
    return {};
  },
};
