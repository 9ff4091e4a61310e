const TOKEN = /^QNMP1\.[\w-]{32}\.[\w-]{43}$/;

/** The patient's token in whatever the camera read: bare, in a link's fragment, or in a GS1 code. */
export function extractOpaquePresentationToken(scanned: unknown): string | null {
  const text = String(scanned ?? '').trim();
  const token = (text.includes('#') ? fromFragment(text) : text)
    .replace(/^\]d2/, '')
    .replace(/^(\(91\)|91)(?=QNMP1\.)/, '');
  return TOKEN.test(token) ? token : null;
}

function fromFragment(link: string): string {
  const token = new URLSearchParams(link.slice(link.indexOf('#') + 1)).get('token') ?? '';
  try {
    return decodeURIComponent(token);
  } catch {
    return '';
  }
}

/** A patient's record number, its long parts in groups of four to be read out. */
export function formatGovernedIdentifier(identifier: unknown): string {
  const text = String(identifier ?? '').trim();
  if (!text) return 'Not assigned';
  const parts = text.toUpperCase().split('-');
  return parts.map((part) => (part.length > 8 ? part.replace(/.{4}(?=.)/g, '$& ') : part)).join(' · ');
}
