import { ApiError, getErrorMessage, hasStatus } from '@/core/api/errors';
import { fieldsOf, present, text } from '@/core/base/readers';
import { classifyAccessError } from '@/core/data/accessErrors';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { labelOf } from '@/core/rules/words';
import type { AccessRefusal } from '@/ui/AccessErrorState';

import { isAwaitingClearance, isUpForReview } from '../status';

/** What stands in the way of a dispense. */
export type Obstacle = 'code' | 'physicalId' | 'verification' | 'suspension' | 'conflict' | 'noAnswer' | 'other';

const BY_CODE: Record<string, Obstacle> = {
  CONTROLLED_MED_PHYSICAL_ID_REQUIRED: 'physicalId',
  VERIFICATION_TIER_1_REQUIRED: 'verification',
  CARE_VERIFICATION_REQUIRED: 'verification',
  ACCOUNT_SUSPENDED: 'suspension',
  ACCOUNT_BANNED: 'suspension',
};

/** Why a dispense that got no answer doesn't wait on the device. */
export const needsConnection = (rx: Prescription): string =>
  `No connection — this dispense needs ${isAwaitingClearance(rx) || isUpForReview(rx) ? "the pharmacist's clearance" : 'the patient code'}, so it cannot be saved offline. Try again when you are back online.`;

export function obstacleOf(failure: unknown): Obstacle {
  if (!(failure instanceof ApiError)) return 'other';
  if (hasStatus(failure, 0)) return 'noAnswer';
  if (hasStatus(failure, 400, 403) && detailOf(failure, 'requiresOtp') === true) return 'code';
  return labelOf(BY_CODE, codeOf(failure), failure.status === 409 ? 'conflict' : 'other');
}

/** The patient's tier, where a refusal tells it. */
export function tierOf(failure: unknown): number {
  const tier = detailOf(failure, 'verificationTier');
  return typeof tier === 'number' ? tier : 0;
}

/** What stays above the prescription after a refusal that pressing again won't change. */
export function bannerOf(failure: unknown): AccessRefusal | undefined {
  const message = getErrorMessage(failure);
  switch (obstacleOf(failure)) {
    case 'physicalId':
      return {
        kind: 'permission',
        title: 'Physical ID verification required',
        message: getErrorMessage(
          failure,
          'Physical government ID verification (Tier 2+) is required before controlled medication fulfillment.',
        ),
      };
    case 'verification':
      return {
        kind: 'permission',
        title: 'Patient verification required (Tier 1)',
        message,
        actionHref: '/patient-verify',
        actionLabel: 'Verify Patient',
      };
    case 'suspension': {
      const known = classifyAccessError(failure);
      const title = codeOf(failure) === 'ACCOUNT_BANNED' ? 'Account permanently suspended' : 'Account suspended';
      return known && !known.silent ? known : { kind: 'permission', title, message };
    }
    default:
      return undefined;
  }
}

export const refusalWords = (failure: unknown, fallback?: string): string =>
  bannerOf(failure)?.message ?? getErrorMessage(failure, fallback);

const codeOf = (failure: unknown) => text(fieldsOf(failure).code, detailOf(failure, 'code'));

/** A refusal's body holds its details at the top, under `data`, or with its `error`. */
function detailOf(failure: unknown, name: string): unknown {
  const body = fieldsOf(fieldsOf(failure).data);
  const error = fieldsOf(body.error);
  return present(body[name], fieldsOf(body.data)[name], error[name], fieldsOf(error.details)[name]);
}
