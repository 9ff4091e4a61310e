/*
 * Keeps a single open flag in a zustand store: components subscribe through the hook, while the
 * two exported functions change it from outside React.
 */
import { create } from 'zustand';

interface DrawerState {
  isOpen: boolean;
  open: () => void;
  close: () => void;
}

/** Whether the side menu is open. */
export const useDrawerStore = create<DrawerState>()((set) => ({
  isOpen: false,
  open: () => set({ isOpen: true }),
  close: () => set({ isOpen: false }),
}));

export const openProNavDrawer = () => useDrawerStore.getState().open();
export const closeProNavDrawer = () => useDrawerStore.getState().close();
