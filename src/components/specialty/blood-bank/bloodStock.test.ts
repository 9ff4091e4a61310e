import { isExpired, isExpiring, needingAttention, readUnit, stockByGroup } from './bloodStock';

const unit = (unitId: string, status: string, hours?: number) =>
  readUnit(
    { unitId, status, label: { abo: 'O', rhD: 'negative' }, expiresAt: hours && Date.now() + hours * 3_600_000 },
    0,
  );

test('each unit counts where its status and its expiry put it', () => {
  const units = [
    unit('screening', 'screening'),
    unit('today', 'available', 12),
    unit('expired', 'available', -1),
    unit('transfused', 'transfused', 50),
    unit('discarded', 'discarded', -30),
    unit('collected', 'collected'),
    unit('fresh', 'available', 97),
  ];
  const ids = (some: typeof units) => some.map(({ id }) => id);
  expect(ids(units.filter(isExpiring))).toEqual(['today', 'transfused']);
  expect(ids(units.filter(isExpired))).toEqual(['expired']);
  expect(ids(needingAttention(units))).toEqual(['expired', 'today', 'screening']);
  expect(stockByGroup(units)).toEqual([{ group: 'O−', total: 7, available: 3, screening: 2, expiring: 3 }]);
});
