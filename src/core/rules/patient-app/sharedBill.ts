/** A patient may pass a bill on for somebody else to pay. Whatever is pasted, the link is the platform's own or none. */
import { getAppHostingDomain, getWebOrigin } from '@/core/api/settings';
import { text } from '@/core/base/readers';

const BILL_LINK = /^(https?:\/\/[^/]+)?\/pay-bill\/([\w-]+)\/?(?:[?#].*)?$/i;
const LOOPBACK = /^http:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/;

/** A missing value spelt out, or a record's own id: neither opens a bill. */
const NO_TOKENS = [
  /^(undefined|null|nan|none|pay-bill)$/i,
  /^(deb|debtor|inv|cons|consult|pat|fac|rx|ord)_/i,
  /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i,
];

const webHost = (): string =>
  getWebOrigin()
    .toLowerCase()
    .replace(/^https?:\/\/(www\.)?/, '');

function tokenOf(value: unknown): string | null {
  const token = text(value)?.trim() ?? '';
  return /^[\w-]{6,}$/.test(token) && !NO_TOKENS.some((form) => form.test(token)) ? token : null;
}

export function extractSharedBillToken(value: unknown): string | null {
  const link = text(value)?.trim() ?? '';
  if (link.toLowerCase().includes(getAppHostingDomain().toLowerCase())) return null;
  const [, given = '', token] = BILL_LINK.exec(link) ?? [];
  const origin = given.toLowerCase();
  const isOurs = ['', `https://${webHost()}`, `https://www.${webHost()}`].includes(origin) || LOOPBACK.test(origin);
  return isOurs ? tokenOf(token) : null;
}

export function normalizeSharedBillUrl(link: unknown, token?: unknown): string | null {
  const found = tokenOf(token) ?? extractSharedBillToken(link);
  return found && `https://${webHost()}/pay-bill/${encodeURIComponent(found)}`;
}
