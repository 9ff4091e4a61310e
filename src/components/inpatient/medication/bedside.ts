/** Positive patient identification: what the server answers during a bedside check, and what the device judges itself. */
import { getErrorMessage, hasStatus } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { toDate } from '@/core/rules/time';
import { firstStr, labelOf } from '@/core/rules/words';
import { briefly } from '@/ui/sending/briefly';

import { readMedication } from './medication';

export type PpidStartResult = ReturnType<typeof readStart>;
export type PpidAuthorization = ReturnType<typeof readAuthorization>;

/** Each step holds what the ones before it have established, and nothing else. */
export type PpidStage =
  | { step: 'wristband' }
  | { step: 'package'; start: PpidStartResult }
  | { step: 'confirm'; start: PpidStartResult; packageCode: string }
  | { step: 'verified'; authorization: PpidAuthorization };

export const SCAN_FAILED = 'The bedside safety scan failed. Start again.';
export const BLOCKED = 'Administration was blocked. Repeat the complete bedside verification.';
export const CHECKS_FAILED = 'One or more medication safety checks failed. Nothing was administered.';

export function readStart(answer: unknown) {
  const start = fieldsOf(answer);
  const sessionToken = text(start.sessionToken);
  if (!sessionToken) throw new Error(SCAN_FAILED);
  const { displayName, dateOfBirth } = fieldsOf(start.patient);
  return {
    sessionToken,
    displayName: text(displayName) ?? '—',
    dateOfBirth: text(dateOfBirth) ?? '—',
    order: readMedication(fieldsOf(start.order)),
  };
}

const CHECKS = {
  active_admission: 'Active admission',
  wristband_patient: 'Right patient / wristband',
  two_identifiers: 'Name and date of birth confirmed',
  medication: 'Right medication',
  dose: 'Right dose',
  route: 'Right route',
  time: 'Right time',
  allergy: 'No matching documented allergy',
  expiry: 'Package not expired',
  lot: 'Governed facility lot',
  recall: 'No active recall or quarantine',
};

/** An answer without an authorization is no pass, whatever its status. */
export function readAuthorization(answer: unknown) {
  const authorization = fieldsOf(answer);
  const token = text(authorization.authorizationToken);
  if (!token) throw new Error(CHECKS_FAILED);
  const { lot, gtin, expiry } = fieldsOf(authorization.package);
  const expiresAt = text(authorization.expiresAt) ?? '—';
  return {
    token,
    expiresAt,
    goodUntil: goodUntil(expiresAt),
    checks: Object.keys(fieldsOf(authorization.checks)).map((check) => labelOf(CHECKS, check, check)),
    pack: `Lot ${firstStr(lot) ?? '—'} · GTIN ${firstStr(gtin) ?? '—'} · Expiry ${firstStr(expiry) ?? '—'}`,
  };
}

/** An expiry that can't be read is left to the server; so is one that is over on arrival, since this clock runs ahead. */
function goodUntil(expiresAt: string): number {
  const expiry = toDate(expiresAt)?.getTime() ?? Infinity;
  return expiry > Date.now() ? expiry : Infinity;
}

export const hasExpired = (authorization: PpidAuthorization): boolean => authorization.goodUntil <= Date.now();

/** The dose that is most likely meant; of an order without times, one given now. */
export function nearestTime(times: readonly string[], now = Date.now()): string {
  const distanceOf = (time: string) => Math.abs((toDate(time)?.getTime() ?? NaN) - now);
  const [nearest] = times.filter((time) => toDate(time)).sort((one, other) => distanceOf(one) - distanceOf(other));
  return nearest ?? new Date(now).toISOString();
}

/** The server refused because it knows more than the chart, which could not be read again to say what that is. */
export class Unsure extends Error {}

/**
 * A refusal may mean that the dose has been given already, by a colleague or by this very write. So the record is looked up
 * before anybody is told that nothing was recorded.
 */
export async function askOf<Answer>(lookUp: () => Promise<unknown>, send: () => Promise<Answer>): Promise<Answer> {
  try {
    return await send();
  } catch (thrown) {
    if (!hasStatus(thrown, 404, 409, 410)) throw thrown;
    let isRead = false;
    await briefly(async () => void (isRead = (await lookUp()) !== undefined));
    throw isRead ? thrown : new Unsure(getErrorMessage(thrown));
  }
}

export interface BedsideFailure {
  title: string;
  text: string;
}

export const MAYBE_RECORDED = 'The dose may have been recorded. Check the medication record before repeating it.';

export const blocked = (failure: unknown, fallback: string): BedsideFailure => ({
  title: 'Administration blocked',
  text: `${getErrorMessage(failure, fallback)} No medication was recorded as administered.`,
});

export const unknownOutcome = (failure: unknown): BedsideFailure => ({
  title: 'Outcome unknown',
  text: `${getErrorMessage(failure)} ${MAYBE_RECORDED}`,
});
