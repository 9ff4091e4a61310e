/*
 * Merges three route tables into one; for equal keys the last wins.
 */
import type { Area } from '../api';
import { orders } from './radiology/orders';
import { reports } from './radiology/reports';
import { scans } from './radiology/scans';

export const radiologyArea: Area = { ...orders, ...reports, ...scans };
