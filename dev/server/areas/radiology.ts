import type { Area } from '../api';

export const radiologyArea: Area = {};
