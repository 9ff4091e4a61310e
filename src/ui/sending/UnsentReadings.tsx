import { formatTime } from '@/core/rules/time';

import { SmallButtons } from '../lists/SmallButtons';
import { Notice } from '../Notice';

export interface UnsentReading {
  /** In epoch milliseconds. */
  at: number;
  /** What was measured. */
  words: string;
  send: () => unknown;
  discard: () => void;
  isSending: boolean;
}

/** What was measured and got no answer. It stays with its own time, and never goes along with what is measured now. */
export const UnsentReadings = ({ readings }: { readings: readonly UnsentReading[] }) =>
  readings.map(({ at, words, send, discard, isSending }, place) => (
    <Notice
      key={place}
      tone="warning"
      text={`Taken at ${formatTime(at)}`}
      note={`${words}. No answer came: it may have arrived.`}
    >
      <SmallButtons
        variant="outline"
        buttons={[
          { label: 'Send', onPress: () => void send(), loading: isSending },
          { label: 'Discard', onPress: discard, disabled: isSending },
        ]}
      />
    </Notice>
  ));
