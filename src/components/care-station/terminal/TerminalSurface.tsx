import { useEffect } from 'react';

import { usePoll } from '@/core/data/usePoll';
import { formatDoctorName } from '@/core/rules/names';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAttempt } from '@/ui/sending/useAttempt';
import { timesIn, withoutSent } from '@/ui/sending/useDraft';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { StatusBadge, type StatusBadgeProps } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Thread } from '@/ui/Thread';

import { handleCreateHandoff } from '../handoff/toDoctor';
import { ReplyRow } from '../intake/ReplyRow';
import { ClearStationButton } from '../station/ClearStationButton';
import { intakeCalls } from '../station/identity';
import type { CareStationSession } from '../station/session';
import { useBusy, useStation } from '../station/station';
import { RapidTestHoldingCard } from './RapidTestHoldingCard';
import { readTerminal, type TerminalSession } from './terminal';

/** Where the patient waits for a doctor and talks to them, on this device. */
export function TerminalSurface({ session }: { session: CareStationSession }) {
  const station = useStation();
  const terminalId = session.consultationId;
  const load = async () => readTerminal(await intakeCalls().getTerminalSession(terminalId));
  const { data, refresh, stale, updatedAt } = usePoll(load, { interval: 5_000, pollKey: terminalId, focused: true });
  const isHandingOff = useBusy('handoff');
  const terminal = data ?? readTerminal({});
  const isTesting = terminal.isTesting || (terminal.status ?? session.status) === 'diagnostics';

  // The doctor may ask for the same order again, and its new cassettes need their own ten minutes and readings.
  const { set } = station;
  const isBenchFree = !!data && !isTesting;
  useEffect(() => {
    if (isBenchFree) set({ incubation: null });
  }, [set, isBenchFree]);

  return (
    <Card gap="md">
      {stale && <StaleBadge lastUpdatedAt={updatedAt} stale />}
      {isTesting ? (
        <RapidTests terminal={terminal} refresh={refresh} />
      ) : (
        <DoctorChat session={session} terminal={terminal} isRead={!!data} refresh={refresh} />
      )}
      <Row equal={240}>
        <Button
          label="📱 Transfer to My Phone (Get 6-Digit Code)"
          variant="outline"
          size="sm"
          loading={isHandingOff}
          onPress={() => handleCreateHandoff(station)}
        />
        <ClearStationButton label="Finish & Clear Station for Next Patient" variant="danger" endTerminal />
      </Row>
    </Card>
  );
}

interface VariantProps {
  terminal: TerminalSession;
  refresh: () => Promise<void>;
}

interface DoctorChatProps extends VariantProps {
  session: CareStationSession;
  /** False while nobody knows yet what the thread says already. */
  isRead: boolean;
}

function DoctorChat({ session, terminal, isRead, refresh }: DoctorChatProps) {
  const { get, set, act } = useStation();
  const isSending = useBusy('message');
  const { doctorName, status } = terminal;
  const messages = terminal.messages.map((message) => ({
    ...message,
    senderName: message.sent ? session.maskedName : (message.senderName ?? doctorName ?? 'Doctor'),
  }));

  /** What was typed meanwhile stays. */
  const forget = (sent: string) =>
    set(({ terminalMessage }) => ({ terminalMessage: withoutSent(terminalMessage, sent, '') }));
  const own = messages.map(({ sent, message }) => sent && message);
  const attempt = useAttempt<string>(
    `terminal ${session.consultationId}`,
    (text) => (isRead ? timesIn(own, text) : undefined),
    forget,
  );

  const handleSendTerminalMessage = () => {
    const typed = get().terminalMessage;
    if (!typed.trim()) return;
    const send = () => intakeCalls().sendTerminalMessage(session.consultationId, { content: typed.trim() });
    void act('message', () => attempt.send(typed, send), {
      fail: 'Could not send message to doctor',
      refresh,
      then: () => forget(typed),
    });
  };

  const waiting = (
    <Stack align="center" top="3xl" bottom="3xl">
      <Text variant="label" center>{`🩺 Doctor Queue Active for ${session.maskedName}`}</Text>
      <Caption
        text="Your pre-consultation Hx intake & vitals have been delivered to the doctor. You can send additional notes below while you wait."
        center
      />
    </Stack>
  );
  return (
    <>
      <Heading
        title="🖥️ Station Consultation Terminal"
        caption={
          doctorName
            ? `Connected with ${formatDoctorName(doctorName, 'Doctor')}`
            : 'Waiting in priority queue — next available doctor will join here'
        }
        badge={{ status: status ?? session.status }}
      />
      <Thread messages={messages} instead={waiting} maxHeight={360}>
        <ReplyRow
          draft="terminalMessage"
          label="Message doctor"
          placeholder="Type a message or question for the doctor..."
          isSending={isSending}
          onSend={handleSendTerminalMessage}
        />
      </Thread>
    </>
  );
}

function RapidTests({ terminal: { order }, refresh }: VariantProps) {
  return (
    <>
      <Heading
        title="🧪 Rapid Diagnostic Test in Progress"
        caption="Doctor ordered on-site point-of-care rapid testing before finalizing treatment plan."
        badge={{ label: 'Rapid Tests', tone: 'warning' }}
      />
      {order ? (
        <RapidTestHoldingCard key={order.orderId} order={order} onResultsSubmitted={refresh} />
      ) : (
        <Notice
          tone="info"
          text="🧪 Proceed to Testing Bench"
          note="The remote doctor has requested on-site rapid diagnostic testing. Please proceed to the attendant or testing counter for sample collection."
          button={{ label: 'Refresh Order Status', onPress: () => void refresh() }}
        />
      )}
    </>
  );
}

/** Read out when it changes: the patient may not be looking when the doctor joins. */
const Heading = ({ title, caption, badge }: { title: string; caption: string; badge: StatusBadgeProps }) => (
  <Stack aria-live="polite">
    <CardHead isHeading title={title} caption={caption}>
      <StatusBadge {...badge} />
    </CardHead>
  </Stack>
);
