import { found, Refusal, type Area, type Asked } from '../../api';
import { wristbandOf, type Dose } from '../../records/admissions';
import { patientOf } from '../../records/patients';
import { dayIn, minutesAgo } from '../../records/when';
import { kept, type World } from '../../world';
import { chartOf, STAY } from './asked';

/** Every nurse's, for where the device has no biometric check. */
export const NURSE_PIN = '2468';

const DOSE = `${STAY}/medications/:administrationId`;
const CHECKS =
  'active_admission wristband_patient two_identifiers medication dose route time allergy expiry lot recall';

/** The dose that each bedside check and each authorization is for. Either is good once. */
const tokens = kept(() => new Map<unknown, Dose>());

function issue(world: World, kind: string, dose: Dose): string {
  const token = world.newId(kind);
  tokens(world).set(token, dose);
  return token;
}

function redeem(world: World, kind: string, token: unknown, dose: Dose): void {
  if (!String(token).startsWith(kind) || tokens(world).get(token) !== dose)
    throw new Refusal(409, 'This bedside check is no longer valid.');
  tokens(world).delete(token);
}

function doseOf(asked: Asked, world: World): Dose {
  const dose = chartOf(asked, world).doses.find((one) => one.administrationId === asked.param('administrationId'));
  if (dose?.status === 'administered') throw new Refusal(409, 'This dose has already been given.');
  return found(dose, 'Medication');
}

const isSame = (typed: unknown, ordered: string) =>
  String(typed).toLowerCase().replaceAll(' ', '') === ordered.toLowerCase().replaceAll(' ', '');

export const dosesArea: Area = {
  [`GET ${STAY}/medications`]: (asked, world) => chartOf(asked, world).doses,
  [`POST ${STAY}/medications`]: (asked, world) => {
    const dose = { ...(asked.body as unknown as Dose), administrationId: world.newId('dose'), status: 'scheduled' };
    chartOf(asked, world).doses.push(dose);
    return dose;
  },

  [`POST ${DOSE}/ppid/start`]: (asked, world) => {
    const { stay } = chartOf(asked, world);
    const order = doseOf(asked, world);
    if (asked.body.wristbandToken !== wristbandOf(stay.admissionId))
      throw new Refusal(409, 'This wristband belongs to another patient.');
    const { name, dateOfBirth } = patientOf(world, stay.patientId);
    return { sessionToken: issue(world, 'check', order), patient: { displayName: name, dateOfBirth }, order };
  },
  [`POST ${DOSE}/ppid/verify`]: (asked, world) => {
    const dose = doseOf(asked, world);
    const { sessionToken, drugBarcode, observedDose, observedRoute } = asked.body;
    redeem(world, 'check', sessionToken, dose);
    const gtin = dose.gtin.padStart(14, '0');
    if (!String(drugBarcode).includes(gtin)) throw new Refusal(409, 'This package is not the ordered medication.');
    if (!isSame(observedDose, dose.dosage)) throw new Refusal(409, 'The prepared dose is not the ordered dose.');
    if (!isSame(observedRoute, dose.route)) throw new Refusal(409, 'The prepared route is not the ordered route.');
    return {
      authorizationToken: issue(world, 'authorization', dose),
      expiresAt: minutesAgo(-5),
      checks: Object.fromEntries(CHECKS.split(' ').map((check) => [check, true])),
      package: { lot: 'LOT42', gtin, expiry: dayIn(400) },
    };
  },
  [`PATCH ${DOSE}`]: (asked, world) => {
    const dose = doseOf(asked, world);
    const { status, withheldReason, ppidAuthorization, nursePin = NURSE_PIN } = asked.body;
    if (status === 'withheld') return Object.assign(dose, { status, withheldReason });
    redeem(world, 'authorization', ppidAuthorization, dose);
    if (nursePin !== NURSE_PIN) throw new Refusal(400, 'That PIN is not correct.');
    return Object.assign(dose, { status: 'administered' });
  },
};
