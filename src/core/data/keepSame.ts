import { isRecord, type Loose } from '@/core/base/readers';

/**
 * The new answer, in which every list and record that equals its former self is that former object: a row that hasn't
 * changed isn't drawn again. Rows are recognised by their `id`, or else by their place.
 */
export function keepSame<Answer>(former: unknown, answer: Answer): Answer;
export function keepSame(former: unknown, answer: unknown): unknown {
  if (Array.isArray(former) && Array.isArray(answer)) {
    const known = new Map(former.map((row, place) => [nameOf(row, place), row]));
    const rows = answer.map((row, place) => keepSame(known.get(nameOf(row, place)), row));
    return rows.length === former.length && rows.every((row, place) => Object.is(row, former[place])) ? former : rows;
  }
  if (isPlain(former) && isPlain(answer)) {
    const fields = Object.entries(answer).map(([name, value]) => [name, keepSame(former[name], value)] as const);
    const isSame =
      fields.length === Object.keys(former).length &&
      fields.every(([name, value]) => name in former && Object.is(value, former[name]));
    return isSame ? former : Object.fromEntries(fields);
  }
  return answer;
}

const nameOf = (row: unknown, place: number): unknown => (isRecord(row) && row.id) || place;

/** A date or an error is a record too, but its fields don't tell it from another. */
const isPlain = (value: unknown): value is Loose =>
  isRecord(value) && Object.getPrototypeOf(value) === Object.prototype;
