import type { intakeEmergencyStaffApi } from '@/core/api/endpoints/intakeEmergencies';
import type { Step } from '@/ui/sending/step';

import type { IntakeEmergency } from './emergency';

export type EmergencyApi = typeof intakeEmergencyStaffApi;

/** What each section of an emergency's card works with. */
export interface Handling {
  emergency: IntakeEmergency;
  sessionId: string;
  api: EmergencyApi;
  /** Sends, tells the outcome, and shows the emergency as the answer has it, or with this change. */
  act: (
    key: string,
    send: () => Promise<unknown>,
    ok: string,
    change?: (held: IntakeEmergency) => IntakeEmergency,
    step?: Step,
  ) => void;
  busy: (key: string) => boolean;
}
