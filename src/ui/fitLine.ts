/**
 * The font size, at most `size`, at which a text stays on one line of `room` points: browsers don't shrink it by
 * themselves. `em` is how wide a letter of it is on average, as a part of its size.
 */
export const fitLine = (text: string, size: number, room: number, em: number): number =>
  room > 0 ? Math.min(size, room / (text.length * em)) : size;

/** What decides how narrow a text can be set without breaking a word. */
export const longestWord = (text: string): string =>
  text.split(/\s/).reduce((longest, word) => (word.length > longest.length ? word : longest));
