import type { Area } from '../api';

export const recordsArea: Area = {};
