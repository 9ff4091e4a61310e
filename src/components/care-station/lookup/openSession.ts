import { fieldsOf, text } from '@/core/base/readers';
import { onlyDigits } from '@/core/rules/typed';
import { firstStr } from '@/core/rules/words';
import { haptic } from '@/ui/haptic';
import { toast } from '@/ui/toast';

import { assistantLine, NO_PROGRESS, progressAtCreation, type IntakeProgress } from '../intake/conversation';
import { intakeCalls } from '../station/identity';
import { sessionOf, type CareStationSession, type KnownOfSession } from '../station/session';
import type { Station } from '../station/station';
import { arrivalOf, NO_WORK, type Enquiry } from '../station/stationState';
import { walkInRequest, type Arrival, type WalkInCreateRequest } from '../walk-ins/arrival';

/** Who has been identified, before they have a walk-in. */
export type Identified = Omit<KnownOfSession, 'sessionId'> & Pick<CareStationSession, 'patientName' | 'phone'>;

export interface Opening {
  session: CareStationSession;
  greeting?: string;
  /** Of a walk-in that was created just now. */
  progress?: IntakeProgress;
}

export async function createWalkIn(patient: Identified, arrival: Arrival): Promise<Opening> {
  const { patientName, phone, patientId, lookupVerificationToken } = patient;
  const request: WalkInCreateRequest = {
    ...walkInRequest({ ...arrival, name: patientName, phone }),
    patientId,
    careSettingType: 'hospital',
    lookupVerificationToken,
  };
  const walkIn = fieldsOf(await intakeCalls().createWalkIn(request));
  return {
    session: sessionOf({
      ...patient,
      sessionId: firstStr(walkIn.id, walkIn.sessionId) ?? `cs-${Date.now()}`,
      consultationId: firstStr(walkIn.consultationId),
      patientId: patientId ?? text(walkIn.patientId)?.trim(),
    }),
    greeting: text(walkIn.initialAiMessage)?.trim(),
    progress: progressAtCreation(walkIn),
  };
}

/** Makes the patient the one being served. What was entered stays only for the very same walk-in. */
export function openWalkInSessionForPatient(station: Station, opening: Opening, enquiry: Enquiry): void {
  const { session, greeting = defaultGreeting(session) } = opening;
  const before = station.get();
  const arrival = arrivalOf(before, enquiry);
  const isSame = !opening.progress && before.session !== null && isSameVisit(before.session, session);
  const work = isSame ? before : { ...NO_WORK, progress: opening.progress ?? NO_PROGRESS };
  // The former patient's terminal would tell this one that they are in the queue already.
  const leavesTerminal = !isSame && before.stage === 'terminal';
  station.set({
    ...work,
    session,
    arrival,
    generation: before.generation + 1,
    stage: before.mode === 'kiosk' || leavesTerminal ? 'intake' : before.stage,
    lookup: null,
    hx: { ...work.hx, hxComplaint: work.hx.hxComplaint || arrival.complaint.trim() },
    transcript: [assistantLine(greeting, 'Just now')],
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
