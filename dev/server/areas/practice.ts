/*
 * Joins the three groups of practice routes; on a shared path, the later group wins.
 */
import type { Area } from '../api';
import { onboardingRoutes } from './practice/onboarding';
import { panelRoutes } from './practice/panel';
import { workspaceRoutes } from './practice/workspace';

export const practiceArea: Area = { ...onboardingRoutes, ...workspaceRoutes, ...panelRoutes };
