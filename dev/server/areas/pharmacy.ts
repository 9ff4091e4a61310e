/*
 * Joins the routing, dispensing, stock and scanning routes in one table; on equal keys the later
 * wins.
 */
import type { Area } from '../api';
import { dispensingArea } from './pharmacy/dispensing';
import { routingArea } from './pharmacy/routing';
import { scanningArea } from './pharmacy/scanning';
import { stockArea } from './pharmacy/stock';

export const pharmacyArea: Area = { ...routingArea, ...dispensingArea, ...stockArea, ...scanningArea };
