/*
 * Merges two route tables; for a shared key, learningArea's handler would win.
 */
import type { Area } from '../api';
import { learnerArea } from './training/learner';
import { learningArea } from './training/learning';

export const trainingArea: Area = { ...learnerArea, ...learningArea };
