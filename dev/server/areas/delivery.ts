import type { Area } from '../api';

export const deliveryArea: Area = {};
