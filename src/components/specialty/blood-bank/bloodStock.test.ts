import { datedAt, isAvailable, isExpired, isExpiring, needingAttention, readUnit, stockByGroup } from './bloodStock';

const unit = (unitId: string, status: string, hours?: number) =>
  readUnit(
    { unitId, status, label: { abo: 'O', rhD: 'negative' }, expiresAt: hours && Date.now() + hours * 3_600_000 },
    0,
  );

test('a unit whose bag names a day can be used until that day ends', () => {
  const read = readUnit({ unitId: 'u', status: 'available', expiresAt: '2026-12-27' }, 0);
  const at = (day: number, hour: number) => datedAt(new Date(2026, 11, day, hour).getTime())(read);
  expect([at(27, 23), at(28, 1)].map(isAvailable)).toEqual([true, false]);
});

test('each unit counts where its status and its expiry put it', () => {
  const read = [
    unit('screening', 'screening'),
    unit('today', 'available', 12),
    unit('expired', 'available', -1),
    unit('transfused', 'transfused', 50),
    unit('discarded', 'discarded', -30),
    unit('collected', 'collected'),
    unit('fresh', 'available', 97),
  ];
  const units = read.map(datedAt(Date.now()));
  const ids = (some: typeof units) => some.map(({ id }) => id);
  expect(ids(units.filter(isExpiring))).toEqual(['today', 'transfused']);
  expect(ids(units.filter(isExpired))).toEqual(['expired']);
  expect(ids(needingAttention(units))).toEqual(['expired', 'today', 'screening']);
  expect(stockByGroup(units)).toEqual([{ group: 'O−', total: 7, available: 2, screening: 2, expiring: 3 }]);

  // The list was read yesterday, and no answer has come since.
  const later = read.map(datedAt(Date.now() + 13 * 3_600_000));
  expect(ids(later.filter(isExpired))).toEqual(['today', 'expired']);
  expect(ids(later.filter(isAvailable))).toEqual(['fresh']);
});
