import type * as native from './inAppBrowser';
import { openLink } from './links';
import { isWebPage } from './openable';
import { controllable } from './testDevice';

const browser = controllable('inAppBrowser', {
  open: (url: string): Promise<boolean> => openLink(url),

  /** A tab of its own, of which a page learns only that it was closed. */
  async session(url: string, _returnUrl: string): Promise<native.BrowserSessionEnd> {
    const tab = window.open('about:blank');
    if (!tab) throw new Error('Allow pop-ups for this site, then try again.');
    // Else the other site could lead this tab elsewhere.
    tab.opener = null;
    tab.location.href = url;
    while (!tab.closed) await new Promise((done) => setTimeout(done, 500));
    return 'dismissed';
  },
});

export const openInAppBrowser: typeof native.openInAppBrowser = async (url) => isWebPage(url) && browser.open(url);

export const openBrowserSession: typeof native.openBrowserSession = async (url, returnUrl) => {
  if (!isWebPage(url)) throw new Error('That page cannot be opened.');
  return browser.session(url, returnUrl);
};
