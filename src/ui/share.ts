import { type Shared, type SharedText, shareText } from '@/platform/share';

import { toast } from './toast';

/** The device's share sheet. Where there is none the text is copied, and the person is told. It may fail. */
export async function share(text: SharedText): Promise<Shared> {
  const outcome = await shareText(text);
  if (outcome === 'copied') toast.success('Copied. Paste it wherever you want to share it.');
  return outcome;
}
