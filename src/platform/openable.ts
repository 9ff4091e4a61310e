const OUTSIDE = /^(https?:\/\/[^\s/]|tel:|mailto:)/i;
/** The platform's apps for patients and for the shop counter. */
export const SIBLING_APP = /^quenmara(-counter)?:\/\//;
/** A message that is written and not yet sent. */
export const MESSENGER = /^whatsapp:\/\/send\?text=[^&]*$/;
const LOCAL_FILE = /^(file|content|blob):/i;

export type LinkOptions = {
  /** For what was picked on this very device, such as an attachment just sent. */
  localFile?: boolean;
};

/** Links come from the server and from patients: a scheme that could run or reveal something isn't opened. */
export const isOpenable = (url: string, { localFile = false }: LinkOptions = {}): boolean =>
  OUTSIDE.test(url) || SIBLING_APP.test(url) || MESSENGER.test(url) || (localFile && LOCAL_FILE.test(url));

export const isWebPage = (url: string): boolean => /^https?:\/\/[^\s/]/i.test(url);
