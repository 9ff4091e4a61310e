import { useState } from 'react';

import { laboratoryApi, type PrintRelease } from '@/core/api/endpoints/laboratory';
import { ApiError, getErrorMessage } from '@/core/api/errors';
import { fieldsOf, isRecord, text } from '@/core/base/readers';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { firstStr } from '@/core/rules/words';
import type { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';

export type Printing = ReturnType<typeof usePrintRelease>;

interface PrintReleaseOptions {
  labId: string;
  order: LabOrder;
  action: ReturnType<typeof useAction>;
  /** After a print, answered or not: the next one is a reprint. */
  refresh: () => Promise<void>;
}

/** The second gate: an official print, which a balance holds back unless a supervisor lets it through. */
export function usePrintRelease({ labId, order, action: { run, busy }, refresh }: PrintReleaseOptions) {
  const form = useFields({ letterheadMode: 'digital_full', reprintReason: '', pin: '', overrideReason: '' });
  const [isOverriding, setOverriding] = useState(false);
  const [printed, setPrinted] = useState<ReturnType<typeof readPrint>>();
  const isReprint = order.printCount >= 1;
  const pin = form.fields.pin.trim();
  const reprintReason = form.fields.reprintReason.trim();

  const release: PrintRelease = {
    letterheadMode: form.fields.letterheadMode,
    ...(isReprint && { reprintReason }),
    ...(pin && {
      overridePin: pin,
      supervisorOverridePin: pin,
      overrideReason: form.fields.overrideReason.trim() || USUAL_REASON,
    }),
  };
  const authorize = () =>
    run('print', async () => readPrint(await laboratoryApi.printRelease(labId, order.id, release)), {
      check: () =>
        (isReprint && reprintReason.length < 3 && 'Enter a brief reason before issuing a reprint copy') ||
        (isOverriding && !pin && 'Enter the Supervisor Override PIN to unlock Gate #2 print release'),
      ok: ({ printMode }) => `Print release logged (${printMode})`,
      word: (failure) =>
        getErrorMessage(failure, isHeldBack(failure) ? HELD_BACK : 'Could not authorize print release'),
      buzz: 'success',
      then: (print) => {
        setPrinted(print);
        setOverriding(false);
      },
      refresh,
      otherwise: (failure) => isHeldBack(failure) && setOverriding(true),
    });

  return { form, isReprint, isOverriding, setOverriding, printed, authorize, isPrinting: busy('print') };
}

const USUAL_REASON = 'Supervisor print release override for balance-due credit order';
const HELD_BACK = 'Balance due blocks Gate #2 print — enter Supervisor Override PIN below';

function readPrint(answer: unknown) {
  const { data } = fieldsOf(answer);
  const { printMode, verifyUrl } = fieldsOf(isRecord(data) ? data : answer);
  return { printMode: firstStr(printMode) ?? 'ORIGINAL', verifyUrl: text(verifyUrl) };
}

function isHeldBack(failure: unknown): boolean {
  if (!(failure instanceof ApiError)) return false;
  const { code, error } = fieldsOf(failure.data);
  return failure.status === 402 || /BALANCE|PAYMENT|PIN/.test(text(code, fieldsOf(error).code, failure.code) ?? '');
}
