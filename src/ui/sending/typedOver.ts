/** A text, and what stood on the record when it was typed or proposed. */
export interface TypedOver {
  text: string;
  over?: string;
}

/**
 * What becomes of a field when the record changes while its form is open: it follows until somebody types there; it stays
 * as it stood on opening, for what a form only proposes, such as a new delivery's batch; or it empties, as an amount does
 * once the balance has changed that it is reckoned against.
 */
export type IfChanged = 'follows' | 'stays' | 'empties';

const LOOK_FIRST =
  'This has changed. If you had sent your amount, it may have arrived, or somebody else has paid: look, then enter only what is still to be recorded.';

/** What a field shows, and what is said beside it when the record has changed under its text. */
export function shownOf(
  typed: TypedOver | undefined,
  opened: TypedOver,
  now: TypedOver,
  ifChanged: IfChanged = 'follows',
): { value: string; note?: string; fault?: string } {
  if (ifChanged === 'empties') {
    const held = typed ?? opened;
    // Nobody can tell whose payment has changed it: nothing is sent until somebody has looked.
    if (held.text && isChanged(held, now)) return { value: '', note: LOOK_FIRST, fault: LOOK_FIRST };
    // A new balance brings a new proposal; the former isn't made again once it was sent.
    const proposed = opened.over === undefined || isChanged(opened, now) ? now.text : opened.text;
    return { value: typed?.text ?? proposed };
  }
  if (!typed) return { value: ifChanged === 'stays' ? opened.text : now.text };
  const isNews = ifChanged === 'follows' && isChanged(typed, now) && now.text.trim() !== typed.text.trim();
  return { value: typed.text, ...(isNews && { note: `Changed meanwhile: ${now.text || 'now empty'}` }) };
}

/** What hasn't been read yet can't have changed. */
export const isChanged = (before: Partial<TypedOver>, now: TypedOver): boolean =>
  before.over !== undefined && now.over !== undefined && before.over !== now.over;

/** A text that is typed on still stands over what the record said at first; an amount is reckoned anew. */
export const typeOver = (before: TypedOver | undefined, text: string, now: TypedOver, ifChanged?: IfChanged) => ({
  text,
  over: ifChanged === 'empties' ? now.over : (before?.over ?? now.over),
});
