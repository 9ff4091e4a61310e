import { within } from '@/core/base/within';

/** Waits for work that must hold nobody for long, such as a list that is read again. It may fail. */
export async function briefly(work?: () => unknown, limitMs = 10_000): Promise<void> {
  const run = async () => void (await work?.());
  await within(limitMs, run(), () => new Error('It goes on by itself.')).catch(() => {});
}
