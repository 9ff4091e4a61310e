import { createContext, type ReactNode, useContext } from 'react';
import { create } from 'zustand';

const TabBarInset = createContext(0);

/** How much of a screen's bottom the tab bar floats over. */
export const useTabBarInset = () => useContext(TabBarInset);
export const TabBarInsetProvider = ({ inset, children }: { inset: number; children: ReactNode }) => (
  <TabBarInset value={inset}>{children}</TabBarInset>
);

/** How tall the notices are that float above the tab bar: screens leave room for them too. */
export const useStrips = create(() => ({ height: 0 }));
