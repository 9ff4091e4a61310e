import { resolveDiagnosticOrderDebtorId, resolveDiagnosticOrderDue } from './diagnosticBilling';

test.each<[order: unknown, due: number]>([
  [undefined, 0],
  [{ balanceDue: 0, totalAmount: 5000 }, 0],
  [{ balanceDue: 0.125 }, 0.13],
  [{ balanceDue: 'soon' }, 0],
  [{ billing: { amount: 300, amountPaid: 120.5 }, totalAmount: 5000 }, 179.5],
  [{ billing: { amount: 300, paidAmount: 500 } }, 0],
  [{ billing: {}, totalAmount: '5000' }, 5000],
])('of %j is owed %d', (order, due) => {
  expect(resolveDiagnosticOrderDue(order)).toBe(due);
});

test.each<[order: unknown, account: string | null]>([
  [{ debtorId: '', billing: { creditAccountId: ' C-9 ' } }, 'C-9'],
  [{ creditAccountId: 'C-1', billing: { debtorId: 12 } }, '12'],
  [{}, null],
])('%j is billed to %s', (order, account) => {
  expect(resolveDiagnosticOrderDebtorId(order)).toBe(account);
});
