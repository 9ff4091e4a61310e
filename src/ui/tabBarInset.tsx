import { createContext, type ReactNode, useContext } from 'react';

const TabBarInset = createContext(0);

/** How much of a screen's bottom the tab bar floats over. */
export const useTabBarInset = () => useContext(TabBarInset);
export const TabBarInsetProvider = ({ inset, children }: { inset: number; children: ReactNode }) => (
  <TabBarInset value={inset}>{children}</TabBarInset>
);
