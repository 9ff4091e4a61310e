/** Wallets, payouts and the credit book. */
import { foundIn, Refusal, type Area, type Asked } from '../../api';
import { FACILITIES } from '../../people';
import { debtors, defer, type Debtor } from '../../records/debtors';
import { now } from '../../records/when';
import { addTransaction, totalsOf, walletOf } from '../../records/wallets';
import { kept, type World } from '../../world';
import { outsidePage } from '../outside';

/** Top-ups that were begun, by their reference. Here every one is paid. */
const unverified = kept(() => new Map<string, number>());

/**
 * Gives a copy with the age added, so the age is worked out anew for each answer and never stored
 * on the debtor.
 */
function withAge(debtor: Debtor) {
  // 86,400,000 is the number of milliseconds in a day; a day that has only begun does not count.
  const agingDays = Math.floor((Date.now() - Date.parse(debtor.oldestDebtDate)) / 86_400_000);
  // Each bracket spans 30 days and takes its lower bound: 45 days give index 1 and '30-60d', while
  // exactly 60 give '60-90d'. From 90 days the index runs past the list and the fallback applies.
  return { ...debtor, agingDays, agingBracket: ['<30d', '30-60d', '60-90d'][Math.floor(agingDays / 30)] ?? '90d+' };
}

/**
 * Hands back the kept debtor, which lets the payment route write to it.
 */
const debtorOf = ({ param }: Asked, world: World) =>
  foundIn(debtors(world), ({ debtorId }) => debtorId === param('id'), 'Credit account');

/**
 * The list of wallets leaves out the central facility, compared by identity with its entry in
 * FACILITIES. Transactions are cut to the first 20 unless a limit is given. For debtors the
 * sourceType filter is optional, and onlyOpen works only as the text 'true'.
 */
