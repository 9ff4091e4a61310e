import { contextReasonProblem, filterChoices, toFacilityChoices, walletRowsToChoices } from './facilityChoices';
import { facilityFinanceCapsFor, financeFacilityId } from './financeCaps';

test.each<[user: object | null, rights: string]>([
  [
    { role: 'super_admin', facilityId: 'f' },
    'bankAccounts directory fund needsFacilityChoice readWallet readWithdrawals requestWithdrawal',
  ],
  [{ role: 'admin' }, 'bankAccounts directory fund needsFacilityChoice readWallet readWithdrawals requestWithdrawal'],
  [{ role: 'admin', adminLevel: 'group' }, ''],
  [{ role: 'admin', facilityId: 'f' }, 'bankAccounts fund readWallet readWithdrawals requestWithdrawal'],
  [{ role: 'pharmacy_admin', facilityId: 'f' }, 'bankAccounts fund readWallet readWithdrawals requestWithdrawal'],
  [{ role: 'pharmacy_admin' }, ''],
  [{ role: 'accountant' }, 'needsFacilityChoice readWallet readWithdrawals wallets'],
  [{ role: 'accountant', facilityId: 'f' }, 'readWallet readWithdrawals'],
  [{ role: 'nurse', facilityId: 'f' }, ''],
  [null, ''],
])('with facility money %j may: %s', (user, rights) => {
  const { chooserSource, ...caps } = facilityFinanceCapsFor(user);
  const held = Object.entries(caps).flatMap(([right, has]) => (has ? right : []));
  expect([...held, ...(chooserSource ? [chooserSource] : [])].sort().join(' ')).toBe(rights);
});

test('whose money is shown', () => {
  expect(financeFacilityId({ facilityId: 'own' }, { facilityId: 'chosen' })).toBe('own');
  expect(financeFacilityId({}, { facilityId: 'chosen' })).toBe('chosen');
  expect(financeFacilityId(null)).toBe('');
});

test('rows become choices', () => {
  const rows = [
    { id: 'f2', name: ' ', type: 'clinic' },
    { facilityId: 'f1', facilityName: ' Hope ' },
    { name: 'No id' },
    { id: 'f3', name: 'Alpha' },
  ];
  const choices = toFacilityChoices(rows);
  expect(choices.map(({ facilityId, name }) => name ?? facilityId)).toEqual(['Alpha', 'f2', 'Hope']);
  expect(filterChoices(choices, ' CLINIC ').map(({ facilityId }) => facilityId)).toEqual(['f2']);
  expect(filterChoices(choices, '  ')).toHaveLength(3);
  expect(toFacilityChoices({ rows })).toEqual([]);

  const wallets = [{ id: 'x', balance: 1 }, { facilityId: 'f9', balance: '1234567.5' }, { facilityId: 'f1' }];
  expect(walletRowsToChoices(wallets)).toEqual([
    { facilityId: 'f9', detail: 'Balance ₦1,234,567.5' },
    { facilityId: 'f1' },
  ]);
});

test('a reason is given, and kept short', () => {
  expect(contextReasonProblem('  ')).toMatch(/^Say why/);
  expect(contextReasonProblem(` ${'x'.repeat(500)} `)).toBeUndefined();
  expect(contextReasonProblem('x'.repeat(501))).toBe('Keep the reason under 500 characters.');
});
