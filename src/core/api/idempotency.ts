import { randomId } from '@/platform/randomId';

/** A fresh key for one attempt at a write that must not happen twice, named after its purpose. */
export const newIdempotencyKey = (prefix: string): string => `${prefix}_${randomId()}`.replace(/[^\w.:-]/g, '-');
