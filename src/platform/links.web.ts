import type * as native from './links';
import { isOpenable, MESSENGER, SIBLING_APP } from './openable';

export const openLink: typeof native.openLink = async (url, options) => {
  if (!isOpenable(url, options) || !globalThis.document) return false;
  // A browser doesn't tell whether an app took the link: the caller's other way is the sure one.
  if (SIBLING_APP.test(url) || MESSENGER.test(url)) return false;
  const link = Object.assign(document.createElement('a'), { href: url, rel: 'noopener noreferrer' });
  if (/^http/i.test(url)) link.target = '_blank';
  // A local page opened in a tab would run with the app's rights: it is saved instead.
  if (/^blob:/i.test(url)) link.download = '';
  link.click();
  return true;
};

export const canOpenLink: typeof native.canOpenLink = async (url) => isOpenable(url) && !SIBLING_APP.test(url);
