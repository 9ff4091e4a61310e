import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { EMPTY_HX, type NurseHxValues } from '@/components/consult/history/nurseHx';
import type { PatientLookupChallenge } from '@/components/patient-identity/verification/lookup';
import { emptyProof, type Proof } from '@/components/patient-identity/verification/proof';
import { NO_VITAL_TEXTS, type VitalTexts } from '@/components/patient-identity/vitals/vitalTexts';
import { useCareStationStore } from '@/core/api/careStation';
import { text, type Loose } from '@/core/base/readers';
import type { AccessErrorInfo } from '@/core/data/accessErrors';
import { TRIAGE_PRIORITIES } from '@/core/rules/choices';
import { isKioskLocked } from '@/core/session/kioskLock';

import type { PhoneHandoffToken } from '../handoff/phoneHandoff';
import { NO_PROGRESS, type IntakeProgress, type IntakeTranscriptEntry, type Turn } from '../intake/conversation';
import { type Measurements, NOTHING_MEASURED } from '../intake/walkInVitals';
import { NO_MEDICINE, type MedicineCheck } from '../medicine/nafdacCheck';
import type { Incubation } from '../terminal/terminal';
import { NO_ARRIVAL, type Arrival } from '../walk-ins/arrival';
import { sessionOf, type CareStationSession, type Identified, type NewAccount } from './session';

type ArrivalForm = 'arrival' | 'nextArrival';

/** Who was looked up: in which form, and what it held then. */
export interface Enquiry {
  form: ArrivalForm;
  typed: Arrival;
  /** Begun by the patient at the kiosk, not by staff. */
  isOwn: boolean;
}

/** Of a newcomer. Without an answer it may still have made an account, which they could then not prove theirs. */
export interface Registration {
  enquiry: Enquiry;
  /** Already made, without a visit. */
  account?: NewAccount;
}

/** Asked before something of the patient's is lost. */
export interface Question {
  title: string;
  text: string;
  verb: string;
  /** Another answer than yes or no. */
  instead?: { label: string; choose: () => void };
  /** What yes would lose can't be had again. */
  danger?: boolean;
  answer: (isSure: boolean) => void;
}

/** All that is entered for one patient, or answered about them. */
export interface PatientWork {
  lookup: {
    challenge: PatientLookupChallenge;
    proof: Proof;
    enquiry: Enquiry;
    /** The proof was right, and is used up: only the visit has yet to be opened. */
    verified?: Identified;
  } | null;
  registering: Registration | null;
  /** The account that was looked up is suspended. */
  suspension: { accessError: AccessErrorInfo | null; enquiry: Enquiry } | null;
  /** The facts under which the patient was opened, with what staff have corrected since. */
  served: Arrival;
  /** What the next in line types at a kiosk that still holds this patient. */
  nextArrival: Arrival;
  transcript: IntakeTranscriptEntry[];
  reply: string;
  /** Why the last message isn't in the conversation. It stays in sight until the next is sent. */
  unheard: string | null;
  /** The last answer that got none itself: whether the assistant has heard it is open, and no other goes before it. */
  openTurn: Turn | null;
  progress: IntakeProgress;
  emergencySessionId: string | null;
  hx: NurseHxValues;
  /** The history as the server has it, or as the patient was opened with it. */
  savedHx: NurseHxValues;
  /** All that the server has of it, whoever has taken it; nothing until it was read. */
  recordedHx: NurseHxValues | null;
  staffObservations: string;
  /** As the server has them. */
  sentObservations: string;
  tests: PointOfCareTest[];
  vitals: VitalTexts;
  areSensorsShown: boolean;
  /** What the server has of them, so that a handoff doesn't send them again. */
  sentVitals: Measurements;
  medicine: MedicineCheck;
  handoff: PhoneHandoffToken | null;
  /** They stand in the doctors' queue. */
  isWithDoctor: boolean;
  /** Which of the two ways to the doctor was pressed last. */
  isBoundForTerminal: boolean;
  isTerminalOpen: boolean;
  terminalMessage: string;
  incubation: Incubation | null;
  /** What waits for somebody to step in. */
  pendingAction: (() => unknown) | null;
  /** Asked before this patient's unsaved work is lost. */
  question: Question | null;
}

/** Every field, by its type: so nothing can be added to a patient's work that the next patient would find. */
export const NO_WORK: PatientWork = {
  lookup: null,
  registering: null,
  suspension: null,
  served: NO_ARRIVAL,
  nextArrival: NO_ARRIVAL,
  transcript: [],
  reply: '',
  unheard: null,
  openTurn: null,
  progress: NO_PROGRESS,
  emergencySessionId: null,
  hx: EMPTY_HX,
  savedHx: EMPTY_HX,
  recordedHx: null,
  staffObservations: '',
  sentObservations: '',
  tests: [],
  vitals: NO_VITAL_TEXTS,
  areSensorsShown: false,
  sentVitals: NOTHING_MEASURED,
  medicine: NO_MEDICINE,
  handoff: null,
  isWithDoctor: false,
  isBoundForTerminal: false,
  isTerminalOpen: false,
  terminalMessage: '',
  incubation: null,
  pendingAction: null,
  question: null,
};

