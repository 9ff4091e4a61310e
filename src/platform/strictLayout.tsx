import { type ReactNode } from 'react';
import { AppRegistry, experimental_LayoutConformance as LayoutConformance } from 'react-native';

/** By itself the framework keeps old layout mistakes that no browser makes: what grows in a scroll view has no end. */
const StrictLayout = ({ children }: { children: ReactNode }) => (
  <LayoutConformance mode="strict">{children}</LayoutConformance>
);

// Around all that is drawn, the error screen and the modals too.
AppRegistry.setWrapperComponentProvider(() => StrictLayout);
