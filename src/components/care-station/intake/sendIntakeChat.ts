import { EMPTY_HX } from '@/components/consult/history/nurseHx';
import { getErrorMessage, hasStatus, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { haptic } from '@/ui/haptic';
import { compact } from '@/ui/sending/useFields';

import { intakeCalls } from '../station/identity';
import type { Station } from '../station/station';
import { withEmergency } from '../station/stationState';
import { measuredVitals } from './walkInVitals';
import { assistantLine, progressAfter, replyText, type IntakeTranscriptEntry, type Turn } from './conversation';

export function handleSendIntakeChat(station: Station, shortcut?: Turn): void {
  const { session, mode, reply, openTurn, vitals, staffObservations } = station.get();
  // The assistant may have heard it and gone on: anything else would be taken for an answer to its next question.
  const turn = openTurn ?? shortcut ?? { message: reply.trim(), isTyped: true };
  const { isTyped, ...answer } = turn;
  if (!session || !answer.message) return;
  const line: IntakeTranscriptEntry = {
    sender: mode === 'kiosk' ? 'patient' : 'staff',
    senderName: mode === 'kiosk' ? session.maskedName : 'Assisted Intake',
    text: answer.message,
    timestamp: 'Now',
    isTyped,
  };

  const send = async () => {
    station.set((now) => ({
      transcript: [...now.transcript, line],
      reply: isTyped && !openTurn ? '' : now.reply,
      unheard: null,
      openTurn: null,
    }));
    const heard = fieldsOf(
      await intakeCalls().walkInChat(session.sessionId, {
        ...answer,
        careSettingType: 'hospital',
        ...compact({ vitals: measuredVitals(vitals.texts), staffObservations }),
      }),
    );
    // Also when the next patient has sat down: somebody must still come for this one.
    if (heard.emergencyDetected === true) station.set((now) => withEmergency(now, session.sessionId));
    return heard;
  };
  const hear = (heard: Loose) => {
    station.set(({ transcript, progress, savedHx }) => ({
      transcript: [...transcript, assistantLine(replyText(heard))],
      progress: progressAfter(progress, heard),
      // Where staff have saved a history, that is renewed with them.
      ...(savedHx === EMPTY_HX && { sentObservations: staffObservations }),
    }));
    if (heard.emergencyDetected !== true) return;
    haptic.error();
    station.set({ emergencySessionId: session.sessionId });
  };
  // Left in the conversation it would look sent, and nobody would come.
  const takeBack = (failure: unknown) => {
    station.set(({ transcript }) => ({ transcript: transcript.filter((one) => one !== line) }));
    // Over a text that the server can't cope with it fails each time: that one can be changed.
    if (isAmbiguousApiFailure(failure) && !hasStatus(failure, 500)) station.set({ openTurn: turn });
    else if (isTyped) station.set((now) => ({ reply: [answer.message, now.reply.trim()].filter(Boolean).join(' ') }));
  };
  void station.act('chat', send, {
    word: (failure) =>
      isAmbiguousApiFailure(failure) ? UNHEARD[mode] : getErrorMessage(failure, 'Could not send intake message'),
    say: (unheard) => station.set({ unheard }),
    on: answer,
    then: hear,
    otherwise: takeBack,
  });
}

const UNHEARD = {
  kiosk: 'No answer came, so nobody may have read this. Send it again. If you feel unwell, tell somebody nearby now.',
  assisted: 'No answer came, so nobody may have read this. Send it again. In an emergency, call for help nearby now.',
};
