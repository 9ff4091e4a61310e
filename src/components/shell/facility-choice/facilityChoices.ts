/** Facilities that central staff can choose from, and the rules for opening one. */
import { getErrorCode } from '@/core/api/errors';
import { type Loose, text } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { compareNames, matchesSearch } from '@/core/rules/words';

/** As many as the directory gives at once. */
export const MOST_CHOICES = 100;

export interface FacilityChoice {
  facilityId: string;
  name?: string;
  type?: string;
  detail?: string;
}

/** From the platform's directory, by name. */
export const toFacilityChoices = (rows: unknown): FacilityChoice[] =>
  readChoices(rows, (row) => ({
    facilityId: text(row.facilityId, row.id),
    name: text(row.name, row.facilityName),
    type: text(row.type),
  })).sort((one, other) => compareNames(nameOf(one), nameOf(other)));

/** From the list of wallets, in the server's order. */
export const walletRowsToChoices = (rows: unknown): FacilityChoice[] =>
  readChoices(rows, (row) => {
    const balance = Number(row.balance);
    return {
      facilityId: text(row.facilityId),
      name: text(row.facilityName, row.name),
      detail: Number.isFinite(balance) ? `Balance ₦${balance.toLocaleString('en-NG')}` : undefined,
    };
  });

const readChoices = (rows: unknown, read: (row: Loose) => Partial<FacilityChoice>): FacilityChoice[] =>
  recordsOf(rows).flatMap((row) => {
    const { facilityId, name, type, detail } = read(row);
    return facilityId ? [{ facilityId: facilityId.trim(), name: name?.trim(), type: type?.trim(), detail }] : [];
  });

export const nameOf = ({ name, facilityId }: FacilityChoice): string => name ?? facilityId;

export const filterChoices = (choices: FacilityChoice[], query: string): FacilityChoice[] =>
  choices.filter(({ name = '', facilityId, type = '' }) => matchesSearch(query, `${name} ${facilityId} ${type}`));

export const CONTEXT_REASON_MAX = 500;

/** What is wrong with the reason for opening a facility's records, if anything. */
export function contextReasonProblem(reason = ''): string | undefined {
  const { length } = reason.trim();
  if (!length) return "Say why you need to view this facility's records. This is recorded.";
  return length > CONTEXT_REASON_MAX ? `Keep the reason under ${CONTEXT_REASON_MAX} characters.` : undefined;
}

/** The server has forgotten the facility, as after a shift: it has to be chosen again. */
export const isFacilityContextRequired = (failure: unknown): boolean =>
  getErrorCode(failure) === 'FACILITY_CONTEXT_REQUIRED';
