import type { Id } from '@/core/api/path';
import { storedRecord, storedText } from '@/core/base/stored';
import { authStore } from '@/core/session/authStore';
import { randomId } from '@/platform/randomId';

import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { readMoment } from '@/core/rules/time';

/** Tube codes that the server has set aside for this device, to be written on tubes by hand while it is offline. */
export interface LabOfflineLease extends Loose {
  leasedTubeCodes: string[];
  usedTubeCodes?: string[];
  expiresAt?: string;
  devicePrefix?: string;
}

type LabId = Id | null | undefined;

/** Where codes are leased and used: those for practice are none for a patient's tube, whose laboratory may issue the same. */
type Environment = 'live' | 'sandbox';
const environmentNow = (): Environment => (authStore.getState().isSandbox ? 'sandbox' : 'live');

/** The server's answer as a lease; its other fields are kept as they are. */
export const readLabOfflineLease = (answer: unknown): LabOfflineLease | undefined =>
  isLease(answer) ? answer : undefined;

const isLease = (answer: unknown): answer is LabOfflineLease =>
  isRecord(answer) && Array.isArray(fieldsOf(answer).leasedTubeCodes);

/** This device's codes and its tag, one of each per laboratory. Nothing here fails its caller. */
export const labOfflineLeaseStorage = {
  getOrCreateDeviceTag: (labId: LabId): Promise<string> =>
    inTurn(async () => {
      if (!labId) return 'mob-bench-1';
      const stored = storedText(`quenmara.labDeviceTag.${labId}`);
      const known = await stored.get();
      if (known) return known;
      const tag = `mob-${randomId()}`;
      await stored.set(tag);
      return tag;
    }),

  getLease: (labId: LabId, environment = environmentNow()): Promise<LabOfflineLease | null> =>
    inTurn(() => readActive(labId, environment)),

  /** What was leased in one environment is kept there, wherever the session is by then. */
  saveLease: (labId: LabId, lease: LabOfflineLease | null, environment = environmentNow()): Promise<void> =>
    inTurn(async () => {
      if (!labId) return;
      const stored = leaseOf(labId, environment);
      // The server may not have heard yet of tubes that were labelled offline: their codes stay used.
      const leased = lease?.leasedTubeCodes.map(normal) ?? [];
      const used = usedCodes(await stored.get()).filter((code) => leased.includes(code));
      await stored.set(lease && used.length ? { ...lease, usedTubeCodes: merge(usedCodes(lease), used) } : lease);
    }),

  remainingCodes,

  peekNextLeasedCode: async (labId: LabId, _containerSuffix?: string): Promise<string | null> =>
    remainingCodes(await labOfflineLeaseStorage.getLease(labId))[0] ?? null,

  consumeLeasedCode: (labId: LabId, code: string, environment = environmentNow()): Promise<LabOfflineLease | null> =>
    inTurn(async () => {
      const lease = await readActive(labId, environment);
      if (!labId || !lease) return null;
      const consumed = { ...lease, usedTubeCodes: merge(usedCodes(lease), [normal(code)]) };
      usedNow.set(placeOf(labId, environment), consumed.usedTubeCodes);
      await leaseOf(labId, environment).set(consumed);
      return consumed;
    }),
};

/** As leased and in the server's order. */
function remainingCodes(lease: LabOfflineLease | null | undefined): string[] {
  if (!lease || !isActive(lease)) return [];
  const used = usedCodes(lease);
  return lease.leasedTubeCodes.filter((code) => !used.includes(normal(code)));
}

const placeOf = (labId: Id, environment: Environment) =>
  `quenmara.labOfflineLease.${labId}${environment === 'live' ? '' : `.${environment}`}`;

const leaseOf = (labId: Id, environment: Environment) => storedRecord(placeOf(labId, environment), readLabOfflineLease);

async function readActive(labId: LabId, environment: Environment): Promise<LabOfflineLease | null> {
  const lease = labId ? await leaseOf(labId, environment).get() : undefined;
  if (!labId || !lease || !isActive(lease)) return null;
  const used = usedNow.get(placeOf(labId, environment));
  return used ? { ...lease, usedTubeCodes: merge(usedCodes(lease), used) } : lease;
}

/** Kept by the app too: a device that has no room to keep a code as used would offer it for a second tube. */
const usedNow = new Map<string, string[]>();

/** An end that can't be read is none. */
const isActive = ({ leasedTubeCodes, expiresAt }: LabOfflineLease): boolean =>
  leasedTubeCodes.length > 0 && !((readMoment(expiresAt)?.getTime() ?? NaN) <= Date.now());

const normal = (code: unknown): string => String(code).trim().toUpperCase();
const usedCodes = (lease?: LabOfflineLease): string[] => (lease?.usedTubeCodes ?? []).map(normal);
const merge = (...codes: string[][]): string[] => [...new Set(codes.flat())];

/** One after the other: of two codes used at once, neither may be forgotten and end on a second tube. */
let last: Promise<unknown> = Promise.resolve();
function inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
  const done = last.then(job);
  last = done.catch(() => {});
  return done;
}
