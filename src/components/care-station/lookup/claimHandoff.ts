import { intakeApi } from '@/core/api/endpoints/intake';
import { fieldsOf, text } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

import { sessionOf } from '../station/session';
import type { Station } from '../station/station';
import { NO_WORK } from '../station/stationState';
import { NO_ARRIVAL } from '../walk-ins/arrival';

/** Takes over a patient from another bay by the code that they were given there. */
export function handleClaimHandoffCode(station: Station): void {
  const { claimCode, arrival, session: served, generation } = station.get();
  const code = claimCode.trim().toUpperCase();
  const typedPhone = arrival.phone.trim();

  const serve = (answer: unknown) => {
    const claimed = fieldsOf(answer);
    const sessionId = firstStr(claimed.sessionId) ?? code;
    // The form still holds who was served before: their phone and their complaint are not this patient's.
    const isAnother = served !== null && served.sessionId !== sessionId;
    const session = sessionOf({
      sessionId,
      consultationId: firstStr(claimed.consultationId),
      patientName: text(claimed.patientName),
      phone: text(claimed.phone) ?? (isAnother ? '' : typedPhone),
      status: text(claimed.status) ?? 'in_queue',
    });
    station.set({ ...(isAnother && { ...NO_WORK, arrival: NO_ARRIVAL }), session, generation: generation + 1 });
  };

  void station.act('claim', () => intakeApi.claimHandoff({ code, phone: text(typedPhone, served?.phone) }), {
    check: () => !code && 'Enter the 6-character handoff code',
    ok: `Handoff session ${code} claimed`,
    fail: 'Could not claim handoff code',
    then: serve,
  });
}
