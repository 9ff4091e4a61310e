/*
 * Runs the maternity register: pregnancies with their antenatal contacts and addendums, labours
 * with their alerts, and overdue postnatal contacts. Pregnancies and labours sit in two kept lists
 * that the POST routes change in place, so later reads show the change. Pregnancies are listed
 * through `asPregnancy`, which swaps the stored `dueIn` for a dated next contact and adds the
 * patient's name. The register filters by the pregnancy's own facility, whereas labours and
 * postnatal contacts go through `atHospital`. Escalating a labour also adds a visit at the central
 * facility.
 */
import { fieldsOf, listOf } from '../../../../src/core/base/readers';
import { foundIn, type Area, type Asked, signedIn } from '../../api';
import { FACILITIES, nameOf } from '../../people';
import { patientOf } from '../../records/patients';
import { addVisit } from '../../records/visits';
import { dayIn, daysAgo, hoursAgo, minutesAgo, now } from '../../records/when';
import { kept, type World } from '../../world';
import { atHospital } from './hospital';

/**
 * The named fields are those the handlers rely on; the index signature lets whatever else a
 * booking posts travel along untouched.
 */
interface Pregnancy {
  episodeId: string;
  facilityId: string;
  patientId: string;
  status: string;
  /** Days from today until the next contact is due. */
  dueIn: number;
  ancContacts: object[];
  addendums: object[];
  [more: string]: unknown;
}

/**
 * `number` serves both as the id and as the extra days of gestation. Booking 1 at 30 weeks is 30
 * weeks and 1 day along, so its due date is 10 * 7 - 1 = 69 days ahead; booking 4 at 40 weeks is 4
 * days past its date. `more` is spread last, so its values replace the defaults.
 */
const booked = (number: number, patientId: string, weeks: number, more: Partial<Pregnancy>): Pregnancy => ({
  episodeId: `preg-${number}`,
  facilityId: FACILITIES.hospital.id,
  patientId,
  status: 'active',
  gestationalAge: { weeks, days: number },
  eddDate: dayIn((40 - weeks) * 7 - number),
  gravida: 2,
  parity: 1,
  riskLevel: 'low',
  dueIn: 12,
  ancContacts: [
    { contactNumber: 1, recordedAt: daysAgo(56), findings: { systolicBP: 116, diastolicBP: 74, weightKg: 66 } },
  ],
  addendums: [],
  ...more,
});

const pregnancies = kept(() => [
  booked(1, 'pat-5', 30, {
    riskLevel: 'high',
    riskFactors: ['sickle_cell_disease', 'previous_pre_eclampsia', 'age_over_35', 'anaemia'],
    aspirinProphylaxisIndicated: true,
  }),
  booked(2, 'pat-3', 26, { gravida: 1, parity: 0, dueIn: -5 }),
  booked(3, 'pat-2', 20, {}),
  booked(4, 'pat-13', 40, { status: 'in_labour' }),
]);

/**
 * Stored days become a date here: a `dueIn` of -5 gives a date five days back and overdue true,
 * while 0 is due today and not overdue. A pregnancy that isn't active, such as one in labour, has
 * no next contact.
 */
const asPregnancy = (world: World, { dueIn, ...pregnancy }: Pregnancy) => ({
  ...pregnancy,
  patientName: patientOf(world, pregnancy.patientId).name,
  contactsRecorded: pregnancy.ancContacts.length,
  nextContact:
    pregnancy.status === 'active'
      ? { contactNumber: pregnancy.ancContacts.length + 1, expectedBy: dayIn(dueIn), overdue: dueIn < 0 }
      : undefined,
});

const pregnancyOf = ({ param }: Asked, world: World) =>
  foundIn(pregnancies(world), ({ episodeId }) => episodeId === param('id'), 'Pregnancy');

/**
 * Without a status, or with an empty one, pregnancies of every status are listed.
 */
const registerOf = ({ param }: Asked, world: World, status?: string) =>
  pregnancies(world)
    .filter((one) => one.facilityId === param('facility') && (!status || one.status === status))
    .map((one) => asPregnancy(world, one));

/**
 * The patient's name is written out here instead of being looked up as it is for pregnancies, so
 * it has to agree with the record behind patientId.
 */
const labours = kept(() => [
  {
    labourId: 'labour-1',
    patientId: 'pat-13',
    patientName: 'Mercy Tarka',
    status: 'second_stage',
    parity: 1,
    onsetAt: hoursAgo(9),
    stageTransitions: [{ at: minutesAgo(25) }],
    flowsheetKind: 'lcg',
    flowsheetId: 'chart-1',
    invokedPlatformDoctor: false,
    openAlerts: 0,
  },
  {
    labourId: 'labour-2',
    patientId: 'pat-9',
    patientName: 'Yetunde Afolabi',
    status: 'latent_first_stage',
    parity: 0,
    multipleGestation: true,
    onsetAt: hoursAgo(3),
    invokedPlatformDoctor: false,
    openAlerts: 0,
  },
]);

