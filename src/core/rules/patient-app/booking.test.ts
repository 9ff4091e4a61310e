import { addCalendarDays, confirmLine, format12h, groupSlotsByPeriod, isoDateInZone, quickChips } from './booking';

test('days are those of Lagos, and of the calendar', () => {
  const late = new Date('2024-03-10T23:30:00Z');
  expect([isoDateInZone(late), isoDateInZone(late, 'Nowhere/Land')]).toEqual(['2024-03-11', '2024-03-10']);
  expect([addCalendarDays('2024-03-01', -1), addCalendarDays('2024-12-31', 1)]).toEqual(['2024-02-29', '2025-01-01']);
});

test('times and the confirmation read as people say them', () => {
  expect(['00:05', '12:00', '24:00', 'soon'].map(format12h)).toEqual(['12:05 AM', '12:00 PM', '12:00 AM', 'soon']);
  expect(['Dr. Obi', 'Drake Obi', ' '].map((name) => confirmLine('2025-02-03', '13:07', name))).toEqual([
    'Mon 3 Feb, 1:07 PM with Dr. Obi',
    'Mon 3 Feb, 1:07 PM with Dr Drake Obi',
    'Mon 3 Feb, 1:07 PM',
  ]);
});

test('only free slots are grouped and offered', () => {
  const slots = [
    { date: '2025-02-06', startTime: '09:00' },
    { date: '2025-02-04', startTime: '09:00', available: false },
    { date: '2025-02-03', startTime: '17:00' },
    { date: '2025-02-03', startTime: '11:59' },
    null,
  ];
  expect(groupSlotsByPeriod(slots, '2025-02-03').map(({ label }) => label)).toEqual(['Morning', 'Evening']);
  expect(quickChips(slots, '2025-02-03')).toMatchObject([
    { key: 'next', slot: { startTime: '11:59' } },
    { key: 'today' },
    { key: 'week', date: '2025-02-06' },
  ]);
});
