/*
 * Checks how waits are worded and how ticket pages are joined.
 */
import { formatWaitMinutes, mergeTicketPages } from './careDesk';

test.each([
  [-1, '—'],
  [NaN, '—'],
  ['5', '—'],
  [null, '—'],
  [0.4, '0 min'],
  [59.5, '1 h'],
  [61, '1 h 1 min'],
  [1510, '25 h 10 min'],
])('a wait of %s minutes reads %s', (minutes, text) => {
  expect(formatWaitMinutes(minutes)).toBe(text);
});

test('a further page adds only tickets that are not listed yet, and those without an id', () => {
  const [a, b, c, nameless] = [{ ticketId: 'a' }, { ticketId: 'b' }, { ticketId: 'c' }, {}];
  // Ticket b stays once, in its first place; the nameless one appears twice because nothing
  // identifies it.
  expect(mergeTicketPages([a, b, nameless], [b, c, nameless])).toEqual([a, b, nameless, c, nameless]);
});
