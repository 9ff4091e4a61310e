import { fieldsOf } from '@/core/base/readers';
import { haptic } from '@/ui/haptic';
import { compact } from '@/ui/useFields';

import { intakeCalls } from '../station/identity';
import type { Station } from '../station/station';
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

  const send = () => {
    station.set(({ transcript }) => ({ transcript: [...transcript, line], reply: messageOverride ? reply : '' }));
    return intakeCalls().walkInChat(session.sessionId, {
      message,
      careSettingType: 'hospital',
      ...compact({ vitals: measuredVitals(vitals.texts), ...skip, staffObservations }),
    });
  };
  const hear = (answer: unknown) => {
    const turn = fieldsOf(answer);
    station.set(({ transcript, progress }) => ({
      transcript: [...transcript, assistantLine(replyText(turn))],
      progress: progressAfter(progress, turn),
    }));
    if (turn.emergencyDetected !== true) return;
    haptic.error();
    station.set({ emergencySessionId: session.sessionId });
  };
  void station.act('chat', send, { fail: 'Could not send intake message', then: hear });
}
