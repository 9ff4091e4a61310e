import { toast } from '../toast';
import type { Once } from './Hand';
import { type Seen, useAttempt } from './useAttempt';
import { useClosed } from './useClosed';
import { useKept } from './useKept';

const unseen = () => undefined;

/**
 * What a person types about one subject: it is there again when they come back, until it was sent. `seen` says how many
 * entries of their own show it: after a lost answer the draft is gone once there is one more.
 *
 *     const [note, setNote, sendNote] = useDraft(`note ${id}`, '', (text) => timesIn(ownNotes, text));
 *     run('note', () => sendNote(() => notesApi.add(id, note)));
 */
export function useDraft<Value>(subject: string | undefined, blank: Value, seen: Seen<Value> = unseen) {
  const [value, set] = useKept(subject, blank);
  const forget = (sent: Value) =>
    // Nothing is kept of what was sent whole: a record's own text stands there next as it is by then.
    set((now) => (now === sent && subject !== undefined ? (undefined as Value) : withoutSent(now, sent, blank)));
  const attempt = useAttempt(subject, seen, (sent: Value) => {
    forget(sent);
    // Fields that are suddenly empty would be filled in anew.
    toast.info('The first try has arrived after all.');
  });
  const send = <Answer>(write: (once: Once) => Promise<Answer>): Promise<Answer> =>
    attempt.send(value, async (once) => {
      const answer = await write(once);
      forget(value);
      return answer;
    });
  return [value, set, send, { ...attempt, forget }] as const;
}

/** The same for a sheet that is mounted for each opening: closing it gives up all but what may have arrived. */
export function useSheetDraft<Value>(subject: string | undefined, blank: Value, seen?: Seen<Value>) {
  const [value, set, send, { lost, isSending, isOpen }] = useDraft(subject, blank, seen);
  // Where nothing is kept, the next opening has its own blank. A success may close the sheet before `lost` is drawn anew.
  useClosed(subject, () => isSending() || set((isOpen() ? lost : undefined) as Value));
  return [value, set, send] as const;
}

/** How often a list shows a text, which is sent trimmed. */
export const timesIn = (listed: readonly unknown[] | undefined, text: string) =>
  listed?.filter((one) => one === text.trim()).length;

/** What was typed since stays: after the sent words, and in other fields. */
export function withoutSent<Value>(now: Value, sent: Partial<Value>, blank: Value): Value {
  if (now === sent) return blank;
  // All three are of one kind.
  if (typeof now === 'string') return rest(now, String(sent)) as Value;
  const [before, empty] = [sent, blank] as Record<string, unknown>[];
  const kept = Object.entries(now ?? {}).map(([name, typed]) => [
    name,
    typed === before?.[name] ? empty?.[name] : typed,
  ]);
  return Object.fromEntries(kept) as Value;
}

/** “Yes” is no part of “Yesterday”. */
function rest(typed: string, sent: string): string {
  const since = typed.slice(sent.length);
  return typed.startsWith(sent) && /^(\s|$)/.test(since) ? since.trimStart() : typed;
}
