/** What the server sends, before a reader has turned it into a record. */
export type Loose = Record<string, unknown>;

export const isRecord = (value: unknown): value is Loose =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The answer's fields; none when it is no record. */
export const fieldsOf = (answer: unknown): Loose => (isRecord(answer) ? answer : {});

/** The first value that is neither null nor absent: a false, a 0 or an empty text stands. */
export const present = <Value>(...values: Value[]): NonNullable<Value> | undefined =>
  values.find((value): value is NonNullable<Value> => value !== null && value !== undefined);

/** The first value that is set at all: false, 0 and the empty text are passed over. */
export const given = <Value>(...values: Value[]): NonNullable<Value> | undefined =>
  values.find((value): value is NonNullable<Value> => Boolean(value));

/** The first text that isn't blank, as it stands (not trimmed). */
export const text = (...values: unknown[]): string | undefined =>
  values.find((value): value is string => typeof value === 'string' && value.trim() !== '');

/** The answer itself when it is a list, else the first of the named fields that is one, else nothing in a list. */
export const listOf = (answer: unknown, ...keys: string[]): unknown[] =>
  [answer, ...keys.map((key) => fieldsOf(answer)[key])].find(Array.isArray) ?? [];
