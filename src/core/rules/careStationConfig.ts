import { fieldsOf } from '@/core/base/readers';

import { flagOf } from './answers';

/** A facility's settings for its care station. What it has never set is absent, and each screen has its own default. */
export interface CareStationConfig {
  enabled?: boolean;
  assistedIntakeEnabled?: boolean;
  enabledRoles?: string[];
  /** The PIN itself never comes back. */
  hasStationPin: boolean;
}

export function readCareStationConfig(answer: unknown): CareStationConfig {
  const { careStationEnabled, enabled, assistedIntakeEnabled, enabledRoles, hasStationPin } = fieldsOf(answer);
  return {
    enabled: flagOf(careStationEnabled, enabled),
    assistedIntakeEnabled: flagOf(assistedIntakeEnabled),
    enabledRoles: Array.isArray(enabledRoles) ? enabledRoles.filter((role) => typeof role === 'string') : undefined,
    hasStationPin: hasStationPin === true,
  };
}
