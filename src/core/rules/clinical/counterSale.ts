/** Whether a medicine may be sold over a counter, by the regulator's register: one rule wherever a pack is checked. */
import { fieldsOf, type Loose, text } from '@/core/base/readers';

import { firstStr } from '../words';

/** The worst that the answer says: flagged as counterfeit, known to nobody, only with a prescription, or free to sell. */
export type CounterVerdict = 'counterfeit' | 'none' | 'restricted' | 'cleared';

export function judgeCounterSale(check: Loose) {
  const product = fieldsOf(check.productDetails);
  const { allowedAtPpmvCounter: isAllowed } = fieldsOf(check.ppmvCounterGate);
  const classes = [check.drugSchedule, check.drugClass, product.drugClass].map(wordOf);
  const isControlled = classes.includes('controlled');
  const isPrescribed = isControlled || classes.includes('pom');
  // An answer that says nothing clears nothing.
  const isSilent =
    !firstStr(product.brandName, check.brandName, product.genericName) &&
    !classes.some(Boolean) &&
    typeof isAllowed !== 'boolean';
  const isUnknown = check.noMedicineDetected === true || check.detectedCategory === 'none' || isSilent;

  const verdictOf = (): CounterVerdict => {
    if (wordOf(check.authenticityStatus) === 'counterfeit_flagged') return 'counterfeit';
    if (isUnknown) return 'none';
    return isPrescribed || isAllowed === false ? 'restricted' : 'cleared';
  };
  const verdict = verdictOf();
  return {
    verdict,
    isControlled,
    /** What a linked prescription opens: no counter may sell more than its licence allows. */
    isOpenToPrescription: verdict === 'restricted' && !isControlled && isAllowed !== false,
  };
}

const wordOf = (value: unknown) => text(value)?.trim().toLowerCase();