export interface ReportedEmergency {
  sessionId: string;
  isTaken: boolean;
}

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
  /** What is asked just now is done for staff who have stepped in for it at the kiosk. */
  isForStaff: boolean;
  /** Reported here, and shown to staff until somebody has taken them, whoever is served by then. */
  emergencies: ReportedEmergency[];
  /** Rises whenever staff hand the screen to patients. A look-up of theirs that is answered later is dropped. */
  turn: number;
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
  const areMeasured = params.measured === 'yes';
  const opened = { consultationId, patientName, status, areMeasured, isOpenedElsewhere: true };
  const arrival: Arrival = {
    phone: text(params.phone) ?? '',
    name: patientName ?? '',
    age: text(params.age) ?? '',
    gender: text(params.gender) ?? '',
    complaint: text(params.complaint) ?? '',
    triage: TRIAGE_PRIORITIES.find(({ value }) => value === params.triage)?.value ?? 'routine',
  };
  return {
    ...NO_WORK,
    served: arrival,
    isTerminalOpen,
    isWithDoctor: isTerminalOpen,
    mode: isKiosk ? 'kiosk' : 'assisted',
    stage: isTerminalOpen ? 'terminal' : 'welcome',
    tab: 'chat',
    sheet: null,
    arrival,
    claimCode: '',
    session: sessionId ? sessionOf({ sessionId, ...opened }) : null,
    isForStaff: false,
    emergencies: [],
    turn: 0,
    generation: 0,
  };
}

/** Of whoever is served from now on, opened under these facts. With `NO_WORK` before it, that is another patient. */
export const serving = (state: StationState, session: CareStationSession, arrival: Arrival) => ({
  lookup: null,
  registering: null,
  session,
  arrival,
  served: { ...arrival, name: arrival.name || session.patientName },
  emergencies: stillOpen(state, session),
  generation: state.generation + 1,
});

export const withEmergency = ({ emergencies }: StationState, sessionId: string) => ({
  emergencies: emergencies.some((one) => one.sessionId === sessionId)
    ? emergencies
    : [...emergencies, { sessionId, isTaken: false }],
});

/** Once an emergency has been taken, its card goes with its patient. */
export const stillOpen = ({ emergencies }: StationState, served: CareStationSession | null) =>
  emergencies.filter(({ sessionId, isTaken }) => !isTaken || sessionId === served?.sessionId);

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

/**
 * What is typed into the form on show. As long as staff's form names whom they serve, it is about that patient; with
 * another phone or name it is somebody else's, and begins without the former one's age, complaint and priority.
 */
export function withArrival(state: StationState, changed: Partial<Arrival>): Partial<StationState> {
  const { session, arrival, served } = state;
  const form = formOnShow(state);
  const typed = { ...state[form], ...changed };
  if (form === 'nextArrival' || !session) return { [form]: typed };

  const wasTheirs = isAbout(arrival, served);
  if (!isAbout(typed, served)) {
    const name = 'phone' in changed && served.phone ? '' : typed.name;
    return { arrival: wasTheirs ? { ...NO_ARRIVAL, phone: typed.phone, name } : typed };
  }
  const theirs = wasTheirs ? typed : { ...served, name: typed.name };
  return { arrival: theirs, served: { ...theirs, name: served.name } };
}

const isAbout = (typed: Arrival, served: Arrival): boolean =>
  typed.phone.trim() === served.phone.trim() && (!typed.name.trim() || typed.name.trim() === served.name.trim());

const KIOSK = { mode: 'kiosk', tab: 'chat' } as const;

/** Staff leave the screen to patients, and on it nothing of whom they had yet to open: anybody may come next. */
export function handOver(state: StationState): Partial<StationState> {
  if (state.mode === 'kiosk') return KIOSK;
  const { session, served, turn } = state;
  const lookup = state.lookup?.enquiry.isOwn ? state.lookup : null;
  const suspension = state.suspension?.enquiry.isOwn ? state.suspension : null;
  const begun = (lookup ?? suspension)?.enquiry;
  return {
    ...KIOSK,
    // Whoever waits here for a doctor stays on show: the next check-in would take their place.
    stage: session && state.isTerminalOpen ? 'terminal' : state.stage,
    turn: turn + 1,
    // A code that staff have typed would open the record for whoever presses the button.
    lookup: lookup && {
      ...lookup,
      proof: emptyProof(lookup.proof.method, lookup.proof.reason),
      verified: undefined,
    },
    registering: null,
    suspension,
    emergencies: stillOpen(state, session),
    arrival: session ? served : begun ? arrivalOf(state, begun) : NO_ARRIVAL,
  };
}
