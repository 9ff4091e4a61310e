import { useState } from 'react';

/**
 * What the person has changed in a set of settings and not yet saved, apart from the settings themselves: so they can be
 * read again meanwhile, and a save puts the changes over what a colleague has saved since. `over` gives the settings with
 * such changes in them, once they have been read.
 */
export function useEdits<Edits extends object>(over: (edits: Partial<Edits>) => unknown) {
  const [edits, setEdits] = useState<Partial<Edits>>({});
  // What stands there by now may have been saved without an answer. Sent again later, it would undo a colleague's change.
  const stored = JSON.stringify(over({}));
  const isStored = stored !== undefined && stored === JSON.stringify(over(edits));
  if (isStored && Object.keys(edits).length) setEdits({});

  const change = (more: Partial<Edits>) => setEdits((now) => ({ ...now, ...more }));
  /** Once they are saved. What has been changed since is not what was sent. */
  const clear = () => setEdits((now) => (now === edits ? {} : now));
  const discard = () => setEdits({});
  return { edits, change, clear, discard };
}
