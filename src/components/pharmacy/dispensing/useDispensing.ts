import { useRef, useState } from 'react';

import { getErrorMessage } from '@/core/api/errors';
import type { Prescription } from '@/core/rules/clinical/prescription';
import type { AccessRefusal } from '@/ui/AccessErrorState';
import { goBackOr } from '@/ui/goBackOr';
import { toast } from '@/ui/toast';

import type { Desk } from '../prescription/desk';
import { bannerOf, NEEDS_CONNECTION, type Obstacle, obstacleOf, tierOf } from './refusals';
import {
  type Dispense,
  type Dispensed,
  itemsOf,
  type RemainderPrescription,
  useDispenser,
  withCode,
} from './useDispenser';

export type Dispensing = ReturnType<typeof useDispensing>;

/**
 * A dispense from its button to its record. Where the server asks for the patient's code or ID first, the very request
 * that it refused is held, and goes out again once that is there.
 */
export function useDispensing(rx: Prescription, { run, reload }: Desk, onDispensed: () => void) {
  const dispenser = useDispenser();
  const [sheet, setSheet] = useState<'partial' | 'code' | 'id'>();
  const [code, setCode] = useState('');
  const [banner, setBanner] = useState<AccessRefusal>();
  const [toldTier, setToldTier] = useState(0);
  const [remainder, setRemainder] = useState<RemainderPrescription>();
  // The ID check answers late, and must then know whether the pharmacist has given the dispense up meanwhile.
  const held = useRef<{ dispense: Dispense; obstacle: Obstacle }>(undefined);

  const submit = (dispense: Dispense) => {
    const mayWait = !rx.requiresOtp && !dispense.body.otpCode;
    const send = () => {
      setBanner(undefined);
      held.current = undefined;
      return dispenser(rx.id, dispense, { mayWait });
    };
    void run('dispense', send, {
      ok: (outcome) => newsOf(dispense, outcome),
      word: () => null,
      otherwise: (failure) => handleDispenseApiError(failure, dispense),
      then: (outcome) => {
        setSheet(undefined);
        setCode('');
        setRemainder(outcome.remainder);
        onDispensed();
        return outcome.queued ? goBackOr('/(tabs)') : reload();
      },
    });
  };

  const handleDispenseApiError = (failure: unknown, dispense: Dispense) => {
    const obstacle = obstacleOf(failure);
    const standing = bannerOf(failure);
    const message = standing?.message ?? getErrorMessage(failure);
    held.current = { dispense, obstacle };
    setBanner(standing);
    if (obstacle === 'noAnswer') return toast.error(NEEDS_CONNECTION);
    if (obstacle === 'code') {
      setSheet('code');
      return dispense.body.otpCode && toast.error('Invalid OTP, try again');
    }
    if (obstacle === 'physicalId') {
      setToldTier(tierOf(failure));
      setSheet('id');
    } else if (obstacle !== 'other' || !dispense.body.otpCode) {
      // Only a typed code is worth another try from its sheet.
      setSheet(undefined);
    }
    if (obstacle === 'conflict') void reload();
    if (obstacle === 'conflict' && /already dispensed/i.test(message)) toast.info('Already dispensed');
    else toast.error(message);
  };

  return {
    sheet,
    banner,
    remainder,
    code,
    setCode,
    tier: toldTier || rx.verificationTier,
    submit,
    open: (which: 'partial' | 'id') => {
      held.current = undefined;
      setSheet(which);
    },
    close: () => {
      held.current = undefined;
      setSheet(undefined);
    },
    closeRemainder: () => setRemainder(undefined),
    confirmCode: (typed: string) => held.current && submit(withCode(held.current.dispense, typed)),
    onVerified: () => {
      setBanner(undefined);
      setToldTier(0);
      if (held.current?.obstacle === 'physicalId') submit(held.current.dispense);
      else void reload();
    },
    // The check may end when its sheet has long made way for another.
    closeIdCheck: () => {
      if (held.current?.obstacle === 'physicalId') held.current = undefined;
      setSheet((now) => (now === 'id' ? undefined : now));
    },
  };
}

function newsOf({ kind, body }: Dispense, { queued }: Dispensed): string {
  if (kind === 'partial') {
    return queued ? `Partial dispense (${itemsOf(body)}) saved offline — will sync` : 'Partial dispense recorded';
  }
  if (queued) return 'Saved offline — will sync';
  return body.paymentMode === 'cash' ? 'Dispensed' : 'Dispensed on Credit / Pay Later';
}
