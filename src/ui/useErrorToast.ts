import { useEffect } from 'react';

import { toast } from './toast';

/** Tells a read's failure once, where what is on show has no place for it. */
export function useErrorToast(error: Error | null): void {
  useEffect(() => {
    if (error) toast.error(error.message);
  }, [error]);
}
