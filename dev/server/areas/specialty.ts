import type { Area } from '../api';

export const specialtyArea: Area = {};
