/** A text, and what stood on the record when it was typed or proposed. */
export interface TypedOver {
  text: string;
  over?: string;
}

/**
 * What becomes of a field when the record changes while its form is open: it follows until somebody types there, or it
 * stays as it stood on opening, for what a form only proposes, such as a new delivery's batch.
 */
export type IfChanged = 'follows' | 'stays';

/** What a field shows, and what is said beside it when the record has changed under its text. */
export function shownOf(
  typed: TypedOver | undefined,
  opened: TypedOver,
  now: TypedOver,
  ifChanged: IfChanged = 'follows',
): { value: string; note?: string } {
  if (!typed) return { value: ifChanged === 'stays' ? opened.text : now.text };
  const isNews = ifChanged === 'follows' && isChanged(typed, now) && now.text.trim() !== typed.text.trim();
  return { value: typed.text, ...(isNews && { note: `Changed meanwhile: ${now.text || 'now empty'}` }) };
}

/** What hasn't been read yet can't have changed. */
export const isChanged = (before: Partial<TypedOver>, now: TypedOver): boolean =>
  before.over !== undefined && now.over !== undefined && before.over !== now.over;

/** A text that is typed on still stands over what the record said at first. */
export const typeOver = (before: TypedOver | undefined, text: string, now: TypedOver) => ({
  text,
  over: before?.over ?? now.over,
});
