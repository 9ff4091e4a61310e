import { ApiError } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';

export interface StepUpOptions {
  /** False: what was refused isn't run again once the person has confirmed; `onConfirmed` is called instead. */
  replay?: boolean;
  onConfirmed?: () => void;
}

/** Keeps a refused action until the person has proved that it is them. */
export type Park = (replay: () => Promise<void>, mfaRequired: boolean) => void;

/** The server wants a fresh proof of who is there before it does this. */
export const isReauthRequired = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && failure.status === 403 && failure.code === 'REAUTH_REQUIRED';

export function isMfaReauthRequired(failure: unknown): boolean {
  if (!isReauthRequired(failure)) return false;
  const data = fieldsOf(failure.data);
  return data.mfaRequired === true || fieldsOf(data.error).mfaRequired === true;
}

/** Runs an action and what follows its success; where the server first wants a fresh proof, both are parked. */
export async function runProtected<Answer>(
  action: () => Promise<Answer>,
  then: ((answer: Answer) => unknown) | undefined,
  { replay = true, onConfirmed }: StepUpOptions = {},
  park: Park,
): Promise<'done' | 'reauth_required'> {
  let done: { answer: Answer } | undefined;
  const run = async () => {
    // When only what follows was refused, the action itself isn't done twice.
    done ??= { answer: await action() };
    await then?.(done.answer);
  };
  try {
    await run();
    return 'done';
  } catch (failure) {
    if (!isReauthRequired(failure)) throw failure;
    park(replay ? run : async () => onConfirmed?.(), isMfaReauthRequired(failure));
    return 'reauth_required';
  }
}
