import { isCollectable, isRedraw, type LabOrder } from '@/core/rules/lab/labOrder';

import { isPaidSince } from '../front-desk/settlement';

/**
 * An order to be drawn stays as it was on opening, so that the version that is sent catches a colleague's change. Two hold
 * no tube up: that it was received, and that it was paid for at the desk, where money isn't asked for again.
 */
export function toDraw(opened: LabOrder, listed: LabOrder): LabOrder {
  const { gate, total, balanceDue, entityVersion } = listed;
  const isSameDraw = JSON.stringify(drawOf(opened)) === JSON.stringify(drawOf(listed));
  const hasMovedOn = isPaidSince(opened, listed) || opened.status !== listed.status;
  return {
    ...opened,
    ...{ gate, total, balanceDue },
    ...(hasMovedOn && isSameDraw && { entityVersion }),
  };
}

const drawOf = (order: LabOrder) => [
  ...[order.patientId, order.testNames, order.accession, order.tubeCode, order.specimenKey],
  ...[isCollectable(order), isRedraw(order)],
];
