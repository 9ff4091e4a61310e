import { settle, type SettlementForm } from './settlement';

const DEBTOR = { customerName: 'Ada Obi', customerPhone: '0803' };
const FORM = { tender: 'cash', amount: '', reference: ' R1 ', clientAccountId: '', depositTender: 'bank_transfer' };
const of = (form: Partial<SettlementForm>, balance = 8000) =>
  settle(balance, { ...FORM, terms: { ...DEBTOR, waivePayLaterFee: true }, ...form });

test.each<[form: Partial<SettlementForm>, entries: object[], isWaived?: true]>([
  [{ amount: '8000' }, [{ tender: 'cash', amountNgn: 8000 }]],
  [{ amount: '9000', deferredTender: 'credit', terms: {} }, [{ tender: 'cash', amountNgn: 9000 }]],
  [
    { tender: 'pos_card', amount: '7800.9', deferredTender: 'credit' },
    [
      { tender: 'pos_card', amountNgn: 7800.9, posRrn: 'R1' },
      { tender: 'credit', amountNgn: 199.1, ...DEBTOR },
    ],
    true,
  ],
  [{ tender: 'pay_later' }, [{ tender: 'pay_later', amountNgn: 8000, ...DEBTOR }], true],
  [
    { tender: 'pay_later', amount: '2000' },
    [
      { tender: 'bank_transfer', amountNgn: 2000 },
      { tender: 'pay_later', amountNgn: 6000, ...DEBTOR },
    ],
    true,
  ],
  [
    { tender: 'b2b_credit', amount: '8000', clientAccountId: ' acct ' },
    [{ tender: 'b2b_credit', amountNgn: 8000, clientAccountId: 'acct' }],
  ],
])('%j is recorded', (form, entries, waivePayLaterFee = undefined) => {
  expect(of(form).fault).toBeUndefined();
  expect(of(form).payment).toEqual({ entries, waivePayLaterFee });
});

test.each<[form: Partial<SettlementForm>, balance: number, fault: RegExp]>([
  [{ amount: '8,000' }, 8000, /valid amount/],
  [{ tender: 'credit', amount: '2,000' }, 8000, /valid amount/],
  [{ amount: '0' }, 8000, /valid amount/],
  [{ tender: 'credit', amount: '8000' }, 8000, /covers the full bill/],
  [{ tender: 'credit' }, 0, /greater than ₦0/],
  [{ tender: 'credit', terms: { customerName: 'Ada' } }, 8000, /required for Credit/],
  [{ tender: 'b2b_credit', amount: '1' }, 8000, /client account/],
  [{ amount: '1', deferredTender: 'credit', terms: {} }, 8000, /required to defer/],
])('%j of %d is refused', (form, balance, fault) => expect(of(form, balance).fault).toMatch(fault));
