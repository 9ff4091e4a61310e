import type { Area } from '../api';

export const facilityArea: Area = {};
