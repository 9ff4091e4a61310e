import { create } from 'zustand';
import { fieldsOf, isRecord } from '@/core/base/readers';
import { storedRecord } from '@/core/base/stored';
import type { ApiRequestOptions } from './client';
import { ApiError } from './errors';

export interface CareStation {
  stationId: string;
  name: string;
  facilityId: string;
  status: string;
}

export interface StationStaff {
  name?: string;
  role?: string;
}

/** The server's answer to a name and the right PIN. */
export interface StepInGrant {
  accessToken: string;
  /** In seconds. */
  expiresIn?: number | null;
  staff: StationStaff;
}

export interface StationStepIn {
  accessToken: string;
  /** In epoch milliseconds. */
  expiresAt: number;
  staff: StationStaff;
}

export interface CareStationState {
  hydrated: boolean;
  stationToken: string | null;
  station: CareStation | null;
  stepIn: StationStepIn | null;
  hydrate: () => Promise<void>;
  registerDevice: (stationToken: string, station: CareStation) => Promise<void>;
  clearStation: () => Promise<void>;
  setStepIn: (grant: StepInGrant) => void;
  lock: () => void;
}

const STEP_IN_SECONDS = 600;

/** What the device keeps of it. */
export interface CareStationRegistration {
  token: string;
  station: CareStation;
}

const registration = storedRecord('quenmara.careStation.registration', readRegistration, { secure: true });

/** This device as a care station: its registration, and the staff member who has stepped in on it for a few minutes. */
export const useCareStationStore = create<CareStationState>()((set, get) => {
  let expiry: ReturnType<typeof setTimeout> | undefined;

  return {
    hydrated: false,
    stationToken: null,
    station: null,
    stepIn: null,

    hydrate: async () => {
      const before = get();
      const kept = await registration.get();
      const isChangedMeanwhile = get() !== before;
      if (isChangedMeanwhile) set({ hydrated: true });
      else set({ hydrated: true, stationToken: kept?.token ?? null, station: kept?.station ?? null });
    },

    registerDevice: async (stationToken, station) => {
      clearTimeout(expiry);
      set({ hydrated: true, stationToken, station, stepIn: null });
      await registration.set({ token: stationToken, station });
    },

    clearStation: async () => {
      clearTimeout(expiry);
      set({ stationToken: null, station: null, stepIn: null });
      await registration.remove();
    },

    setStepIn: ({ accessToken, expiresIn, staff }) => {
      clearTimeout(expiry);
      const isGiven = typeof expiresIn === 'number' && expiresIn > 0;
      const duration = Math.min(isGiven ? expiresIn : STEP_IN_SECONDS, STEP_IN_SECONDS) * 1000;
      set({ stepIn: { accessToken, expiresAt: Date.now() + duration, staff } });
      expiry = setTimeout(() => get().lock(), duration);
    },

    lock: () => {
      clearTimeout(expiry);
      if (get().stepIn) set({ stepIn: null });
    },
  };
});

export function getActiveStepIn(): StationStepIn | null {
  const { stepIn, lock } = useCareStationStore.getState();
  if (!stepIn || Date.now() < stepIn.expiresAt) return stepIn;
  lock();
  return null;
}

export function stationRequestOptions(): ApiRequestOptions {
  const { stationToken } = useCareStationStore.getState();
  if (stationToken) return { bearerToken: stationToken, careStation: true };
  throw new ApiError(401, 'This device is not registered as a Care Station.', 'STATION_NOT_REGISTERED');
}

export function stepInRequestOptions(): ApiRequestOptions {
  const stepIn = getActiveStepIn();
  if (stepIn) return { bearerToken: stepIn.accessToken, careStation: true };
  throw new ApiError(403, 'Step in with your name and PIN to continue.', 'STAFF_STEP_IN_REQUIRED');
}

export type StationIdentity = 'station' | 'stepIn';

/** Runs a call as the station, or as who has stepped in on it; a refusal of that identity ends it. */
export async function withStationAuth<Result>(
  identity: StationIdentity,
  call: (options: ApiRequestOptions) => Promise<Result>,
): Promise<Result> {
  const options = identity === 'station' ? stationRequestOptions() : stepInRequestOptions();
  try {
    return await call(options);
  } catch (failure) {
    if (failure instanceof ApiError) endRefused(identity, options.bearerToken, failure);
    throw failure;
  }
}

/** A late refusal of a former token says nothing about who has stepped in, or been registered, since. */
function endRefused(identity: StationIdentity, token: string | undefined, { status, code }: ApiError): void {
  const { stationToken, stepIn, clearStation, lock } = useCareStationStore.getState();
  if (identity === 'station') {
    const isRevoked = status === 401 && (code === 'STATION_REVOKED' || code === 'STATION_INVALID');
    if (isRevoked && token === stationToken) void clearStation();
  } else if ((status === 401 || code === 'STAFF_STEP_IN_REQUIRED') && token === stepIn?.accessToken) {
    lock();
  }
}

export const readCareStation = (answer: unknown): CareStation => {
  const { stationId, name, facilityId, status } = fieldsOf(answer);
  const word = (value: unknown) => (typeof value === 'object' ? '' : String(value ?? ''));
  return { stationId: word(stationId), name: word(name), facilityId: word(facilityId), status: word(status) };
};

function readRegistration(stored: unknown): CareStationRegistration | undefined {
  const { token, station } = fieldsOf(stored);
  return typeof token === 'string' && token && isRecord(station)
    ? { token, station: readCareStation(station) }
    : undefined;
}
