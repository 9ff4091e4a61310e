import type * as native from './share';
import { controllable } from './testDevice';

const sharing = controllable('share', {
  async text({ message, title, url = '' }: native.SharedText): Promise<native.Shared> {
    const text = message.includes(url) ? message : `${message}\n${url}`;
    if (!navigator.share) return navigator.clipboard.writeText(text).then(() => 'copied');
    try {
      await navigator.share({ text, title });
      return 'shared';
    } catch (failure) {
      if (failure instanceof DOMException && failure.name === 'AbortError') return 'dismissed';
      throw failure;
    }
  },

  /** A browser saves it. */
  async file({ name, type, base64 }: native.SharedFile): Promise<void> {
    const bytes = Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));
    const href = URL.createObjectURL(new Blob([bytes], { type }));
    Object.assign(document.createElement('a'), { href, download: name }).click();
    setTimeout(() => URL.revokeObjectURL(href), 60_000);
  },
});

export const shareText: typeof native.shareText = (text) => sharing.text(text);
export const shareFile: typeof native.shareFile = (file) => sharing.file(file);
