import { useInView } from '@/core/data/useInView';
import { useNow } from '@/ui/useNow';

/** The time for "5m ago" and for deadlines: a poll that brings nothing new draws nothing, yet time goes on. */
export const useMinute = (): number => useNow(30_000, useInView().focused);
