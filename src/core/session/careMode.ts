/*
 * Holds which care modes the signed-in person works in, and keeps the last good answer on the
 * device. When the server fails, fetch calls recall, which takes the stored copy if it belongs to
 * the same user; otherwise outpatient work is assumed. Each reset raises the turn counter, and
 * requests compare it after waiting, so that an answer for an earlier session is dropped. A
 * listener on the API client's gate repeats a fetch that was held there.
 */
import { create } from 'zustand';
import { apiClient } from '@/core/api/client';
import { careModeApi } from '@/core/api/endpoints/careModes';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf, listOf } from '@/core/base/readers';
import { useAuthStore } from './authStore';
import { userIdOf } from './sessionUser';
import { storedRecord } from '@/core/base/stored';

export type CareMode = 'outpatient' | 'inpatient';

export interface CareCapabilities {
  facilityCareModes: CareMode[];
  preference: CareMode | 'both';
  /** What counts: the modes this person works in. */
  effective: CareMode[];
}

interface CareModeState {
  capabilities: CareCapabilities | null;
  loading: boolean;
  loaded: boolean;
  error: string | null;
  /** The capabilities are not the server's latest word. */
  usingFallback: boolean;
  /** Has what the device knows of this person's modes, until the server answers. */
  recall: () => Promise<void>;
  fetch: (options?: { force?: boolean }) => Promise<void>;
  retry: () => Promise<void>;
  setPreference: (preference: CareCapabilities['preference']) => Promise<void>;
  reset: () => void;
}

const initial = { capabilities: null, loading: false, loaded: false, error: null, usingFallback: false };

/** Outpatient work alone: what anybody can do, so that nobody is left without tabs. */
const OUTPATIENT: CareCapabilities = {
  facilityCareModes: ['outpatient'],
  preference: 'outpatient',
  effective: ['outpatient'],
};

export const CARE_MODE_LAST_GOOD_KEY = 'quenmara.careMode.lastGood';

export const effectiveModes = (capabilities: CareCapabilities | null | undefined): CareMode[] =>
  capabilities?.effective?.length ? capabilities.effective : OUTPATIENT.effective;

export const useCareMode = create<CareModeState>()((set, get) => {
  /** A new turn begins with each reset: what was asked before it is about another session. */
  let turn = 0;

  return {
    ...initial,

    recall: async () => {
      const begun = turn;
      const kept = await stored.get();
      // The user is compared as well as the turn: the stored copy may come from whoever used the
      // device before.
      if (turn !== begun || !kept || kept.userId !== currentUserId()) return;
      // Capabilities that are already there win over the stored ones, as the server may have
      // answered while storage was being read.
      set(({ capabilities }) => ({ capabilities: capabilities ?? kept.caps }));
    },

    fetch: async ({ force = false } = {}) => {
      const { loading, loaded } = get();
      if (loading || (loaded && !force)) return;
      const begun = turn;
      const userId = currentUserId();
      set({ loading: true, error: null });
      try {
        const capabilities = readCapabilities(await careModeApi.getCapabilities());
        if (turn !== begun) return;
        set({ capabilities, loaded: true, loading: false, usingFallback: false });
        void keep(userId, capabilities);
      } catch (failure) {
        await get().recall();
        // Asked again because recall waits for storage too, and a reset may have come in between.
        if (turn !== begun) return;
        set({
          capabilities: get().capabilities ?? OUTPATIENT,
          loaded: true,
          loading: false,
          usingFallback: true,
          error: getErrorMessage(failure, 'Could not load your work settings'),
        });
      }
    },
    retry: () => get().fetch({ force: true }),

    setPreference: async (preference) => {
      const begun = turn;
      const userId = currentUserId();
      // A failure here goes to the caller and leaves the state as it was.
      const answer = await careModeApi.setMode(preference);
      if (turn !== begun) return;
      // An answer without an effective field isn't read, since readCapabilities would turn it into
      // outpatient work; the present capabilities stay.
      const capabilities = fieldsOf(answer).effective ? readCapabilities(answer) : get().capabilities;
      set({ capabilities, loaded: true, error: null, usingFallback: false });
      if (capabilities) await keep(userId, capabilities);
    },

    reset: () => {
      // Requests under way find a new turn when they resume and leave the cleared state alone,
      // along with whatever a later fetch has put there.
      turn += 1;
      set(initial);
      void stored.remove();
    },
  };
});

/** The same store, for code outside screens. */
export const careModeStore: Pick<typeof useCareMode, 'getState' | 'subscribe'> = useCareMode;

apiClient.onGateCleared(() => {
  // A fetch that met the closed gate is never answered.
  const { loading, retry } = useCareMode.getState();
  if (!loading) return;
  // Lowered first, or fetch would take the held request for a running one and return at once.
  useCareMode.setState({ loading: false });
  void retry();
});

const currentUserId = () => userIdOf(useAuthStore.getState().user);

const isMode = (mode: unknown): mode is CareMode => mode === 'outpatient' || mode === 'inpatient';

function readCapabilities(answer: unknown): CareCapabilities {
  const { facilityCareModes, preference, effective } = fieldsOf(answer);
  const modes = (value: unknown) => {
    // Unknown entries are dropped: ['inpatient', 'x'] gives ['inpatient'], while ['x'] or [] gives
    // ['outpatient'].
    const known = listOf(value).filter(isMode);
    return known.length ? known : OUTPATIENT.effective;
  };
  return {
    facilityCareModes: modes(facilityCareModes),
    preference: isMode(preference) || preference === 'both' ? preference : 'outpatient',
    effective: modes(effective),
  };
}

const stored = storedRecord(CARE_MODE_LAST_GOOD_KEY, (kept) => {
  const { userId, caps } = fieldsOf(kept);
  return Array.isArray(fieldsOf(caps).effective) ? { userId, caps: readCapabilities(caps) } : undefined;
});

const keep = async (userId: string | undefined, caps: CareCapabilities) => {
  // A copy without an owner could match recall's comparison while nobody is signed in.
  if (userId) await stored.set({ userId, caps });
};
