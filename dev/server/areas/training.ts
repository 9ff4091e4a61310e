import type { Area } from '../api';

export const trainingArea: Area = {};
