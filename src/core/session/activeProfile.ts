import { create } from 'zustand';

export interface Dependent {
  memberId?: string;
}

interface ActiveProfile {
  /** None while the patient acts for themself. */
  dependent: Dependent | null;
  setDependent: (dependent: Dependent | null) => void;
  dependentId: () => string | undefined;
  reset: () => void;
}

/** In the patients' app: the family member on whose behalf the patient is acting. */
export const useActiveProfile = create<ActiveProfile>((set, get) => ({
  dependent: null,
  setDependent: (dependent) => set({ dependent }),
  dependentId: () => get().dependent?.memberId,
  reset: () => set({ dependent: null }),
}));
