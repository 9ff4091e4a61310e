import { type Id, path } from '@/core/api/path';
import { forHelp } from '@/core/api/limits';
import type { IdentityClient } from '@/core/api/stationClient';
import type { Loose } from '@/core/base/readers';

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

export interface TerminalMessage {
  content?: string;
  action?: 'end_terminal_session';
}

/** A patient's way from the front desk into an intake. `photoSource` says who takes the photos of this client. */
export const walkInRoutes = (client: IdentityClient, photoSource: string) => ({
  careStationPatientLookup: (lookup: object) => client.post('/ai-intake/care-station/patient-lookup', lookup),
  lookupChallenge: (challenge: LookupChallengeBody) =>
    client.post('/ai-intake/care-station/lookup/challenge', challenge),
  lookupVerify: (answer: LookupVerificationBody) => client.post('/ai-intake/care-station/lookup/verify', answer),
  capturePatientFacePhoto: (patientId: Id, photo: { facePhotoSource?: string }) =>
    client.post(path`/ai-intake/care-station/patients/${patientId}/face-photo`, {
      ...photo,
      facePhotoSource: photo.facePhotoSource ?? photoSource,
    }),
  createWalkIn: (walkIn: object) => client.post('/ai-intake/walk-ins', walkIn),
  walkInChat: (sessionId: Id, message: object) => client.post(path`/ai-intake/walk-ins/${sessionId}/chat`, message),
  createHandoffToken: (sessionId: Id) => client.post(path`/ai-intake/walk-ins/${sessionId}/handoff-token`),
  getTerminalSession: (sessionId: Id) => client.get(path`/ai-intake/care-station/${sessionId}/terminal`),
  sendTerminalMessage: (sessionId: Id, message: TerminalMessage) =>
    client.post(path`/ai-intake/care-station/${sessionId}/terminal-message`, message),
});

/** The steps of a walk-in that need a member of staff. */
export const walkInStaffRoutes = (client: IdentityClient) => ({
  walkInVitals: (sessionId: Id, vitals: object) => client.post(path`/ai-intake/walk-ins/${sessionId}/vitals`, vitals),
  walkInSend: (sessionId: Id, notes?: { staffObservations?: string; anythingElseForDoctor?: string }) =>
    client.post(path`/ai-intake/walk-ins/${sessionId}/send`, notes),
  nurseComplete: (sessionId: Id, completion: object) =>
    client.post(path`/ai-intake/${sessionId}/nurse-complete`, completion),
});

/** Staff's handling of an emergency that an intake has raised. */
export const emergencyRoutes = (client: IdentityClient) => ({
  get: (sessionId: Id) => client.get(path`/ai-intake/${sessionId}/emergency`),
  acknowledge: (sessionId: Id, note?: string) =>
    client.post(path`/ai-intake/${sessionId}/emergency/acknowledge`, note ? { note } : {}, forHelp),
  setChecklistItem: (sessionId: Id, itemId: string, done: boolean) =>
    client.post(path`/ai-intake/${sessionId}/emergency/checklist`, { itemId, done }, forHelp),
  startEdEpisode: (sessionId: Id) => client.post(path`/ai-intake/${sessionId}/emergency/ed-episode`, {}, forHelp),
  transferOptions: (sessionId: Id) =>
    client.get(path`/ai-intake/${sessionId}/emergency/transfer-options`, undefined, forHelp),
  transfer: (sessionId: Id, transfer: { toFacilityId: string; transportMode: string; escort?: string }) =>
    client.post(path`/ai-intake/${sessionId}/emergency/transfer`, transfer, forHelp),
  resolve: (sessionId: Id, outcome: string, note?: string) =>
    client.post(path`/ai-intake/${sessionId}/emergency/resolve`, { outcome, note }, forHelp),
});
