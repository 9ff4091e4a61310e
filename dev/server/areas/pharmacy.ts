import type { Area } from '../api';

export const pharmacyArea: Area = {};
