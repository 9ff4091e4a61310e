import { create } from 'zustand';

/** Whether the tab bar is on show: what floats above the bottom of the screen keeps clear of it. */
export const useTabBar = create(() => ({ isOnShow: false }));
