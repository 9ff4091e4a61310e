import { useState } from 'react';

/**
 * What the person has changed in a set of settings and not yet saved, apart from the settings themselves: so they can be
 * read again meanwhile, and a save puts the changes over what a colleague has saved since.
 */
export function useEdits<Edits extends object>() {
  const [edits, setEdits] = useState<Partial<Edits>>({});
  const change = (more: Partial<Edits>) => setEdits((now) => ({ ...now, ...more }));
  /** Once they are saved. What has been changed since is not what was sent. */
  const clear = () => setEdits((now) => (now === edits ? {} : now));
  const discard = () => setEdits({});
  return { edits, change, clear, discard };
}
