/*
 * Fits the shared dispensing flow to the prescription's own screen by supplying its words and its
 * reactions to a refusal or a success. A refusal is first sorted by obstacleOf, which then decides
 * both the message and the sheet to show.
 */
import { getErrorMessage } from '@/core/api/errors';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { goBackOr } from '@/ui/screens/goBackOr';
import { toast } from '@/ui/toast';

import { type Dispensed, itemsOf } from '../dispensing/dispense';
import { obstacleOf, refusalWords } from '../dispensing/refusals';
import type { Dispense } from '../dispensing/selection';
import { useDispensing } from '../dispensing/useDispensing';
import type { Desk } from './desk';

/** Dispensing from the prescription's own screen, which is where an identity is checked, too. */
export const useDeskDispensing = (rx: Prescription, desk: Desk & { isGone: boolean; onDispensed: () => void }) =>
  useDispensing(rx, {
    ...desk,
    newsOf,
    // A refusal for the code is an error only if one was typed. Without an otpCode it gives null,
    // and onRefused shows the code sheet.
    wordsOf: (failure, { body }) => {
      if (obstacleOf(failure) === 'code') return body.otpCode ? 'Invalid OTP, try again' : null;
      return isAlreadyDispensed(failure) ? null : refusalWords(failure);
    },
    // An 'other' refusal with a typed otpCode calls no show at all, while a conflict calls it
    // without a sheet name.
    onRefused: (failure, { body }, { show }) => {
      const obstacle = obstacleOf(failure);
      if (obstacle === 'code') show('code');
      else if (obstacle === 'physicalId') show('id');
      // Only a typed code is worth another try from its sheet.
      else if (obstacle !== 'other' || !body.otpCode) show();
      if (isAlreadyDispensed(failure)) toast.info('Already dispensed');
    },
    // Only a dispense kept on the device leaves the screen; one that was sent stays on it.
    leave: ({ queued }) => queued && goBackOr('/(tabs)'),
  });

/**
 * A conflict can have other causes, so the message has to say it as well, in upper or lower case.
 */
const isAlreadyDispensed = (failure: unknown): boolean =>
  obstacleOf(failure) === 'conflict' && /already dispensed/i.test(getErrorMessage(failure));

/**
 * Queued is tested before the payment mode, so a full cash dispense kept offline reads 'Saved
 * offline — will sync', not 'Dispensed'.
 */
function newsOf({ kind, body }: Dispense, { queued }: Dispensed): string {
  if (kind === 'partial') {
    return queued ? `Partial dispense (${itemsOf(body)}) saved offline — will sync` : 'Partial dispense recorded';
  }
  if (queued) return 'Saved offline — will sync';
  return body.paymentMode === 'cash' ? 'Dispensed' : 'Dispensed on Credit / Pay Later';
}
