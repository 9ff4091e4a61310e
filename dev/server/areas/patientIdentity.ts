import type { Area } from '../api';

export const patientIdentityArea: Area = {};
