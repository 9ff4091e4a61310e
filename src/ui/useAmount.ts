import { useState } from 'react';

/**
 * A typed amount, which may rightly be sent twice alike. `seen` is what shows that one has arrived, such as the balance or
 * the payments so far: when it changes the field empties, so that nobody pays again what got no answer but did arrive.
 * `round` goes along to be compared: as long as nobody has typed anew, a second try is the same payment to the server.
 *
 *     const amount = useAmount(order.balance);
 *     <Input label="Amount" {...amount.bind} />
 *     ordersApi.pay(id, payment, amount.round)  // { compared: [payment, round] }
 */
export function useAmount(seen: unknown) {
  const now = JSON.stringify(seen);
  const [typed, setTyped] = useState({ text: '', round: now });
  // What hasn't been read yet can't have changed.
  const isCurrent = typed.round === undefined || now === undefined || typed.round === now;
  const value = isCurrent ? typed.text : '';
  const set = (text: string) => setTyped({ text, round: now });
  return { value, set, bind: { value, onChangeText: set }, round: typed.round };
}
