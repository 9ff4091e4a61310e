import { inpatientApi } from './inpatient';
import { intakeApi } from './intake';

/** A nurse's walk-ins, and the vitals of an admission. */
export const nurseApi = {
  walkIns: intakeApi.walkIns,
  admissionVitals: inpatientApi.recordVitals,
  getAdmissionVitals: inpatientApi.getVitals,
};
