const DECIMAL = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;

const fromText = (text: string): number => (DECIMAL.test(text) ? Number(text) : NaN);

/** A number as settings and amounts are read: what is blank, null or false counts as 0, what is no number as NaN. */
export function lenientNumber(value: unknown): number {
  if (typeof value === 'number') return value;
  if (typeof value === 'string') return value.trim() ? fromText(value.trim()) : 0;
  return value === null || typeof value === 'boolean' ? Number(value) : NaN;
}

/** A number as someone entered it: a finite one, or nothing at all. */
export function finiteNumber(value: unknown): number | null {
  const number = typeof value === 'string' ? fromText(value.trim()) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

export const clampPercent = (percent: number): number => Math.min(Math.max(percent, 0), 100);

/** Rounds money to kobo, halves away from zero. What is no number is 0. */
export function round2(value: unknown): number {
  const number = lenientNumber(value);
  if (!Number.isFinite(number)) return 0;
  // 1.005 is stored as slightly less; the nudge lets it round as it is written.
  const magnitude = Math.round((Math.abs(number) + 1e-12) * 100) / 100;
  return Math.sign(number) * magnitude || 0;
}

/** A sum of money, rounded; plain addition would keep what floating point leaves behind. */
export const sumOf = (amounts: number[]): number => round2(amounts.reduce((sum, amount) => sum + amount, 0));

/** An amount of money that a calculation can't do without: a bad one fails by its name. */
export function requireAmount(value: unknown, name: string): number {
  const amount = finiteNumber(value);
  if (amount === null || amount < 0) throw new Error(`${name} must be a finite non-negative number`);
  return round2(amount);
}
