import { Caption } from '@/ui/Caption';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { Thread } from '@/ui/Thread';

import { useBusy, useStation, useStationState } from '../station/station';
import type { IntakeProgress } from './conversation';
import { formatGapDomainLabel } from './gapLabels';
import { ReplyRow } from './ReplyRow';
import { handleSendIntakeChat } from './sendIntakeChat';

const WORDS = {
  kiosk: { label: 'Your reply', placeholder: 'Describe your symptoms, duration, medications...' },
  assisted: { label: "Enter patient's response", placeholder: "Type patient's symptom history..." },
};

/** The assistant asks; the patient answers, or staff for them. */
export function IntakeChat() {
  const station = useStation();
  const mode = useStationState((state) => state.mode);
  const transcript = useStationState((state) => state.transcript);
  const progress = useStationState((state) => state.progress);
  const unheard = useStationState((state) => state.unheard);
  const openTurn = useStationState((state) => state.openTurn);
  const isSending = useBusy('chat');

  const messages = transcript.map(({ sender, text, ...line }, place) => ({
    ...line,
    id: String(place),
    message: text,
    sent: sender !== 'ai',
  }));
  const isClosing = /anything else/i.test(transcript.at(-1)?.text ?? '');
  const stillOpen = stillOpenOf(progress, mode === 'kiosk');

  const send = () => handleSendIntakeChat(station);
  const sayNo = () => handleSendIntakeChat(station, { message: 'No, nothing else' });
  const skip = () =>
    handleSendIntakeChat(station, {
      message: 'Skip this question',
      action: 'skip_question',
      skipDomain: progress.currentDomain ?? progress.missingDomains[0],
    });

  return (
    <Thread messages={messages} follow="always" maxHeight={340}>
      {!!unheard && (
        <Notice
          tone="danger"
          text={unheard}
          note={openTurn ? `“${openTurn.message}”` : undefined}
          button={openTurn ? { label: 'Send again', onPress: send } : undefined}
        />
      )}
      <ReplyRow draft="reply" {...WORDS[mode]} isSending={isSending} onSend={send} />
      {!progress.isCompleted && (
        <SmallButtons
          variant="outline"
          disabled={isSending || openTurn !== null}
          buttons={[
            isClosing && { label: 'No, nothing else', onPress: sayNo },
            { label: 'Skip / Unable to answer', onPress: skip },
          ]}
        />
      )}
      {!progress.isCompleted && !!stillOpen && <Caption text={stillOpen} numberOfLines={2} />}
    </Thread>
  );
}

/** A patient is told the next few questions; staff all that is open. */
function stillOpenOf({ missingDomains, gaps }: IntakeProgress, isKiosk: boolean): string | false {
  const missing = missingDomains.map(formatGapDomainLabel);
  const open = isKiosk ? missing.slice(0, 3) : gaps.length ? gaps : missing;
  return open.length > 0 && `${isKiosk ? 'Remaining' : 'Gaps'}: ${open.join(', ')}`;
}
