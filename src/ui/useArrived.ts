import { useEffect, useEffectEvent } from 'react';

import { isAmbiguousApiFailure } from '@/core/api/errors';

import { useDraft } from './useDraft';

const NOTHING = { text: '', times: 0 };

/**
 * For text that waits in its field until it has been sent. A try without an answer may have arrived: once the list shows
 * it, `forget` takes it out of the field, and nobody sends it again unawares.
 *
 *     const attempt = useArrived(`note ${id}`, notes.map(({ body }) => body), () => setNote(''));
 *     await attempt(note, () => notesApi.add(id, note));
 */
export function useArrived(subject: string, listed: readonly unknown[], forget: (text: string) => void) {
  const [lost, setLost] = useDraft(`${subject} without an answer`, NOTHING);
  const timesListed = (text: string) => listed.filter((one) => one === text).length;
  const check = useEffectEvent(() => {
    if (!lost.text || timesListed(lost.text) <= lost.times) return;
    setLost(NOTHING);
    forget(lost.text);
  });
  useEffect(() => check(), [listed, lost]);

  return async <Answer>(text: string, send: () => Promise<Answer>): Promise<Answer> => {
    const times = timesListed(text);
    setLost(NOTHING);
    try {
      return await send();
    } catch (failure) {
      if (isAmbiguousApiFailure(failure)) setLost({ text, times });
      throw failure;
    }
  };
}
