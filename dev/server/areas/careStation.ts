import type { Area } from '../api';

export const careStationArea: Area = {};
