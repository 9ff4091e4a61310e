/*
 * Merges the five inpatient areas into one route table; for a key in two of them the later spread
 * wins.
 */
import type { Area } from '../api';
import { accountArea } from './inpatient/account';
import { carePlanArea } from './inpatient/carePlan';
import { chartArea } from './inpatient/chart';
import { dosesArea } from './inpatient/doses';
import { wardArea } from './inpatient/ward';

export const inpatientArea: Area = { ...wardArea, ...chartArea, ...dosesArea, ...accountArea, ...carePlanArea };
