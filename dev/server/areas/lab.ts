import type { Area } from '../api';

export const labArea: Area = {};
