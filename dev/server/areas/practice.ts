import type { Area } from '../api';

export const practiceArea: Area = {};
