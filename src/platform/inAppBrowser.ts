import { isWebPage } from './openable';

/** A real return can come as "dismissed" too: ask the server what happened after either. */
export type BrowserSessionEnd = 'returned' | 'dismissed' | 'cancelled';

/** Shows a web page without leaving the app. Tells whether that worked; never throws. */
export async function openInAppBrowser(url: string): Promise<boolean> {
  if (!isWebPage(url)) return false;
  try {
    await (await load()).openBrowserAsync(url);
    return true;
  } catch {
    return false;
  }
}

/** Shows a page, such as a payment's, until it sends the person back to `returnUrl` or they close it. It may fail. */
export async function openBrowserSession(url: string, returnUrl: string): Promise<BrowserSessionEnd> {
  if (!isWebPage(url)) throw new Error('That page cannot be opened.');
  const { type } = await (await load()).openAuthSessionAsync(url, returnUrl);
  return type === 'success' ? 'returned' : type === 'dismiss' ? 'dismissed' : 'cancelled';
}

const load = () => import('expo-web-browser');
