import { isCollectable, isRedraw, type LabOrder } from '@/core/rules/lab/labOrder';

import { balanceOf } from '../front-desk/settlement';

/**
 * An order to be drawn stays as it was on opening, so that the version that is sent catches a colleague's change. Money
 * is none: what was paid at the desk meanwhile isn't asked for again, and holds no tube up.
 */
export function toDraw(opened: LabOrder, listed: LabOrder): LabOrder {
  const { gate, total, balanceDue, entityVersion } = listed;
  const isPaidSince = opened.gate.cleared !== gate.cleared || balanceOf(opened) !== balanceOf(listed);
  const isSameDraw = JSON.stringify(drawOf(opened)) === JSON.stringify(drawOf(listed));
  return {
    ...opened,
    ...{ gate, total, balanceDue },
    ...(isPaidSince && isSameDraw && { entityVersion }),
  };
}

const drawOf = (order: LabOrder) => [
  ...[order.patientId, order.testNames, order.accession, order.tubeCode, order.specimenKey],
  ...[isCollectable(order), isRedraw(order)],
];
