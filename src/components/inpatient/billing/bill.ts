import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { fieldsOf, isRecord, present, text, type Loose } from '@/core/base/readers';
import { round2 } from '@/core/rules/numbers';
import type { AdmissionIds } from '@/core/rules/ward/inpatientAdmission';

export type AdmissionClearance = ReturnType<typeof readClearance>;

/** The server's own balance wins, also when it is 0. Nobody is ever due less than nothing. */
export function computeAdmissionNetDue(answer: unknown) {
  const bill = fieldsOf(answer);
  const totalBill = round2(present(bill.totalAmount, bill.totalBill, bill.total));
  const totalPaid = round2(present(bill.totalPaid, bill.paidAmount, bill.depositsTotal));
  const balance = present(bill.netBalanceNgn, bill.balanceDue, bill.outstandingAmount) ?? totalBill - totalPaid;
  return { totalBill, totalPaid, netDue: Math.max(0, round2(balance)) };
}

export async function loadBill({ hospitalId, admissionId }: AdmissionIds) {
  const bill = await inpatientApi.getBill(hospitalId, admissionId);
  // There may be none yet. An answer of another form tells nothing: it is no ₦0.
  if (bill !== null && !isRecord(bill)) throw new Error();
  return { ...computeAdmissionNetDue(bill), debtorId: text(bill?.debtorId) };
}

/** The three desks that must let a patient go. */
export function readClearance(answer: Loose) {
  const gates = isRecord(answer.clearance) ? answer.clearance : answer;
  return {
    clinical: Boolean(present(gates.clinicalApproved, gates.clinicalCleared)),
    pharmacy: Boolean(present(gates.pharmacyApproved, gates.pharmacyCleared)),
    accounts: Boolean(present(gates.accountsApproved, gates.accountsCleared)),
    creditDeferred: Boolean(gates.creditDeferred),
    debtorId: text(gates.debtorId),
  };
}
