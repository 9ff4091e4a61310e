import type { Area } from '../api';

export const queueArea: Area = {};
