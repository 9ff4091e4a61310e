import { getErrorMessage } from '@/core/api/errors';
import { listOf } from '@/core/base/readers';
import { toast } from '@/ui/toast';

/** Suggestions for an `Autocomplete`. A failure is said, so that nobody takes it for "the catalogue has no such thing". */
export const catalogueSearch =
  <Entry>(ask: (typed: string) => Promise<unknown>, read: (entry: unknown) => Entry[], fail: string) =>
  (typed: string): Promise<Entry[]> =>
    ask(typed).then(
      (answer) => listOf(answer).flatMap(read),
      (failure: unknown) => {
        toast.error(getErrorMessage(failure, fail));
        throw failure;
      },
    );
