/*
 * Merges the five facility areas into one route table, where a later spread wins if two share a
 * key.
 */
import type { Area } from '../api';
import { backOfficeArea } from './facility/backOffice';
import { moneyArea } from './facility/money';
import { rotaArea } from './facility/rota';
import { scheduleArea } from './facility/schedule';
import { settingsArea } from './facility/settings';

export const facilityArea: Area = { ...backOfficeArea, ...moneyArea, ...rotaArea, ...scheduleArea, ...settingsArea };
