import type { Area } from '../api';

export const consultArea: Area = {};
