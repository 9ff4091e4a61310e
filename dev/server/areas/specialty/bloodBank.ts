/*
 * Serves the blood bank's stock and the temperature log of its fridges and freezers. Units are
 * rebuilt from a constant table at each request, so their dates move with the clock, while
 * readings are kept and grow as new ones are posted. Both lists pass through `atHospital`, which
 * leaves them empty for another facility.
 */
import type { Area } from '../../api';
import { daysAgo, hoursAgo } from '../../records/when';
import { kept } from '../../world';
import { atHospital } from './hospital';

/**
 * The last number counts the days until expiry, so -1 makes a unit that expired yesterday though
 * its status is available.
 */
const UNITS: [group: string, component: string, status: string, daysLeft: number][] = [
  ['O+', 'whole_blood', 'available', 21],
  ['O+', 'prc', 'available', 2.5],
  ['O+', 'whole_blood', 'screening', 34],
  ['O-', 'prc', 'available', 12],
  ['A+', 'platelets', 'available', 0.5],
  ['A+', 'ffp', 'available', 200],
  ['B+', 'whole_blood', 'quarantined', 30],
  ['B+', 'whole_blood', 'available', -1],
  ['AB+', 'prc', 'transfused', 18],
];

const readings = kept((): object[] => [
  { logId: 'log-1', equipmentId: 'FRIDGE-1', temperatureC: 4.1, recordedAt: hoursAgo(2) },
  { logId: 'log-2', equipmentId: 'FREEZER-1', temperatureC: -31, recordedAt: hoursAgo(2.1) },
  {
    logId: 'log-3',
    equipmentId: 'FRIDGE-2',
    temperatureC: 7.8,
    recordedAt: hoursAgo(6),
    excursion: true,
    note: 'Generator took ten minutes to start.',
  },
]);

/**
 * collectedAt takes the days left from a span of 35: 21 left gives 14 days ago. With 200 left that
 * would be -165, so the floor of 1 keeps the date in the past.
 */
export const bloodBankHandlers: Area = {
  'GET /blood-bank/:facility/units': (asked) =>
    atHospital(asked, UNITS).map(([group, component, status, daysLeft], place) => ({
      unitId: `unit-${place + 1}`,
      isbtDinDisplay: `N0412 26 00${4810 + place}`,
      abo: group.slice(0, -1),
      rhD: group.endsWith('+') ? 'positive' : 'negative',
      component,
      status,
      expiresAt: daysAgo(-daysLeft),
      collectedAt: daysAgo(component === 'platelets' ? 4 : Math.max(1, 35 - daysLeft)),
      quarantineReason: status === 'quarantined' ? 'reactive_hepatitis_b_screen' : undefined,
    })),
  'GET /blood-bank/:facility/cold-chain': (asked, world) => atHospital(asked, readings(world)),
  'POST /blood-bank/:facility/cold-chain': ({ body }, world) => {
    const celsius = Number(body.temperatureC);
    // A freezer may be at -18 or colder, other equipment from 2 to 6 with both ends included: 6
    // passes, 7.8 doesn't.
    const excursion = /freezer/i.test(String(body.equipmentId)) ? celsius > -18 : celsius < 2 || celsius > 6;
    // `excursion` stands after the body's fields, so a posted one can't replace the computed one.
    const reading = { logId: world.newId('log'), ...body, excursion };
    readings(world).unshift(reading);
    return reading;
  },
};
