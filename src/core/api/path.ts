export type Id = string | number;

/** A path whose every placeholder stays one segment, whatever the identifier holds. */
export const path = (texts: TemplateStringsArray, ...ids: Id[]): string =>
  texts.reduce((before, text, index) => before + encodeURIComponent(String(ids[index - 1])) + text);
