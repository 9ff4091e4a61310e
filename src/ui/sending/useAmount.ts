import { useState } from 'react';

import type { Once } from './Hand';
import { isChanged, type TypedOver } from './typedOver';
import { useAttempt } from './useAttempt';
import { useClosed } from './useClosed';
import { useKept } from './useKept';

/** What the person has typed, or that it has just been sent. */
type Held = TypedOver & { isSent?: boolean };

const NOTHING: Held | undefined = undefined;
const JUST_SENT = 'This was recorded a moment ago. To record more, enter an amount.';
const LOOK_FIRST =
  'This has changed. If you had sent your amount, it may have arrived, or somebody else has paid: look, then enter only what is still to be recorded.';

/**
 * A typed payment, and what it is reckoned `against`: a balance, or the payments so far. When that changes the field
 * empties and says so: somebody else may have paid, or what got no answer may have arrived. `proposed` stands there first,
 * and again once the balance shows what was sent. Closed with its sheet, it is given up unless it may have arrived.
 * `moveOn` is told once what got no answer may be what has changed the balance.
 *
 *     const amount = useAmount(`payment ${order.id}`, order.balance);
 *     <Input label="Amount" {...amount.bind} />
 *     run('pay', () => amount.send(() => ordersApi.pay(order.id, amount.value)));
 */
export function useAmount(subject: string, against: unknown, proposed = '', moveOn = () => {}) {
  const now = { text: proposed, over: JSON.stringify(against) };
  const [atFirst] = useState(now);
  const [held, setHeld] = useKept(subject, NOTHING);
  const opened = held?.isSent ? held : atFirst;
  const typed = held?.isSent && isChanged(held, now) ? undefined : held;
  const shown = typed ?? opened;
  // Nobody can tell whose payment has changed it: nothing is sent until somebody has looked.
  const isToBeLookedAt = !!shown.text && isChanged(shown, now);
  const hindrance = typed?.isSent ? JUST_SENT : isToBeLookedAt && LOOK_FIRST;
  // A new balance brings a new proposal; the former isn't made again once it was sent.
  const proposal = opened.over === undefined || isChanged(opened, now) ? now.text : opened.text;
  const value = isToBeLookedAt ? '' : (typed?.text ?? proposal);

  const attempt = useAttempt<TypedOver>(subject, (sent) => (isChanged(sent, now) ? Infinity : 0), moveOn);
  useClosed(subject, () => {
    if (!attempt.isSending()) setHeld((latest) => (latest?.isSent ? latest : attempt.lost));
  });
  const send = async <Answer>(write: (once: Once) => Promise<Answer>): Promise<Answer> => {
    if (hindrance) throw new Error(hindrance);
    const sent = { text: value, over: now.over };
    setHeld(sent);
    const answer = await attempt.send(sent, write);
    // What was typed since is another amount.
    setHeld((latest) => (latest === sent ? { text: '', over: now.over, isSent: true } : latest));
    return answer;
  };
  const set = (text: string) => setHeld({ text, over: now.over });
  return { value, set, bind: { value, onChangeText: set, ...(hindrance && { warning: hindrance }) }, send };
}
