import { openLink } from '@/platform/links';
import { haptic } from '@/ui/haptic';
import { share } from '@/ui/share';
import { toast } from '@/ui/toast';

const INVITATION =
  'Join my practice on Quenmara so I can look after your care and see your records. Tap this link to join:';

export const inviteMessage = (address: string, practiceName?: string): string =>
  `${practiceName ? `${practiceName}: ` : ''}${INVITATION} ${address}`;

const tellUnshared = () => toast.error('Could not open sharing. Long-press the link to copy it.');

export const shareAnywhere = (message: string): Promise<void> => share({ message }).then(haptic.success, tellUnshared);

/** On a device without the app, the share sheet takes its place. */
export async function shareViaWhatsApp(message: string): Promise<void> {
  if (await openLink(`whatsapp://send?text=${encodeURIComponent(message)}`)) haptic.success();
  else await share({ message }).catch(tellUnshared);
}
