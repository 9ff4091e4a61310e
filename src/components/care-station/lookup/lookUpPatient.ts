import { readChallenge, type PatientLookupChallenge } from '@/components/patient-identity/verification/lookup';
import { emptyProof, firstListedMethod } from '@/components/patient-identity/verification/proof';
import { getErrorCode } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { classifyAccessError } from '@/core/data/accessErrors';
import { personName } from '@/core/rules/names';
import { firstStr } from '@/core/rules/words';
import { toast } from '@/ui/toast';
import { compact } from '@/ui/useFields';

import { intakeCalls } from '../station/identity';
import { sessionOf } from '../station/session';
import type { Station } from '../station/station';
import { formOnShow } from '../station/stationState';
import { visitFacts, type Arrival } from '../walk-ins/arrival';
import { createWalkIn, openWalkInSessionForPatient, type Opening } from './openSession';

const SUSPENSIONS = ['ACCOUNT_SUSPENDED', 'ACCOUNT_BANNED'];
const NEEDS_NAME = 'No account found for this phone. Enter your Full Name to register as a new walk-in.';

/** A phone with an account has to be proved; one without becomes a new walk-in. */
export function handlePatientLookup(station: Station): void {
  const { mode } = station.get();
  const form = formOnShow(station.get());
  const arrival = station.get()[form];
  const enquiry = { form, typed: arrival };
  const phone = arrival.phone.trim();
  const isServed = station.stillServing();

  const lookUp = async (): Promise<{ challenge?: PatientLookupChallenge; opening?: Opening }> => {
    station.set({ suspension: null });
    const challenge = readChallenge(await intakeCalls().lookupChallenge({ phone, mode, sendOtp: true }));
    if (challenge || !isServed()) return { challenge };
    if (mode === 'assisted') return { opening: await findOrCreate(phone, arrival) };
    if (!arrival.name.trim()) throw new Error(NEEDS_NAME);
    return { opening: await createWalkIn({ patientName: arrival.name.trim(), phone }, arrival) };
  };

  void station.act('lookup', lookUp, {
    check: () => !phone && 'Enter the patient phone number to look up or create their record',
    fail: 'Could not look up or create patient session',
    then: ({ challenge, opening }) => {
      if (opening) openWalkInSessionForPatient(station, opening, enquiry);
      if (!challenge) return;
      const proof = emptyProof(firstListedMethod(challenge, mode === 'kiosk'), 'Patient left phone at home');
      station.set({ lookup: { challenge, proof, enquiry } });
      toast.info('Verify patient ownership with SMS OTP, In-App Code, or QR.');
    },
    otherwise: (failure) => {
      if (!SUSPENSIONS.includes(getErrorCode(failure) ?? '')) return;
      station.set({ suspension: { accessError: classifyAccessError(failure), form } });
    },
  });
}

/** The server makes the account, and may open its walk-in in the same step. */
async function findOrCreate(phone: string, arrival: Arrival): Promise<Opening> {
  const { name } = arrival;
  const request = { phone, ...compact({ patientName: name, fullName: name }), ...visitFacts(arrival) };
  const answer = fieldsOf(await intakeCalls().careStationPatientLookup({ ...request, createIfMissing: true }));
  const record = fieldsOf(answer.patient);
  const joined = personName(record.firstName, record.lastName);
  const patient = {
    phone,
    patientName: text(record.fullName, joined, record.name, record.patientName, name.trim()) ?? 'Walk-In Patient',
    patientId: firstStr(record.userId, record.patientId, record.id),
  };
  const greeting = text(answer.greeting);
  const sessionId = text(answer.sessionId, answer.walkInId);
  if (sessionId) {
    return { greeting, session: sessionOf({ ...patient, sessionId, consultationId: text(answer.consultationId) }) };
  }
  const created = await createWalkIn(patient, arrival);
  return { ...created, greeting: created.greeting ?? greeting };
}
