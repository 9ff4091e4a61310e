/*
 * Spreads the five areas into one route table; if two of them shared a route key, the later spread
 * would win.
 */
import type { Area } from '../api';
import { administrationArea } from './central/administration';
import { careDeskArea } from './central/careDesk';
import { queueWatchArea } from './central/queue';
import { referralsArea } from './central/referrals';
import { supportArea } from './central/support';

export const centralArea: Area = {
  ...administrationArea,
  ...careDeskArea,
  ...queueWatchArea,
  ...referralsArea,
  ...supportArea,
};
