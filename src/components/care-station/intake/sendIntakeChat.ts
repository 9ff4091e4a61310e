import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { haptic } from '@/ui/haptic';
import { compact } from '@/ui/useFields';

import { intakeCalls } from '../station/identity';
import type { Station } from '../station/station';
import { withEmergency } from '../station/stationState';
import { measuredVitals } from './bedsideVitals';
import { assistantLine, progressAfter, replyText, type IntakeTranscriptEntry } from './conversation';

/** An answer that is given by a button, and leaves what is being typed alone. */
interface Shortcut {
  messageOverride?: string;
  action?: 'skip_question';
  skipDomain?: string;
}

export function handleSendIntakeChat(station: Station, { messageOverride, ...skip }: Shortcut = {}): void {
  const { session, mode, reply, vitals, staffObservations } = station.get();
  const message = (messageOverride ?? reply).trim();
  if (!session || !message) return;
  const line: IntakeTranscriptEntry = {
    sender: mode === 'kiosk' ? 'patient' : 'staff',
    senderName: mode === 'kiosk' ? session.maskedName : 'Assisted Intake',
    text: message,
    timestamp: 'Now',
  };

  const send = async () => {
    station.set(({ transcript }) => ({
      transcript: [...transcript, line],
      reply: messageOverride ? reply : '',
      unheard: null,
    }));
    const turn = fieldsOf(
      await intakeCalls().walkInChat(session.sessionId, {
        message,
        careSettingType: 'hospital',
        ...compact({ vitals: measuredVitals(vitals.texts), ...skip, staffObservations }),
      }),
    );
    // Also when the next patient has sat down: somebody must still come for this one.
    if (turn.emergencyDetected === true) station.set((now) => withEmergency(now, session.sessionId));
    return turn;
  };
  const hear = (turn: Loose) => {
    station.set(({ transcript, progress }) => ({
      transcript: [...transcript, assistantLine(replyText(turn))],
      progress: progressAfter(progress, turn),
    }));
    if (turn.emergencyDetected !== true) return;
    haptic.error();
    station.set({ emergencySessionId: session.sessionId });
  };
  // Left in the conversation it would look sent, and nobody would come.
  const takeBack = () =>
    station.set((now) => ({
      transcript: now.transcript.filter((one) => one !== line),
      reply: messageOverride ? now.reply : [message, now.reply.trim()].filter(Boolean).join(' '),
    }));
  void station.act('chat', send, {
    word: (failure) =>
      isAmbiguousApiFailure(failure) ? UNHEARD[mode] : getErrorMessage(failure, 'Could not send intake message'),
    say: (unheard) => station.set({ unheard }),
    on: message,
    then: hear,
    otherwise: takeBack,
  });
}

const UNHEARD = {
  kiosk: 'No answer came, so nobody may have read this. Send it again. If you feel unwell, tell somebody nearby now.',
  assisted: 'No answer came, so nobody may have read this. Send it again. In an emergency, call for help nearby now.',
};
