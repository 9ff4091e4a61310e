import { Linking } from 'react-native';
import { isOpenable, type LinkOptions } from './openable';

/** Opens a link outside the app: a page, a call, a mail. Tells whether that worked; never throws. */
export async function openLink(url: string, options?: LinkOptions): Promise<boolean> {
  if (!isOpenable(url, options)) return false;
  return Linking.openURL(url).then(
    () => true,
    () => false,
  );
}

/** Whether an app on this device takes such a link. Never throws. */
export const canOpenLink = async (url: string): Promise<boolean> =>
  isOpenable(url) && Linking.canOpenURL(url).catch(() => false);
