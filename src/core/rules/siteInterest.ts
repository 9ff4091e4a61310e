import { fieldsOf } from '@/core/base/readers';
import { validatePhone } from './phone';

export interface SiteInterestBody {
  siteType: string;
  contactName: string;
  email: string;
  phone: string;
  siteName?: string;
  state?: string;
  city?: string;
  notes?: string;
  source?: string;
}

export type SiteInterestErrors = Partial<Record<'contactName' | 'email' | 'phone', string>>;

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** What the registration form sends, or what is wrong with it; the form has the fields of the body, as typed. */
export function buildSiteInterest(
  form: SiteInterestBody,
): { ok: true; body: SiteInterestBody } | { ok: false; errors: SiteInterestErrors } {
  const contactName = form.contactName.trim();
  const email = form.email.trim().toLowerCase();
  const phone = validatePhone(form.phone);

  const errors: SiteInterestErrors = {
    ...(contactName.length < 2 && { contactName: 'Enter your name' }),
    ...(!EMAIL.test(email) && { email: 'Enter a valid email address' }),
    ...(!phone.valid && { phone: phone.error ?? 'Enter a valid phone number' }),
  };
  if (Object.keys(errors).length) return { ok: false, errors };

  const optional = (['siteName', 'state', 'city', 'notes', 'source'] as const).flatMap((field) => {
    const typed = form[field]?.trim();
    return typed ? [[field, typed]] : [];
  });
  const body = { siteType: form.siteType, contactName, email, phone: phone.normalized };
  return { ok: true, body: { ...body, ...Object.fromEntries(optional) } };
}

/** The server's word that doctors can't open a practice by themselves just now. */
export const PRACTICE_SELF_SIGNUP_CLOSED_CODE = 'PRACTICE_SELF_SIGNUP_CLOSED';

export const isPracticeSelfSignupClosed = (failure: unknown): boolean =>
  fieldsOf(failure).code === PRACTICE_SELF_SIGNUP_CLOSED_CODE;
