import { Share } from 'react-native';

export interface SharedText {
  message: string;
  title?: string;
  /** Added to a message that doesn't hold it already. */
  url?: string;
}

export interface SharedFile {
  name: string;
  /** Such as "application/pdf". */
  type: string;
  base64: string;
  title?: string;
}

/** Where there is no share sheet, the text is copied. */
export type Shared = 'shared' | 'dismissed' | 'copied';

/** Offers a text to the device's other apps. It may fail. */
export async function shareText({ message, title, url = '' }: SharedText): Promise<Shared> {
  // Android passes on the message alone.
  const whole = message.includes(url) ? message : `${message}\n${url}`;
  const { action } = await Share.share({ message: whole, title }, { dialogTitle: title });
  return action === Share.dismissedAction ? 'dismissed' : 'shared';
}

/** Offers a file, by way of the app's cache. It may fail. */
export async function shareFile({ name, type, base64, title }: SharedFile): Promise<void> {
  const [{ File, Paths }, { shareAsync }] = await Promise.all([import('expo-file-system'), import('expo-sharing')]);
  // Names are made of the server's ids: none may lead out of the cache.
  const file = new File(Paths.cache, name.replace(/[^\w.-]|^\./g, '_'));
  file.create({ overwrite: true });
  file.write(base64, { encoding: 'base64' });
  await shareAsync(file.uri, { mimeType: type, dialogTitle: title });
}
