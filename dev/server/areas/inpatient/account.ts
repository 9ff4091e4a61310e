/*
 * Keeps the money side of an inpatient stay, from deposits and payments to clearance and
 * discharge. The routes find the admission through chartOf and change its account in place. What
 * is still due is worked out on demand and never stored. Clearance and discharge both pass through
 * one gate, which demands that the balance be paid or moved to the credit book first.
 */
import { Refusal, signedIn, type Area, type Asked } from '../../api';
import { nameOf } from '../../people';
import type { Admission } from '../../records/admissions';
import { addAppointment } from '../../records/appointments';
import { deferOnTerms } from '../../records/deferOnTerms';
import { now } from '../../records/when';
import type { World } from '../../world';
import { CHART, chartOf } from './asked';

/**
 * A deferred bill counts as nothing due, whatever was paid. Otherwise 100,000 with 30,000 paid
 * leaves 70,000, and paying too much gives 0 and not a negative sum.
 */
const dueOf = ({ account }: Admission) => (account.debtorId ? 0 : Math.max(0, account.total - account.paid));

function deferBalance(world: World, admission: Admission, terms: Asked['body']): void {
  const { stay, account } = admission;
  // Also stops a second deferral, because the debtorId set by the first makes the due amount 0.
  if (!dueOf(admission)) throw new Refusal(409, 'Nothing is left to defer');
  const bill = {
    facilityId: stay.facilityId,
    sourceType: 'inpatient_bill',
    sourceId: stay.admissionId,
    customerName: stay.patientName,
    item: 'Inpatient stay',
    amount: dueOf(admission),
  };
  // Set last, since the amount in the bill has to be read while the balance still counts as due.
  account.debtorId = deferOnTerms(world, bill, terms).debtorId;
}

/** Nobody is cleared or sent home while a balance is neither paid nor in the credit book. */
function settled(asked: Asked, world: World): Admission {
  const admission = chartOf(asked, world);
  if (!dueOf(admission)) return admission;
  // Without consent to defer, an open balance stops the caller before it has changed anything.
  if (!asked.body.deferBalanceToCredit) throw new Refusal(409, 'An outstanding balance remains');
  deferBalance(world, admission, asked.body);
  return admission;
}

/**
 * After a deferral the bill shows a net balance of 0 although totalPaid has not grown; debtorId
 * explains the difference.
 */
export const accountArea: Area = {
  [`GET ${CHART}/bill`]: (asked, world) => {
    const admission = chartOf(asked, world);
    const { total, paid, debtorId } = admission.account;
    return { totalAmount: total, totalPaid: paid, netBalanceNgn: dueOf(admission), debtorId };
  },
  [`GET ${CHART}/deposits`]: (asked, world) => ({ deposits: chartOf(asked, world).account.deposits }),
  [`GET ${CHART}/clearance`]: (asked, world) => {
    const admission = chartOf(asked, world);
    // Stays false until clearance is finalised. That one mark stands for both the clinical and the
    // pharmacy approval, while the accounts approval follows the balance.
    const { isFinalized = false, debtorId } = admission.account;
    return {
      clinicalApproved: isFinalized,
      pharmacyApproved: isFinalized,
      accountsApproved: !dueOf(admission),
      creditDeferred: !!debtorId,
    };
  },

  [`POST ${CHART}/deposits`]: (asked, world) => {
    const { account } = chartOf(asked, world);
    account.deposits.push(asked.body);
    // A deposit both joins the list and lowers what is due; a bill payment does only the latter.
    account.paid += Number(asked.body.amountNgn);
  },
  [`POST ${CHART}/bill/payment`]: (asked, world) => {
    chartOf(asked, world).account.paid += Number(asked.body.amount);
  },
  [`POST ${CHART}/bill/defer-credit`]: (asked, world) => deferBalance(world, chartOf(asked, world), asked.body),
  [`POST ${CHART}/clearance/finalize`]: (asked, world) => {
    // The mark is set only if settled returns, so clearance cannot be finalised over an open
    // balance.
    settled(asked, world).account.isFinalized = true;
  },

  [`PATCH ${CHART}/discharge`]: (asked, world) => {
    // Comes first, so a refused discharge books no follow-up and leaves the stay as it is.
    const { stay } = settled(asked, world);
    const { summary, followUpInstructions, dischargeDisposition, conditionAtDischarge } = asked.body;
    const { date, startTime, notes } = asked.body.followUpAppointment as Record<string, string>;
    // The time is read at an offset of one hour ahead of UTC, so 09:00 is stored as 08:00 UTC. An
    // unreadable date throws here, before the stay is marked as discharged.
    addAppointment(world, {
      facilityId: stay.facilityId,
      patientId: stay.patientId,
      doctorId: stay.attendingDoctorId,
      startAt: new Date(`${date}T${startTime}+01:00`).toISOString(),
      reason: String(notes),
    });
    return Object.assign(stay, {
      status: 'discharged',
      dischargedAt: now(),
      dischargedByName: nameOf(signedIn(asked)),
      dischargeSummary: summary,
      followUpInstructions,
      dischargeDisposition,
      conditionAtDischarge,
      documentNumber: world.newId('DS'),
    });
  },
};
