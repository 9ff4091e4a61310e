/*
 * Runs a practice's working pages: dashboard, settings, earnings and invites. Visits are tied to a
 * practice by facilityId, and earnings are derived from them. No route here settles a visit as it
 * ends; walletAt adds the missing credits whenever a page reads the wallet, so money must be read
 * through it to be up to date.
 */
import { found, type Area } from '../../api';
import { practiceOf, type Practice } from '../../records/practices';
import { asConsultation, CLOSED, visits } from '../../records/visits';
import { totalsOf, walletOf } from '../../records/wallets';
import { daysAgo, now } from '../../records/when';
import type { World } from '../../world';

/**
 * A practice's id serves as the facilityId of its visits. The panel routes use this too, so a
 * change here also alters their consultation counts.
 */
export const visitsAt = (world: World, { profile }: Practice) =>
  visits(world).filter(({ facilityId }) => facilityId === profile.practiceId);

/** Each completed consultation is credited once, less the platform's tenth. */
function walletAt(world: World, practice: Practice) {
  const wallet = walletOf(world, practice.profile.practiceId);
  for (const { consultationId: id, status, servicePrice, createdAt } of visitsAt(world, practice)) {
    // The credit takes the consultation's id as its own, and that is how a later read knows the
    // visit was settled. Giving credits fresh ids would pay the same visit again on every read.
    if (status !== 'completed' || wallet.transactions.some((transaction) => transaction.id === id)) continue;
    const fee = Number(servicePrice ?? 0);
    // A fee of 20000 credits 18000. A visit without a price still gets a credit, of 0, and so
    // counts as settled.
    const amount = fee * 0.9;
    const settled = { id, amount, createdAt, settlementBreakdown: { fee, credited: amount } };
    wallet.transactions.push({ ...settled, type: 'credit', description: 'Consultation settled' });
  }
  // Sorts the stored list in place, newest first, so the ledger needs no sorting of its own.
  wallet.transactions.sort((one, other) => other.createdAt.localeCompare(one.createdAt));
  return wallet;
}

/**
 * The ledger shows amounts without their sign, so a client has to tell money in from money out by
 * the other fields of the transaction.
 */
export const workspaceRoutes: Area = {
  'GET /practice/:id/dashboard': (asked, world) => {
    const practice = practiceOf(asked, world);
    // Open means any status not listed in CLOSED, so a new status counts as upcoming until it is
    // added there.
    const open = visitsAt(world, practice).filter(({ status }) => !CLOSED.includes(status));
    return {
      wallet: totalsOf(walletAt(world, practice)),
      panelCount: practice.members.filter(({ status }) => status === 'active').length,
      unacknowledgedResults: practice.results.filter(({ acknowledged }) => !acknowledged).length,
      upcomingConsultCount: open.length,
      upcomingConsults: open.map(asConsultation),
    };
  },
  'GET /practice/:id/settings': (asked, world) => ({ ...practiceOf(asked, world).settings, canEdit: true }),
  'PUT /practice/:id/settings': (asked, world) => Object.assign(practiceOf(asked, world).settings, asked.body),

  'GET /practice/:id/earnings': (asked, world) => {
    const practice = practiceOf(asked, world);
    const wallet = walletAt(world, practice);
    // Taken after walletAt has added new credits; totals taken earlier would miss visits completed
    // since the last read.
    const totals = totalsOf(wallet);
    return {
      wallet: totals,
      totals: {
        settled: totals.totalCredits,
        settledConsultations: visitsAt(world, practice).filter(({ status }) => status === 'completed').length,
        withdrawn: wallet.withdrawals.reduce((sum, { amount }) => sum + amount, 0),
      },
    };
  },
  'GET /practice/:id/earnings/ledger': (asked, world) =>
    walletAt(world, practiceOf(asked, world)).transactions.map(({ id, amount, ...transaction }) => ({
      ...transaction,
      transactionId: id,
      amount: Math.abs(amount),
    })),
  'GET /practice/:id/earnings/withdrawals': (asked, world) =>
    walletAt(world, practiceOf(asked, world)).withdrawals.map((withdrawal) => ({
      ...withdrawal,
      netAmount: withdrawal.amount,
      accountNumberLast4: '4821',
      walletDebited: true,
    })),

  'GET /practice/:id/invites': (asked, world) =>
    practiceOf(asked, world).invites.map((invite) => ({ ...invite, usable: !invite.revoked })),
  'GET /practice/:id/invites/analytics': (asked, world) => {
    const practice = practiceOf(asked, world);
    const joined = practice.invites.reduce((sum, { usedCount }) => sum + usedCount, 0);
    // Counts different patients, not visits, so three visits by one patient add 1. It takes in
    // anyone seen at the practice, whether or not an invite brought them.
    const converted = new Set(visitsAt(world, practice).map(({ patientId }) => patientId)).size;
    // The opened figure is not tracked but worked out as twice the joined one: 4 joined shows 8
    // opened.
    return { sent: practice.invites.length, opened: joined * 2, joined, converted };
  },
  'POST /practice/:id/invites': (asked, world) => {
    // Taken out of the body so that it is not stored on the invite; only the date worked out from
    // it is.
    const { expiresInDays = 30, ...wanted } = asked.body;
    // A request may replace maxUses, but the fields after the spread are fixed here, so a new
    // invite starts unused and not revoked. A negative daysAgo points ahead: by default the invite
    // ends in 30 days.
    const invite = {
      maxUses: 50,
      ...wanted,
      inviteId: world.newId('invite'),
      usedCount: 0,
      revoked: false,
      createdAt: now(),
      expiresAt: daysAgo(-Number(expiresInDays)),
    };
    practiceOf(asked, world).invites.unshift(invite);
    return { invite, inviteUrl: `https://quenmara.example/practice/join/${world.newId('key')}` };
  },
  'POST /practice/:id/invites/:inviteId/revoke': (asked, world) => {
    const invite = practiceOf(asked, world).invites.find(({ inviteId }) => inviteId === asked.param('inviteId'));
    // The invite stays in the list, where usable is worked out from this flag, and it still counts
    // as sent in the analytics.
    return Object.assign(found(invite, 'Invite'), { revoked: true });
  },
};
