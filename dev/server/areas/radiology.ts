import type { Area } from '../api';
import { orders } from './radiology/orders';
import { reports } from './radiology/reports';

export const radiologyArea: Area = { ...orders, ...reports };
