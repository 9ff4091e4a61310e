import type { Area } from '../api';

export const inpatientArea: Area = {};
