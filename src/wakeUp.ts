/*
 * Calls `wake` as soon as it is imported, without awaiting it.
 */
import { wake } from '@/core/session/wake';

void wake();
