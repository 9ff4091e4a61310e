import type { useAction } from '@/ui/useAction';

/** One write at a time for the whole prescription, each followed by a fresh reading of it. */
export type Desk = ReturnType<typeof useAction> & { reload: () => Promise<void> };
