import { create } from 'zustand';

import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';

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

// The choice is one person's: whoever signs in next makes their own.
useAuthStore.subscribe(({ user }, former) => {
  if (userIdOf(user) !== userIdOf(former.user)) useFinanceFacility.getState().clear();
});
