import type { WalkInCreateRequest } from '@/core/api/endpoints/intakeRoutes';
import { fieldsOf, text } from '@/core/base/readers';
import { onlyDigits } from '@/core/rules/typed';
import { firstStr } from '@/core/rules/words';
import { haptic } from '@/ui/haptic';
import { Hand } from '@/ui/sending/Hand';
import { toast } from '@/ui/toast';

import { assistantLine, NO_PROGRESS, progressAtCreation, type IntakeProgress } from '../intake/conversation';
import { intakeCalls } from '../station/identity';
import { sessionOf, type CareStationSession, type Identified } from '../station/session';
import type { Station } from '../station/station';
import { arrivalOf, NO_WORK, serving, type Enquiry } from '../station/stationState';
import { walkInRequest, type Arrival } from '../walk-ins/arrival';

export interface Opening {
  session: CareStationSession;
  greeting?: string;
  /** Of a walk-in that was created just now. */
  progress?: IntakeProgress;
}

/**
 * Of who has just come in: what got no answer is the same account and the same visit until others are asked for, however
 * late, so that nobody waits twice.
 */
export const newcomer = new Hand();

export const NOT_OPENED = 'The visit could not be opened. Please try again.';

export async function createWalkIn(patient: Identified, arrival: Arrival): Promise<Opening> {
  const { patientName, phone, patientId, lookupVerificationToken } = patient;
  const request: WalkInCreateRequest = {
    ...walkInRequest({ ...arrival, name: patientName, phone }),
    patientId,
    careSettingType: 'hospital',
    lookupVerificationToken,
  };
  const walkIn = fieldsOf(await newcomer.send(() => intakeCalls().createWalkIn(request), request));
  const sessionId = firstStr(walkIn.id, walkIn.sessionId);
  if (!sessionId) throw new Error(NOT_OPENED);
  return {
    session: sessionOf({
      ...patient,
      sessionId,
      consultationId: firstStr(walkIn.consultationId),
      patientId: patientId ?? text(walkIn.patientId)?.trim(),
    }),
    greeting: text(walkIn.initialAiMessage)?.trim(),
    progress: progressAtCreation(walkIn),
  };
}

/** Makes the patient the one being served. What was entered stays only for the very same walk-in. */
export function openWalkInSessionForPatient(
  station: Station,
  opening: Opening,
  enquiry: Enquiry,
  { byPatient }: { byPatient: boolean },
): void {
  const { session, greeting = defaultGreeting(session) } = opening;
  const before = station.get();
  const arrival = arrivalOf(before, enquiry);
  const isSame = !opening.progress && before.session !== null && isSameVisit(before.session, session);
  // Whom staff open stands behind the welcome once they leave: at a public screen nobody may read their history.
  const stage = isSame ? before.stage : 'welcome';
  const work = isSame ? before : { ...NO_WORK, progress: opening.progress ?? NO_PROGRESS };
  const hx = { ...work.hx, hxComplaint: work.hx.hxComplaint || arrival.complaint.trim() };
  station.set({
    ...work,
    ...serving(before, session, arrival),
    stage: byPatient ? 'intake' : stage,
    hx,
    savedHx: work.hx === work.savedHx ? hx : work.savedHx,
    // In the middle of the interview the last question is still the one to be answered.
    transcript: work.transcript.length ? work.transcript : [assistantLine(greeting, 'Just now')],
  });
  haptic.success();
  toast.success(
    session.isReturningPatient
      ? `Matched returning patient: ${session.maskedName}`
      : `Created & linked account for ${session.patientName}`,
  );
}

function isSameVisit(open: CareStationSession, next: CareStationSession): boolean {
  const number = ({ phone }: CareStationSession) => onlyDigits(phone) || phone.trim();
  const isOtherAccount = open.patientId && next.patientId && open.patientId !== next.patientId;
  const isOtherPhone = open.phone && number(open) !== number(next);
  return open.sessionId === next.sessionId && !isOtherAccount && !isOtherPhone;
}

const defaultGreeting = ({ isReturningPatient, maskedName }: CareStationSession) =>
  isReturningPatient
    ? `Welcome back, ${maskedName}. Let's complete your pre-consultation History (Hx) intake so your doctor is ready.`
    : `Account linked for ${maskedName}. Let's complete your History (Hx) intake before connecting to the doctor.`;
