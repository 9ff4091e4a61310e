/** The items of a field that is typed with commas between them. */
export const commaList = (typed: string): string[] =>
  typed
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean);
