import type { PointOfCareTest } from '@/components/consult/bedside/pointOfCare';
import { EMPTY_HX, type NurseHxValues } from '@/components/consult/history/nurseHx';
import type { PatientLookupChallenge } from '@/components/patient-identity/verification/lookup';
import type { Proof } from '@/components/patient-identity/verification/proof';
import { NO_VITAL_TEXTS, type VitalTexts } from '@/components/patient-identity/vitals/vitalTexts';
import { useCareStationStore } from '@/core/api/careStation';
import { text, type Loose } from '@/core/base/readers';
import type { AccessErrorInfo } from '@/core/data/accessErrors';
import { isKioskLocked } from '@/core/session/kioskLock';

import type { PhoneHandoffToken } from '../handoff/phoneHandoff';
import type { BedsideVital } from '../intake/bedsideVitals';
import { NO_PROGRESS, type IntakeProgress, type IntakeTranscriptEntry } from '../intake/conversation';
import { NO_MEDICINE, type MedicineCheck } from '../medicine/nafdacCheck';
import type { Incubation } from '../terminal/terminal';
import { NO_ARRIVAL, type Arrival } from '../walk-ins/arrival';
import { sessionOf, type CareStationSession } from './session';

type ArrivalForm = 'arrival' | 'nextArrival';

/** Who was looked up: in which form, and what it held then. */
export interface Enquiry {
  form: ArrivalForm;
  typed: Arrival;
}

/** All that is entered for one patient, or answered about them. */
export interface PatientWork {
  lookup: { challenge: PatientLookupChallenge; proof: Proof; enquiry: Enquiry } | null;
  /** The account that was looked up is suspended. */
  suspension: { accessError: AccessErrorInfo | null; form: ArrivalForm } | null;
  /** What the next in line types at a kiosk that still holds this patient. */
  nextArrival: Arrival;
  transcript: IntakeTranscriptEntry[];
  reply: string;
  progress: IntakeProgress;
  emergencySessionId: string | null;
  hx: NurseHxValues;
  staffObservations: string;
  tests: PointOfCareTest[];
  vitals: VitalTexts<BedsideVital>;
  areSensorsShown: boolean;
  /** Of the vitals that the server has, so that a handoff doesn't send them again. */
  vitalsFingerprint: string;
  medicine: MedicineCheck;
  handoff: PhoneHandoffToken | null;
  /** Which of the two ways to the doctor was pressed last. */
  isBoundForTerminal: boolean;
  isTerminalOpen: boolean;
  terminalMessage: string;
  incubation: Incubation | null;
  /** What waits for somebody to step in. */
  pendingAction: (() => void) | null;
}

/** Every field, by its type: so nothing can be added to a patient's work that the next patient would find. */
export const NO_WORK: PatientWork = {
  lookup: null,
  suspension: null,
  nextArrival: NO_ARRIVAL,
  transcript: [],
  reply: '',
  progress: NO_PROGRESS,
  emergencySessionId: null,
  hx: EMPTY_HX,
  staffObservations: '',
  tests: [],
  vitals: NO_VITAL_TEXTS,
  areSensorsShown: false,
  vitalsFingerprint: '',
  medicine: NO_MEDICINE,
  handoff: null,
  isBoundForTerminal: false,
  isTerminalOpen: false,
  terminalMessage: '',
  incubation: null,
  pendingAction: null,
};

export type KioskStage = 'welcome' | 'intake' | 'terminal';
export type IntakeTab = 'chat' | 'structured' | 'scan';

export interface StationState extends PatientWork {
  /** Whether the patient uses the screen alone, or a member of staff for them. */
  mode: 'kiosk' | 'assisted';
  stage: KioskStage;
  tab: IntakeTab;
  sheet: 'stepIn' | 'unlock' | null;
  arrival: Arrival;
  claimCode: string;
  session: CareStationSession | null;
  /** Rises whenever a session is opened, replaced or cleared. What was begun under a lower one is dropped. */
  generation: number;
}

export function openingState(params: Loose): StationState {
  const isKiosk = params.mode === 'kiosk' || isKioskLocked() || !!useCareStationStore.getState().stationToken;
  const isTerminalOpen = params.openTerminal === '1';
  const sessionId = text(params.sessionId, params.consultationId);
  const patientName = text(params.patientName);
  const consultationId = text(params.consultationId);
  const status = isTerminalOpen ? 'in_queue' : 'intake_in_progress';
  return {
    ...NO_WORK,
    isTerminalOpen,
    mode: isKiosk ? 'kiosk' : 'assisted',
    stage: isTerminalOpen ? 'terminal' : 'welcome',
    tab: 'chat',
    sheet: null,
    arrival: { ...NO_ARRIVAL, phone: text(params.phone) ?? '', name: patientName ?? '' },
    claimCode: '',
    session: sessionId ? sessionOf({ sessionId, consultationId, patientName, status }) : null,
    generation: 0,
  };
}

/**
 * The form that is on show. When a step-in ends, the kiosk may say welcome while the patient whom staff opened waits
 * behind it: whoever comes next must neither read their name and phone nor be registered with their complaint.
 */
export const formOnShow = ({ mode, session }: StationState): ArrivalForm =>
  mode === 'kiosk' && session ? 'nextArrival' : 'arrival';

export const arrivalOnShow = (state: StationState): Arrival => state[formOnShow(state)];

/** What is added to a form while it names the same phone is theirs too; under another phone it is somebody else's. */
export const arrivalOf = (state: StationState, { form, typed }: Enquiry): Arrival =>
  state[form].phone.trim() === typed.phone.trim() ? state[form] : typed;

export const KIOSK = { mode: 'kiosk', tab: 'chat' } as const;
