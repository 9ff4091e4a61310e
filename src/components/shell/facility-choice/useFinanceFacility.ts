import { create } from 'zustand';

import type { FacilityChoice } from './facilityChoices';

interface FinanceFacility {
  choice?: FacilityChoice;
  choose: (choice: FacilityChoice) => void;
  clear: () => void;
}

/** The facility whose money central staff are looking at, on every screen about money. */
export const useFinanceFacility = create<FinanceFacility>()((set) => ({
  choose: (choice) => set({ choice }),
  clear: () => set({ choice: undefined }),
}));
