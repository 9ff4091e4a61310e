import type { Standing } from '@/components/patient-identity/verification/lookup';
import { onlyDigits } from '@/core/rules/typed';

/** The patient being served. */
export interface CareStationSession extends Standing {
  sessionId: string;
  /** The session's own id until the server names another. The terminal goes by it. */
  consultationId: string;
  patientId?: string;
  patientName: string;
  /** For wherever the next in line can read it. */
  maskedName: string;
  phone: string;
  /** The patient has proved that the account is theirs: with it the station itself may save a face photo. */
  lookupVerificationToken?: string;
  isReturningPatient: boolean;
  /** At the front desk or in another bay: how urgent they are was judged there. */
  isOpenedElsewhere?: boolean;
  /** There, too. */
  areMeasured?: boolean;
  status: string;
}

export type KnownOfSession = Pick<CareStationSession, 'sessionId'> & Partial<Omit<CareStationSession, 'maskedName'>>;

/** Who has been identified, before they have a walk-in. */
export type Identified = Omit<KnownOfSession, 'sessionId'> & Pick<CareStationSession, 'patientName' | 'phone'>;

/** What the server has made of a newcomer; their visit may have been opened with it. */
export interface NewAccount {
  patient: Identified;
  greeting?: string;
  session?: CareStationSession;
}

export function sessionOf(known: KnownOfSession): CareStationSession {
  const { sessionId, consultationId = sessionId, patientName = 'Walk-In Patient', phone = '' } = known;
  return {
    facePhotoUrl: null,
    hasFacePhoto: false,
    verificationTier: 0,
    isReturningPatient: false,
    status: 'intake_in_progress',
    ...known,
    consultationId,
    patientName,
    maskedName: maskPatientGreeting(patientName, phone),
    phone,
  };
}

/** "Ada Ngozi Obi" as "Ada O. (•••4567)". */
export function maskPatientGreeting(name: string, phone = ''): string {
  const [first = 'Patient', ...others] = name.split(/\s+/).filter(Boolean);
  const [initial] = others.at(-1) ?? '';
  const digits = onlyDigits(phone).slice(-4);
  return [first, initial && `${initial}.`, digits && `(•••${digits})`].filter(Boolean).join(' ');
}
