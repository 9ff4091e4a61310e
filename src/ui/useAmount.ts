import { useState } from 'react';

/**
 * A typed amount, which may rightly be sent twice alike. `seen` is what shows that one has arrived, such as the balance or
 * the payments so far: when it changes, the field empties, so that nobody pays again what got no answer but did arrive.
 *
 *     const amount = useAmount(order.balance);
 *     <Input label="Amount" value={amount.value} onChangeText={amount.onChangeText} />
 */
export function useAmount(seen: unknown) {
  const over = JSON.stringify(seen);
  const [typed, setTyped] = useState({ text: '', over });
  return {
    value: typed.over === over ? typed.text : '',
    onChangeText: (text: string) => setTyped({ text, over }),
  };
}
