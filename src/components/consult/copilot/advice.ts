import { overallLevel } from '@/core/rules/clinical/vitalLevels';
import type { Vitals } from '@/core/rules/clinical/vitals';

import type { DdxResult, ManagementPlan } from './ddx';

/** All that the co-pilot goes by. */
export interface Advice {
  ddx?: DdxResult;
  activeFlags: string[];
  redFlags: string[];
  /** The latest. */
  vitals: Vitals;
  missingDomains: string[];
}

/** What can be done from the co-pilot's sheet. It offers only what it is given. */
export interface CopilotActions {
  /** Gives whether it was saved. */
  onSetDiagnosis?: (diagnosis: string) => Promise<boolean>;
  onAcceptManagementPlan?: (plan: ManagementPlan) => void;
  onOpenPrescribe?: (line?: string) => void;
  onOpenLabOrder?: (test?: string) => void;
}

export type Insights = ReturnType<typeof insightsOf>;

export function insightsOf({ ddx, activeFlags, redFlags, vitals, missingDomains }: Advice) {
  const { differentials = [], plan, alerts = [], exams = [], missingInformation = [], nextSteps = [] } = ddx ?? {};
  const { investigations = [], treatment = [] } = plan ?? {};
  const risks = [...redFlags, ...activeFlags, ...alerts];
  const missing = [...new Set([...missingInformation, ...missingDomains])];
  const { entries, ...signs } = vitals;
  const hasAbnormalVitals = overallLevel(signs) !== 'normal';
  const isPaused = differentials.length + treatment.length === 0;
  return {
    differentials,
    plan,
    investigations,
    treatment,
    exams,
    nextSteps,
    risks,
    missing,
    reason: ddx?.insufficientReason ?? '',
    count: differentials.length + investigations.length + treatment.length + activeFlags.length + redFlags.length,
    hasAbnormalVitals,
    isWarning: risks.length > 0 || hasAbnormalVitals,
    /** It has nothing to suggest. */
    isPaused,
    needsHistory: isPaused || !!ddx?.isInsufficient,
  };
}
