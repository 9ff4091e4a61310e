import { InpatientRoster } from './InpatientRoster';

export const RoundsScreen = () => (
  <InpatientRoster context="Inpatient rounds" liveLabel="tap a patient to chart" restLabel="Ward" />
);
