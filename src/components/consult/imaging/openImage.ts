import { isSafeExternalHttpUrl } from '@/core/rules/links';
import { openInAppBrowser } from '@/platform/inAppBrowser';
import { toast } from '@/ui/toast';

import type { RadiologyImage } from './radiologyResult';

export async function openImage({ link = '' }: RadiologyImage): Promise<void> {
  if (!isSafeExternalHttpUrl(link)) toast.error('Blocked unsafe or missing image URL');
  else if (!(await openInAppBrowser(link))) toast.error('Could not open image viewer');
}
