import { intakeApi } from '@/core/api/endpoints/intake';
import { fieldsOf, text } from '@/core/base/readers';
import { normalizePhone } from '@/core/rules/phone';
import { firstStr } from '@/core/rules/words';

import { mayLeave } from '../station/mayLeave';
import { sessionOf } from '../station/session';
import type { Station } from '../station/station';
import { NO_WORK, serving } from '../station/stationState';
import { NO_ARRIVAL } from '../walk-ins/arrival';

/** Takes over a patient from another bay by the code that they were given there. */
export async function handleClaimHandoffCode(station: Station): Promise<void> {
  const { claimCode, arrival, session: served } = station.get();
  const code = claimCode.trim().toUpperCase();
  if (code && !(await mayLeave(station, 'switch'))) return;
  const typedPhone = arrival.phone.trim();

  const serve = (answer: unknown) => {
    const claimed = fieldsOf(answer);
    const sessionId = firstStr(claimed.sessionId) ?? code;
    const isServed = served?.sessionId === sessionId;
    const claimedPhone = text(claimed.phone);
    const isTyped = !served && !!typedPhone && isSamePhone(claimedPhone ?? typedPhone, typedPhone);
    const session = sessionOf({
      sessionId,
      consultationId: firstStr(claimed.consultationId),
      patientName: text(claimed.patientName),
      phone: claimedPhone ?? (isServed || isTyped ? typedPhone : ''),
      status: text(claimed.status) ?? 'in_queue',
      isOpenedElsewhere: isServed ? served.isOpenedElsewhere : true,
    });
    // Else the form holds somebody else: their phone and their complaint are not this patient's.
    const theirs = isTyped ? arrival : { ...NO_ARRIVAL, phone: session.phone, name: text(claimed.patientName) ?? '' };
    station.set((now) => ({
      ...(!isServed && NO_WORK),
      ...serving(now, session, isServed ? now.served : theirs),
      isWithDoctor: claimed.status === 'in_queue' || (isServed && now.isWithDoctor),
    }));
  };

  await station.act('claim', () => intakeApi.claimHandoff({ code, phone: text(typedPhone, served?.phone) }), {
    check: () => !code && 'Enter the 6-character handoff code',
    isCurrent: station.stillTheirTurn(),
    ok: `Handoff session ${code} claimed`,
    fail: 'Could not claim handoff code',
    then: serve,
  });
}

const isSamePhone = (one: string, other: string) => normalizePhone(one) === normalizePhone(other);
