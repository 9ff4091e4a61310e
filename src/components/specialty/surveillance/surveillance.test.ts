import { byUrgency, readEntry, statutoryClock } from './surveillance';

const NOW = Date.parse('2027-01-10T12:00:00Z');
const inMinutes = (minutes: number) => NOW + minutes * 60_000;

const CLOCKS: [clocks: object, label?: string, tone?: string][] = [
  [{ dsnoDueAt: inMinutes(-2000), hardFlagAt: inMinutes(-1) }, '48h window passed', 'danger'],
  [{ dsnoDueAt: inMinutes(-1), hardFlagAt: inMinutes(900) }, '24h DSNO window passed', 'danger'],
  [{ dsnoDueAt: inMinutes(360) }, 'DSNO due in 6h', 'warning'],
  [{ dsnoDueAt: inMinutes(361) }, 'DSNO due in 6h 01m', 'info'],
  [{ dsnoDueAt: inMinutes(-3000), notifiedAt: inMinutes(-60) }, 'Notified 1h ago', 'success'],
  [{ hardFlagAt: inMinutes(5) }],
];

test('the worklist puts the overdue first, then what is owed, each under its clock', () => {
  const entries = CLOCKS.map(([clocks], place) => readEntry({ clocks }, place)).reverse();
  const shown = byUrgency(entries, NOW).map((entry) => statutoryClock(entry, NOW));
  expect(shown.map((clock) => [clock?.label, clock?.tone])).toEqual(CLOCKS.map(([, label, tone]) => [label, tone]));
});