const labourOf = ({ param }: Asked, world: World) =>
  foundIn(labours(world), ({ labourId }) => labourId === param('id'), 'Labour episode');

/**
 * Both bounds still count as usual. The upper ones stop just short of the value that alarms: a
 * fetalHeartRate of 159 passes and 160 doesn't.
 */
const USUAL: Record<string, [least: number, most: number]> = {
  fetalHeartRate: [110, 159],
  heartRate: [60, 119],
  systolicBP: [80, 139],
  diastolicBP: [40, 89],
  temperature: [35, 37.4],
};

function isAlarming(entry: unknown): boolean {
  const { definitionCode, value } = fieldsOf(entry);
  // A code without limits gets the range from 0 to Infinity, so a positive value of it raises no
  // alert.
  const [least, most] = USUAL[String(definitionCode)] ?? [0, Infinity];
  return Number(value) < least || Number(value) > most;
}

export const maternityHandlers: Area = {
  'GET /maternity/:facility/board': (asked, world) => ({
    pregnancies: registerOf(asked, world, 'active'),
    labours: atHospital(asked, labours(world)),
  }),
  'GET /maternity/:facility/pregnancies': (asked, world) => registerOf(asked, world, asked.query.status),
  'GET /maternity/:facility/pregnancies/:id': (asked, world) => asPregnancy(world, pregnancyOf(asked, world)),
  'POST /maternity/:facility/pregnancies': ({ param, body }, world) => {
    // Whole days since lmpDate: 200 days give 28 weeks and 4 days below. A future date gives a
    // negative number and an unreadable one NaN; both fail `days >= 0`, which leaves the age
    // undefined.
    const days = Math.floor((Date.now() - Date.parse(String(body.lmpDate))) / 86_400_000);
    // The posted fields come first, so the id, facility, status and empty lists set here win over
    // posted ones of the same name.
    const pregnancy: Pregnancy = {
      ...body,
      episodeId: world.newId('preg'),
      facilityId: param('facility'),
      patientId: patientOf(world, body.patientId).patientId,
      status: 'active',
      gestationalAge: days >= 0 ? { weeks: Math.floor(days / 7), days: days % 7 } : undefined,
      dueIn: 0,
      ancContacts: [],
      addendums: [],
    };
    pregnancies(world).push(pregnancy);
    return { pregnancy: asPregnancy(world, pregnancy) };
  },
  'POST /maternity/:facility/pregnancies/:id/anc-contacts': (asked, world) => {
    const pregnancy = pregnancyOf(asked, world);
    pregnancy.ancContacts.push({ ...asked.body, recordedAt: now() });
    // Moves the next contact to four weeks from now. Its number goes up by itself, as it follows
    // the length of ancContacts.
    pregnancy.dueIn = 28;
    return {};
  },
  'POST /maternity/pregnancies/:id/addendum': (asked, world) => {
    const author = signedIn(asked);
    // Name and role come from the signed-in account and the time from the clock; the body supplies
    // just the content.
    const addendum = {
      addendumId: world.newId('add'),
      authorName: nameOf(author),
      authorRole: author.user.role,
      timestamp: now(),
      content: asked.body.content,
    };
    pregnancyOf(asked, world).addendums.push(addendum);
    return { addendum };
  },

  'GET /maternity/:facility/labour': (asked, world) => atHospital(asked, labours(world)),
  'POST /maternity/:facility/labour/:id/observations': (asked, world) => {
    const alertHits = listOf(asked.body.entries).filter(isAlarming);
    // Adds to the running count: two alarming entries on top of one open alert make three. The
    // reply carries just the hits of this posting.
    labourOf(asked, world).openAlerts += alertHits.length;
    return { alertHits, progressAlerts: [] };
  },
  'POST /maternity/:facility/labour/:id/escalate-doctor': (asked, world) => {
    const labour = labourOf(asked, world);
    labour.invokedPlatformDoctor = true;
    // The visit is booked at the central facility, not at the hospital where the labour is, and
    // its id is returned so that the caller can go on to the consultation.
    const { consultationId } = addVisit(world, {
      patientId: labour.patientId,
      facilityId: FACILITIES.central.id,
      triageCategory: String(asked.body.urgency),
      reason: String(asked.body.reason),
    });
    return { consultationId };
  },

  'GET /postnatal/:facility/overdue': (asked) =>
    atHospital(asked, ['mother', 'baby']).map((stream) => ({
      contactId: `contact-${stream}`,
      episodeId: 'postnatal-1',
      motherName: 'Zara Ibekwe',
      timingLabel: 'Day 7 to 14',
      stream,
      scheduledAt: daysAgo(3),
    })),
};
