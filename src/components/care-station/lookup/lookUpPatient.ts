import { readChallenge, type PatientLookupChallenge } from '@/components/patient-identity/verification/lookup';
import { emptyProof, firstListedMethod } from '@/components/patient-identity/verification/proof';
import { getErrorCode, isRefusal } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { classifyAccessError } from '@/core/data/accessErrors';
import { personName } from '@/core/rules/names';
import { firstStr } from '@/core/rules/words';
import { compact } from '@/ui/sending/useFields';
import { toast } from '@/ui/toast';

import { intakeCalls } from '../station/identity';
import { mayLeave } from '../station/mayLeave';
import { sessionOf, type NewAccount } from '../station/session';
import type { Station } from '../station/station';
import { formOnShow, type Registration } from '../station/stationState';
import { ageProblem, visitFacts, type Arrival } from '../walk-ins/arrival';
import { createWalkIn, newcomer, openWalkInSessionForPatient, type Opening } from './openSession';

const SUSPENSIONS = ['ACCOUNT_SUSPENDED', 'ACCOUNT_BANNED'];
const NEEDS_NAME = 'No account found for this phone. Enter your Full Name to register as a new walk-in.';

/** A phone with an account has to be proved; one without becomes a new walk-in. */
export function handlePatientLookup(station: Station): void {
  const { mode } = station.get();
  const form = formOnShow(station.get());
  const arrival = station.get()[form];
  const enquiry = { form, typed: arrival, isOwn: mode === 'kiosk' };
  const phone = arrival.phone.trim();
  const isServed = station.stillServing();
  const isCurrent = station.stillTheirTurn();

  const open = async (begun: Registration) => {
    const isSure = await mayLeave(station, 'switch');
    return isSure && isServed() && isCurrent() ? { opening: await register(station, begun) } : {};
  };
  const lookUp = async (): Promise<{ challenge?: PatientLookupChallenge; opening?: Opening }> => {
    station.set({ suspension: null });
    const begun = station.get().registering;
    if (begun && isSamePerson(begun.enquiry.typed, arrival)) return open(begun);
    const challenge = readChallenge(await intakeCalls().lookupChallenge({ phone, mode, sendOtp: true }));
    if (challenge) return { challenge };
    // A wrong digit finds nobody, too: it must not make a nameless account on somebody else's phone. An emergency can't wait
    // for a name.
    if (!arrival.name.trim() && (enquiry.isOwn || arrival.triage !== 'emergency')) throw new Error(NEEDS_NAME);
    return open({ enquiry });
  };

  void station.act('lookup', lookUp, {
    check: () =>
      (!phone && 'Enter the patient phone number to look up or create their record') || ageProblem(arrival.age),
    isCurrent,
    fail: 'Could not look up or create patient session',
    then: ({ challenge, opening }) => {
      if (opening) openWalkInSessionForPatient(station, opening, enquiry, { byPatient: enquiry.isOwn });
      if (!challenge) return;
      const proof = emptyProof(firstListedMethod(challenge, mode === 'kiosk'), 'Patient left phone at home');
      station.set({ lookup: { challenge, proof, enquiry } });
      toast.info('Verify patient ownership with SMS OTP, In-App Code, or QR.');
    },
    otherwise: (failure) => {
      if (isRefusal(failure)) station.set({ registering: null });
      if (!SUSPENSIONS.includes(getErrorCode(failure) ?? '')) return;
      station.set({ suspension: { accessError: classifyAccessError(failure), enquiry } });
    },
  });
}

const isSamePerson = (one: Arrival, other: Arrival) =>
  one.phone.trim() === other.phone.trim() && one.name.trim() === other.name.trim();

/** Sends the same again for whom a first try had no answer: a new look-up would find the account that it has made. */
async function register(station: Station, begun: Registration): Promise<Opening> {
  const { typed, isOwn } = begun.enquiry;
  const known = { patientName: typed.name.trim(), phone: typed.phone.trim() };
  station.set({ registering: begun });
  if (isOwn) return createWalkIn(known, typed);

  const { patient, greeting, session } = begun.account ?? (await findOrCreate(known.phone, typed));
  if (session) return { session, greeting };
  // Another newcomer may have begun since: this account isn't theirs.
  station.set((now) =>
    now.registering === begun ? { registering: { ...begun, account: { patient, greeting } } } : now,
  );
  const created = await createWalkIn(patient, typed);
  return { ...created, greeting: created.greeting ?? greeting };
}

/** The server makes the account, and may open its walk-in in the same step. */
async function findOrCreate(phone: string, arrival: Arrival): Promise<NewAccount> {
  const { name } = arrival;
  const names = compact({ patientName: name, fullName: name });
  const request = { phone, ...names, ...visitFacts(arrival), createIfMissing: true };
  const answer = fieldsOf(await newcomer.send(() => intakeCalls().careStationPatientLookup(request), request));
  const record = fieldsOf(answer.patient);
  const joined = personName(record.firstName, record.lastName);
  const patient = {
    phone,
    patientName: text(record.fullName, joined, record.name, record.patientName, name.trim()) ?? 'Walk-In Patient',
    patientId: firstStr(record.userId, record.patientId, record.id),
  };
  const sessionId = text(answer.sessionId, answer.walkInId);
  return {
    patient,
    greeting: text(answer.greeting),
    session: sessionId ? sessionOf({ ...patient, sessionId, consultationId: text(answer.consultationId) }) : undefined,
  };
}
