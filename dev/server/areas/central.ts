import type { Area } from '../api';

export const centralArea: Area = {};
