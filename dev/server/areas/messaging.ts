/*
 * Merges notification, conversation and care team routes into one table; on equal keys the later
 * wins.
 */
import type { Area } from '../api';
import { careTeamRoutes } from './messaging/careTeam';
import { conversationRoutes } from './messaging/conversations';
import { notificationRoutes } from './messaging/notifications';

export const messagingArea: Area = { ...notificationRoutes, ...conversationRoutes, ...careTeamRoutes };
