/** Rapid tests that a doctor orders during a consultation and a facility's bench carries out. */
import { foundIn } from '../api';
import { accountNamed, FACILITIES } from '../people';
import { kept, type World } from '../world';
import { patientOf } from './patients';
import { hoursAgo, minutesAgo, now } from './when';

export interface RapidTestOrder {
  orderId: string;
  status: string;
  consultationId?: string;
  doctorId: string;
  performerFacilityId: string;
  patientId: string;
  patientName: string;
  tests: { key: string; name: string; canPerformOnSite: boolean }[];
  /**
   * True only if each single test can be run on site. It is worked out when the order is made, so
   * it has to be renewed if `tests` changes.
   */
  canPerformAllOnSite: boolean;
  note?: string;
  urgent?: boolean;
  /**
   * Missing while an order is merely requested. In the seeds `paidAmount` is 0 while payment is
   * awaited and equals `amount` once it is paid.
   */
  billing?: { amount: number; paidAmount: number; paymentMethod?: string; creditDeferred?: boolean; debtorId?: string };
  /**
   * `testKey` refers to the `key` of one of the order's tests, not to its name.
   */
  results?: { testKey: string; result: string; notes?: string }[];
  transferHistory: { from: string; to: string; reason: string }[];
  createdAt: string;
}

/**
 * The caller names the tests but does not say whether they can be run on site; `rapidTestOrder`
 * decides that.
 */
export type NewRapidTestOrder = { patientId: string; tests: { key: string; name: string }[] } & Partial<
  Omit<RapidTestOrder, 'tests'>
>;

/** What every station of the stand-in is licensed to run. */
export const ON_SITE_TESTS = ['malaria_rdt', 'blood_glucose', 'urinalysis', 'pregnancy_test', 'pcv', 'covid_rdt'];

/**
 * Builds an order without storing it. The id is passed in because seeds have fixed ones, while
 * `addRapidTestOrder` asks the world for a new one.
 */
function rapidTestOrder(world: World, orderId: string, { tests, ...known }: NewRapidTestOrder): RapidTestOrder {
  // Judged by key: for "poct-1" malaria passes and "widal" does not, so the order as a whole
  // cannot be done on site. An order without tests would count as doable, since `every` is true
  // for an empty list.
  const judged = tests.map((test) => ({ ...test, canPerformOnSite: ON_SITE_TESTS.includes(test.key) }));
  // `known` comes last, so a seed can name another facility, as "poct-5" does. It no longer
  // contains `tests`, so the judged list stays in place.
  return {
    orderId,
    status: 'requested',
    doctorId: accountNamed('doctor').user.userId,
    performerFacilityId: FACILITIES.hospital.id,
    patientName: patientOf(world, known.patientId).name,
    tests: judged,
    canPerformAllOnSite: judged.every(({ canPerformOnSite }) => canPerformOnSite),
    transferHistory: [],
    createdAt: now(),
    ...known,
  };
}

const MALARIA = { key: 'malaria_rdt', name: 'Malaria RDT (Pf/Pv Antigen)' };
const GLUCOSE = { key: 'blood_glucose', name: 'Blood Glucose (RBS / FBS)' };
const URINE = { key: 'urinalysis', name: 'Urinalysis (10-Parameter Strip)' };
const WIDAL = { key: 'widal', name: 'Widal Slide Agglutination (Typhoid)' };

/** "poct-1" to "poct-4" at the hospital, "poct-5" at the pharmacy. */
export const rapidTests = kept((world) => {
  // The place in the list gives the id, so a new seed belongs at the end. The list is not sorted
  // by time: "poct-5" is younger than "poct-4".
  const seeds: NewRapidTestOrder[] = [
    {
      patientId: 'pat-6',
      tests: [MALARIA, WIDAL],
      note: 'Provisional Dx: Malaria | STAT / URGENT PRIORITY',
      createdAt: minutesAgo(6),
    },
    {
      patientId: 'pat-15',
      tests: [GLUCOSE],
      status: 'awaiting_payment',
      billing: { amount: 1500, paidAmount: 0 },
      createdAt: minutesAgo(18),
    },
    {
      patientId: 'pat-9',
      tests: [URINE, MALARIA],
      status: 'paid',
      billing: { amount: 3000, paidAmount: 3000, paymentMethod: 'pos' },
      createdAt: minutesAgo(35),
    },
    {
      patientId: 'pat-14',
      tests: [MALARIA],
      status: 'completed',
      billing: { amount: 1500, paidAmount: 1500, paymentMethod: 'cash' },
      results: [{ testKey: MALARIA.key, result: 'Positive (Pf)' }],
      createdAt: hoursAgo(3),
    },
    { patientId: 'pat-13', tests: [MALARIA], performerFacilityId: FACILITIES.pharmacy.id, createdAt: minutesAgo(9) },
  ];
  return seeds.map((seed, place) => rapidTestOrder(world, `poct-${place + 1}`, seed));
});

export function addRapidTestOrder(world: World, asked: NewRapidTestOrder): RapidTestOrder {
  const order = rapidTestOrder(world, world.newId('poct'), asked);
  // Put in front of the seeds, so the latest request is met first.
  rapidTests(world).unshift(order);
  return order;
}

/**
 * Takes any value and compares strictly, so an id that is not a string matches no order.
 */
export const rapidTestOrderOf = (world: World, id: unknown): RapidTestOrder =>
  foundIn(rapidTests(world), ({ orderId }) => orderId === id, 'Diagnostic order');
