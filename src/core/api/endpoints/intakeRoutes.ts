import { type Id, path } from '@/core/api/path';
import { forHelp } from '@/core/api/limits';
import type { IdentityClient } from '@/core/api/stationClient';
import type { Loose } from '@/core/base/readers';
import type { ShortVitals } from '@/core/rules/clinical/vitalSigns';

/** Exactly one of `phone`, `email` and `mrn` names the patient. */
export interface LookupChallengeBody {
  phone?: string;
  email?: string;
  mrn?: string;
  mode: string;
  sendOtp: boolean;
}

export interface LookupVerificationBody {
  challengeId: string;
  method: string;
  otpCode?: string;
  inAppCode?: string;
  qrToken?: string;
  caregiverOtpCode?: string;
  fallbackEvidence?: Loose;
}

/** What every request that opens a walk-in says of the visit. */
export interface VisitFacts {
  age?: number;
  gender?: string;
  chiefComplaint?: string;
  triageCategory: string;
}

export interface PatientLookup extends VisitFacts {
  phone: string;
  patientName?: string;
  fullName?: string;
  createIfMissing: boolean;
}

export interface WalkInCreateRequest extends VisitFacts {
  patientName: string;
  phone?: string;
  startAiIntake: true;
  /** These three come from the care station alone. */
  patientId?: string;
  careSettingType?: 'hospital';
  lookupVerificationToken?: string;
}

export interface WalkInVitals extends ShortVitals {
  pointOfCareTests?: readonly object[];
  bleToken?: string;
  source?: 'ble_kiosk_verified';
}

/** One answer to the intake's assistant. */
export interface IntakeTurn {
  message: string;
  careSettingType: 'hospital';
  vitals?: ShortVitals;
  staffObservations?: string;
  action?: 'skip_question';
  skipDomain?: string;
}

/** A history as a nurse has taken it. What is absent was not asked. */
export interface NurseHistory {
  chiefComplaint: string;
  presentingComplaint: string;
  historyOfPresentIllness: string;
  symptomDuration?: string;
  severity: string;
  triagePriority?: string;
  notes?: string;
  staffObservations?: string;
  allergies?: string[];
  medications?: string[];
  pastMedicalHistory?: string[];
  pastSurgicalHistory?: string[];
  familyHistory?: string;
  socialHistory?: string;
  associatedSymptoms?: string[];
  reviewOfSystems?: string[];
  redFlags?: string[];
  anythingElseForDoctor?: string;
  missingDomains?: string[];
  pointOfCareTests?: readonly object[];
  vitals?: object;
}

export interface TerminalMessage {
  content?: string;
  action?: 'end_terminal_session';
}

/** A patient's way from the front desk into an intake. `photoSource` says who takes the photos of this client. */
export const walkInRoutes = (client: IdentityClient, photoSource: string) => ({
  careStationPatientLookup: (lookup: PatientLookup) => client.post('/ai-intake/care-station/patient-lookup', lookup),
  lookupChallenge: (challenge: LookupChallengeBody) =>
    client.post('/ai-intake/care-station/lookup/challenge', challenge),
  lookupVerify: (answer: LookupVerificationBody) => client.post('/ai-intake/care-station/lookup/verify', answer),
  capturePatientFacePhoto: (
    patientId: Id,
    photo: { facePhotoDataUrl: string; facePhotoSource?: string; lookupVerificationToken?: string },
  ) =>
    client.post(path`/ai-intake/care-station/patients/${patientId}/face-photo`, {
      ...photo,
      facePhotoSource: photo.facePhotoSource ?? photoSource,
    }),
  createWalkIn: (walkIn: WalkInCreateRequest) => client.post('/ai-intake/walk-ins', walkIn),
  walkInChat: (sessionId: Id, turn: IntakeTurn) =>
    // What else is on the screen goes along: the answer is still the same one.
    client.post(path`/ai-intake/walk-ins/${sessionId}/chat`, turn, { own: ['vitals', 'staffObservations'] }),
  createHandoffToken: (sessionId: Id) => client.post(path`/ai-intake/walk-ins/${sessionId}/handoff-token`),
  getTerminalSession: (sessionId: Id) => client.get(path`/ai-intake/care-station/${sessionId}/terminal`),
  sendTerminalMessage: (sessionId: Id, message: TerminalMessage) =>
    client.post(path`/ai-intake/care-station/${sessionId}/terminal-message`, message),
});

/** The steps of a walk-in that need a member of staff. */
export const walkInStaffRoutes = (client: IdentityClient) => ({
  walkInVitals: (sessionId: Id, vitals: WalkInVitals) =>
    client.post(path`/ai-intake/walk-ins/${sessionId}/vitals`, vitals),
  walkInSend: (sessionId: Id, notes?: { staffObservations?: string; anythingElseForDoctor?: string }) =>
    client.post(path`/ai-intake/walk-ins/${sessionId}/send`, notes),
  /** Says how the history is to read, whatever a colleague has written since the last try. */
  nurseComplete: (sessionId: Id, history: NurseHistory) =>
    client.post(path`/ai-intake/${sessionId}/nurse-complete`, history, { isHarmless: true }),
});

/** Staff's handling of an emergency that an intake has raised. */
export const emergencyRoutes = (client: IdentityClient) => ({
  get: (sessionId: Id) => client.get(path`/ai-intake/${sessionId}/emergency`),
  acknowledge: (sessionId: Id, note?: string) =>
    client.post(path`/ai-intake/${sessionId}/emergency/acknowledge`, note ? { note } : {}, forHelp),
  setChecklistItem: (sessionId: Id, itemId: string, done: boolean) =>
    client.post(path`/ai-intake/${sessionId}/emergency/checklist`, { itemId, done }, { ...forHelp, isHarmless: true }),
  startEdEpisode: (sessionId: Id) => client.post(path`/ai-intake/${sessionId}/emergency/ed-episode`, {}, forHelp),
  transferOptions: (sessionId: Id) =>
    client.get(path`/ai-intake/${sessionId}/emergency/transfer-options`, undefined, forHelp),
  transfer: (sessionId: Id, transfer: { toFacilityId: string; transportMode: string; escort?: string }) =>
    client.post(path`/ai-intake/${sessionId}/emergency/transfer`, transfer, forHelp),
  resolve: (sessionId: Id, outcome: string, note?: string) =>
    client.post(path`/ai-intake/${sessionId}/emergency/resolve`, { outcome, note }, forHelp),
});
