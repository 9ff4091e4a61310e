import { onlyDigits } from './typed';

export interface PhoneValidation {
  /** "+" and digits, also for a number that is refused; empty when nothing usable was typed. */
  normalized: string;
  valid: boolean;
  error?: string;
}

const LOCAL_MOBILE = /^[789]\d{9}$/;

const withoutMarks = (phone: string | null | undefined): string => (phone ?? '').replace(/[\s().-]/g, '');

/** A phone number in its international form; without a country code it is read as Nigerian. */
export function normalizePhone(phone: string | null | undefined): string {
  const typed = withoutMarks(phone).replace(/^00/, '+');
  const digits = onlyDigits(typed);
  if (typed.startsWith('+')) return `+${digits}`;
  if (!digits) return '';
  if (digits.startsWith('0')) return `+234${digits.slice(1)}`;
  return LOCAL_MOBILE.test(digits) ? `+234${digits}` : `+${digits}`;
}

export const isValidPhone = (phone: string): boolean => /^\+\d{7,15}$/.test(phone);

export const isValidNigerianPhone = (phone: string): boolean => /^\+234[789]\d{9}$/.test(phone);

export function validatePhone(phone: string | null | undefined): PhoneValidation {
  const normalized = normalizePhone(phone);
  const refused = (error: string) => ({ normalized, valid: false, error });
  if (normalized === '' || normalized === '+') return { ...refused('Phone number is required'), normalized: '' };

  const typed = withoutMarks(phone);
  if (normalized.startsWith('+234') || typed.startsWith('0') || LOCAL_MOBILE.test(typed)) {
    return isValidNigerianPhone(normalized)
      ? { normalized, valid: true }
      : refused('Enter a valid Nigerian mobile number (e.g. 0803 123 4567)');
  }
  if (isValidPhone(normalized)) return { normalized, valid: true };
  return refused(
    normalized.length < 8
      ? 'Number is too short — include the country code (e.g. +1, +44, +234)'
      : 'Number is too long — check for extra digits',
  );
}

/**
 * Dials the first where a field holds several numbers. A stranger may have typed it: a dialler would take "*" and "#" in
 * it as commands.
 */
export function dialLink(phone: string): string {
  const parts: string[] = phone.match(/\+?[\s(]*\d[\d\s().-]*/g) ?? [];
  const [first = ''] = parts;
  // "0803/123 4567" is one number, "112 / 199" are two, and in "#31#0803…" the first is none.
  const isCut = /^0\d{0,5}$/.test(onlyDigits(first));
  const number = isCut ? phone : (parts.find((part) => onlyDigits(part).length > 6) ?? first);
  const digits = onlyDigits(number.replace(BRACKETED_ZERO, '$1'))
    .replace(ZERO_AFTER_COUNTRY, '234')
    .replace(TWO_MOBILES, '$1');
  return `tel:${number.trim().startsWith('+') ? '+' : ''}${digits}`;
}

/** The zero of calls within the country, as in "+44 (0)20 …": behind a country code it reaches nobody. */
const BRACKETED_ZERO = /(\d\s*)\(0\)/;
const ZERO_AFTER_COUNTRY = /^2340(?=[789]\d{9})/;

/** With nothing but a blank or a dash between them. */
const TWO_MOBILES = /^((?:0|234)[789]\d{9})\d{7,}$/;
