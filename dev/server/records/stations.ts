/** The facilities' care stations, and the PINs with which staff step in on them. */
import { Refusal, signedIn, type Asked } from '../api';
import { accountNamed, FACILITIES } from '../people';
import { kept, type World } from '../world';

export interface Station {
  stationId: string;
  name: string;
  facilityId: string;
  status: 'pending' | 'active' | 'revoked';
  enrollmentCode?: string;
}

/** Of the hospital's midwife, receptionist and administrator. Everybody else sets one in their security settings. */
export const STEP_IN_PIN = '246810';

export const stepInPins = kept(
  () =>
    new Map(
      ['midwife', 'hospital-receptionist', 'hospital-admin'].map((name) => [
        accountNamed(name).user.userId,
        STEP_IN_PIN,
      ]),
    ),
);

export const stations = kept((): Station[] => [
  { stationId: 'station-1', name: 'Triage bay 1', facilityId: FACILITIES.hospital.id, status: 'active' },
  {
    stationId: 'station-2',
    name: 'Pharmacy window',
    facilityId: FACILITIES.hospital.id,
    status: 'pending',
    enrollmentCode: 'WINDOW42',
  },
]);

export const stationTokenOf = ({ stationId }: Pick<Station, 'stationId'>): string => `token-of-${stationId}`;

/** The station that asks; any other token is refused. */
export function stationAsking({ headers }: Asked, world: World): Station {
  const station = stations(world).find((one) => headers.authorization === `Bearer ${stationTokenOf(one)}`);
  if (!station) throw new Refusal(401, 'This device is not a Care Station.', 'STATION_INVALID');
  if (station.status !== 'active') throw new Refusal(401, 'This Care Station was revoked.', 'STATION_REVOKED');
  return station;
}

/** For what a station may do by itself as well as staff: the facility of whichever asks. */
export function siteAsking(asked: Asked, world: World): string {
  if (asked.headers['x-care-station'] && !asked.account) return stationAsking(asked, world).facilityId;
  return signedIn(asked).user.facilityId ?? FACILITIES.hospital.id;
}
