/*
 * Sends the requests for sign-in, registration, password resets, multi-factor checks and handing a
 * session to another app. Calls made before there is a session pass signedOut, or asking, which
 * adds a flag to it; those for a signed-in person, such as me or changePassword, go without. Most
 * methods return what apiClient answers, but the two phone code calls take the whole envelope and
 * reduce it to a fixed result, because their fields may come inside data or beside it.
 */
import { apiClient } from '@/core/api/client';
import { signedOut } from '@/core/api/signedOut';
import { fieldsOf, present, type Loose } from '@/core/base/readers';

/**
 * Apart from success, the fields are typed unknown because they are passed on as the server sent
 * them, unchecked.
 */
export interface PhoneOtpSendResult {
  success: boolean;
  message?: unknown;
  otp?: unknown;
  devOtp?: unknown;
}

/**
 * Decide by verified, not by the call having returned: an answered check can still carry false.
 */
export interface PhoneOtpVerifyResult {
  verified: boolean;
  tempToken?: unknown;
  phone?: unknown;
}

interface PhoneResetRequest {
  phone: string;
  channel?: string;
  email?: string;
  dateOfBirth?: string;
}

interface PhoneReset {
  phone: string;
  code: string;
  newPassword: string;
  email?: string;
  dateOfBirth?: string;
}

/**
 * Takes three separate values or one ready object. With an object, the code and newPassword
 * arguments are ignored, so both must be inside it. Two names in authApi lead here.
 */
const resetPasswordPhoneOtp = (phone: string | PhoneReset, code?: string, newPassword?: string) =>
  apiClient.post(
    '/auth/reset-password/phone-otp',
    typeof phone === 'string' ? { phone, code, newPassword } : phone,
    signedOut,
  );

/** Nothing is lost where no answer came: the person simply tries again. */
const asking = { ...signedOut, asks: true };

/** What a person proves with that it is them. */
export interface ReauthSecret {
  password?: string;
  totpCode?: string;
}

/** Sign-in and account security. */
export const authApi = {
  login: (email: string, password: string) => apiClient.post('/auth/login', { email, password }, asking),
  /** Whatever role is asked for: this way in is for patients alone. */
  register: (registration: object) => apiClient.post('/auth/register', { ...registration, role: 'patient' }, signedOut),
  // The photo's own source is kept; the default steps in only where it is null or undefined.
  facePhotoPreupload: (photo: Loose) =>
    apiClient.post(
      '/auth/face-photo/preupload',
      { ...photo, facePhotoSource: photo.facePhotoSource ?? 'live_camera_self' },
      signedOut,
    ),
  refresh: (refreshToken: string) => apiClient.post('/auth/refresh', { refreshToken }, signedOut),
  me: () => apiClient.get('/auth/me'),
  logout: () => apiClient.post('/auth/logout'),

  /** Each press sends another code. */
  forgotPassword: (email: string) => apiClient.post('/auth/forgot-password', { email }, asking),
  forgotPasswordEmailOtp: (email: string) => apiClient.post('/auth/forgot-password/email-otp', { email }, signedOut),
  resetPasswordEmailOtp: (reset: { email: string; code: string; newPassword: string }) =>
    apiClient.post('/auth/reset-password/email-otp', reset, signedOut),
  // A bare number is wrapped, so '0803' goes out as { phone: '0803' }, while an object is sent as
  // it is.
  forgotPasswordPhoneOtp: (phone: string | PhoneResetRequest) =>
    apiClient.post('/auth/forgot-password/phone-otp', typeof phone === 'string' ? { phone } : phone, asking),
  verifyPasswordResetOtp: (check: object) => apiClient.post('/auth/verify-password-reset-otp', check, signedOut),
  resetPasswordPhoneOtp,
  resetPasswordWithPhoneOtp: resetPasswordPhoneOtp,
  changePassword: (currentPassword: string, newPassword: string) =>
    apiClient.post('/auth/change-password', { currentPassword, newPassword }),

  // A null draft becomes undefined, which JSON leaves out, so the field is absent rather than
  // null.
  socialLogin: (provider: string, idToken: string, profileDraft?: object) =>
    apiClient.post('/auth/social-login', { provider, idToken, profileDraft: profileDraft || undefined }, signedOut),
  prefillLookup: (lookup: object) => apiClient.post('/auth/prefill-lookup', lookup, asking),

  // Success is looked for in the envelope, then in data, and is true if neither has it: { data:
  // 'ok' } counts as sent. The other fields are taken from data first.
  async sendPhoneOtp(phone: string): Promise<PhoneOtpSendResult> {
    const envelope = await apiClient.requestFull('/auth/send-phone-otp', {
      method: 'POST',
      body: { phone },
      ...signedOut,
    });
    const inner = fieldsOf(envelope.data);
    return {
      success: Boolean(present(envelope.success, inner.success, true)),
      message: present(inner.message, envelope.message),
      otp: present(inner.otp, envelope.otp),
      devOtp: present(inner.devOtp, envelope.devOtp),
    };
  },
  // Unlike sending, this has no default of true: without any of the three flags the phone stays
  // unverified. The flag in data goes first, so success: true beside data.verified: false gives
  // false.
  async verifyPhoneOtp(phone: string, code: string, idToken?: string): Promise<PhoneOtpVerifyResult> {
    const envelope = await apiClient.requestFull('/auth/verify-phone-otp', {
      method: 'POST',
      body: { phone, code, idToken },
      ...signedOut,
    });
    const inner = fieldsOf(envelope.data);
    return {
      verified: Boolean(present(inner.verified, envelope.verified, envelope.success)),
      tempToken: present(inner.tempToken, envelope.tempToken),
      phone: present(inner.phone, envelope.phone),
    };
  },

  // Without regenerate no body is sent at all, rather than one that says false.
  mfaSetup: (regenerate = false) => apiClient.post('/mfa/setup', regenerate ? { regenerate } : undefined),
  mfaVerify: (token: string) => apiClient.post('/mfa/verify', { token }),
  mfaDisable: (token: string) => apiClient.post('/mfa/disable', { token }),
  mfaStatus: () => apiClient.get('/mfa/status'),
  /** The second half of a sign-in, by a code of the authenticator app or one of the recovery codes. */
  passMfa: (mfaToken: string, token: string) => apiClient.post('/mfa/validate', { mfaToken, token }, signedOut),
  recoverMfa: (mfaToken: string, code: string) => apiClient.post('/mfa/recovery', { mfaToken, code }, signedOut),
  /** A refusal means a wrong password or code, not an old token. */
  reauth: (secret: ReauthSecret) => apiClient.post('/auth/reauth', secret, { noRefresh: true }),
  verifyDevice: (code: string, tempToken: string) =>
    apiClient.post('/auth/verify-device', { code, tempToken }, signedOut),
  trustDevice: () => apiClient.post('/auth/trust-device'),
  activateAccount: (token: string, password: string) =>
    apiClient.post('/auth/activate-account', { token, password }, signedOut),

  /** A one-time token that signs the person in to another of the platform's apps. */
  createAppHandoff: (handoff: { targetApp?: string; redirectPath?: string } = {}) =>
    apiClient.post('/auth/app-handoff', handoff),
  redeemAppHandoff: (handoffToken: string) => apiClient.post('/auth/redeem-handoff', { handoffToken }, signedOut),
};