export const moneyArea: Area = {
  'GET /facility-wallets': (_, world) =>
    Object.values(FACILITIES)
      .filter((site) => site !== FACILITIES.central)
      .map(({ id, name }) => ({ facilityId: id, facilityName: name, balance: totalsOf(walletOf(world, id)).balance })),
  'GET /facility-wallets/:id': ({ param }, world) => totalsOf(walletOf(world, param('id'))),
  'GET /facility-wallets/:id/transactions': ({ param, query }, world) =>
    walletOf(world, param('id')).transactions.slice(0, Number(query.limit ?? 20)),
  'POST /facility-wallets/:id/fund': ({ body }, world) => {
    // A top-up takes two calls. This one only notes the amount under a new reference; the wallet's
    // balance changes when that reference is verified.
    const txRef = world.newId('top-up');
    unverified(world).set(txRef, Number(body.amount));
    return { txRef, authorizationUrl: outsidePage('payment') };
  },
  'GET /facility-wallets/:id/fund/verify/:txRef': ({ param }, world) => {
    // Undefined for a reference that was never begun or has been verified before.
    const amount = unverified(world).get(param('txRef'));
    // Without a remembered amount nothing is credited, yet the answer below still reports the
    // wallet's present totals.
    if (amount) addTransaction(world, param('id'), amount, 'Top-up');
    // Forgetting the reference is what makes a repeated verification harmless: the second call
    // finds no amount and adds no second top-up.
    unverified(world).delete(param('txRef'));
    return { status: 'successful', ...totalsOf(walletOf(world, param('id'))) };
  },
  'GET /facility-wallets/:id/bank-accounts': ({ param }, world) => walletOf(world, param('id')).bankAccounts,
  'POST /facility-wallets/:id/bank-accounts': ({ param, body }, world) => {
    // The array is the wallet's own, so the push below reaches the wallet without assigning it
    // back.
    const { bankAccounts, withdrawals } = walletOf(world, param('id'));
    const number = String(body.accountNumber);
    // Checked before the other accounts lose their default mark, so a refused number changes
    // nothing.
    if (number.length !== 10) throw new Refusal(400, 'The bank knows no account of this number.');
    // Keeps at most one default: the mark is taken from all the others before the new account is
    // added with it.
    if (body.isDefault) for (const other of bankAccounts) other.isDefault = false;
    // Only the last four digits are kept, so 0123456789 is stored as ******6789.
    bankAccounts.push({
      accountId: world.newId('account'),
      accountName: `${withdrawals.at(-1)?.accountName} LTD`,
      bankCode: String(body.bankCode),
      bankName: body.bankName ? String(body.bankName) : undefined,
      accountNumberMasked: `******${number.slice(-4)}`,
      verified: true,
      isDefault: body.isDefault === true,
    });
    // The account pushed just now is the last one.
    return bankAccounts.at(-1);
  },
  'DELETE /facility-wallets/:id/bank-accounts/:accountId': ({ param }, world) => {
    // The wallet itself is needed here, because filtering makes a new array that has to be put
    // back on it.
    const wallet = walletOf(world, param('id'));
    wallet.bankAccounts = wallet.bankAccounts.filter(({ accountId }) => accountId !== param('accountId'));
    return {};
  },

  'GET /withdrawals/config': () => ({ minimum: 5000, fee: 100 }),
  'GET /withdrawals/facility/:id': ({ param }, world) => walletOf(world, param('id')).withdrawals,
  'POST /withdrawals': ({ body }, world) => {
    const wallet = walletOf(world, String(body.facilityId));
    const amount = Number(body.amount);
    // Paying out the whole balance is allowed. This must run before the payout is booked, since
    // the booking lowers the balance.
    if (amount > totalsOf(wallet).balance) throw new Refusal(400, 'The wallet does not hold that much.');
    const accountName =
      wallet.bankAccounts.find(({ accountId }) => accountId === body.bankAccountId)?.accountName ??
      String(body.accountName);
    // The money leaves the wallet at once as a negative transaction, even though the payout itself
    // starts as pending.
    addTransaction(world, wallet.facilityId, -amount, 'Payout');
    wallet.withdrawals.unshift({
      withdrawalId: world.newId('payout'),
      amount,
      accountName,
      status: 'pending',
      createdAt: now(),
    });
    // New payouts go to the front, so the first one is the one just made.
    return wallet.withdrawals[0];
  },

  'GET /pos/debtors': ({ query }, world) =>
    debtors(world)
      .filter(
        ({ facilityId, sourceType }) =>
          facilityId === query.facilityId && (!query.sourceType || sourceType === query.sourceType),
      )
      .filter(({ outstandingBalance }) => query.onlyOpen !== 'true' || outstandingBalance > 0)
      .map(withAge),
  'POST /pos/debtors': ({ body }, world) =>
    defer(world, {
      facilityId: String(body.facilityId),
      sourceType: String(body.sourceType),
      customerName: String(body.customerName),
      customerPhone: String(body.customerPhone),
      dueDate: body.dueDate ? String(body.dueDate) : undefined,
      item: (body.items as Debtor['items'])[0]?.name ?? '',
      amount: Number(body.creditAmount),
    }),
  'POST /pos/debtors/:id/payments': (asked, world) => {
    const debtor = debtorOf(asked, world);
    const amount = Number(asked.body.amount);
    // A payment of exactly what is owed passes and leaves 0, after which onlyOpen no longer lists
    // the debtor.
    if (amount > debtor.outstandingBalance) throw new Refusal(400, 'That is more than is owed.');
    debtor.payments.push({ amount, paymentMethod: String(asked.body.paymentMethod), paidAt: now() });
    // Both sums are worked out from the old values before either is written, so paid and
    // outstanding together stay the same. With 10,000 open, a payment of 4000 leaves 6000.
    return Object.assign(debtor, {
      totalPaid: debtor.totalPaid + amount,
      outstandingBalance: debtor.outstandingBalance - amount,
    });
  },
  'POST /pos/debtors/:id/whatsapp-slip': (asked, world) => {
    // Only composes the text for the caller to send; nothing is sent or recorded here.
    const { customerName, outstandingBalance, sharedBillUrl } = debtorOf(asked, world);
    return { whatsappText: `Dear ${customerName}, ₦${outstandingBalance} is still open. Pay online: ${sharedBillUrl}` };
  },
};
