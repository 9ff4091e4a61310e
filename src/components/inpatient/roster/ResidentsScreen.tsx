import { InpatientRoster } from './InpatientRoster';

export const ResidentsScreen = () => (
  <InpatientRoster context="Residents" liveLabel="daily care & vitals" restLabel="Other residents" />
);
