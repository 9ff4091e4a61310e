/*
 * Merges four handler tables into one area; a route named in two would take the later table's
 * handler.
 */
import type { Area } from '../api';
import { callHandlers } from './consult/call';
import { catalogueHandlers } from './consult/catalogue';
import { orderHandlers } from './consult/orders';
import { workspaceHandlers } from './consult/workspace';

export const consultArea: Area = { ...catalogueHandlers, ...orderHandlers, ...workspaceHandlers, ...callHandlers };
