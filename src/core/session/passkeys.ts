import { passkeyApi } from '@/core/api/endpoints/passkeys';
import { ApiError, getErrorMessage } from '@/core/api/errors';
import { getWebOrigin } from '@/core/api/settings';
import { fieldsOf, text } from '@/core/base/readers';
import { passkeyAuthenticator } from '@/platform/passkeys';

export type PasskeyFailure =
  'cancelled' | 'no_credentials' | 'not_supported' | 'already_registered' | 'offline' | 'failed';

const MESSAGES: Record<PasskeyFailure, string> = {
  cancelled: 'Cancelled',
  no_credentials: 'No Quenmara passkey was found on this device. Sign in with your password instead.',
  not_supported: "Passkeys aren't available on this device or account.",
  already_registered: 'This device already has a passkey for your account.',
  offline: "You're offline. Check your connection and try again.",
  failed: "That passkey didn't work. Try again, or use your password.",
};

/** The one failure of anything done with a passkey, in words for the person. */
export class PasskeyFlowError extends Error {
  override name = 'PasskeyFlowError';

  constructor(
    readonly kind: PasskeyFailure,
    message = MESSAGES[kind],
    readonly code?: string,
  ) {
    super(message);
  }
}

export function isPasskeySupported(): boolean {
  try {
    return passkeyAuthenticator.isSupported();
  } catch {
    return false;
  }
}

/** Adds a passkey on this device to the account; yields the server's answer. */
export async function registerPasskeyOnDevice(nickname?: string): Promise<unknown> {
  requireSupport();
  const { challengeId, options } = readChallenge(await passkeyApi.registrationOptions());
  const response = await createPasskeyCredential(options);
  const name = nicknameOf(nickname);
  return passkeyApi.registrationVerify({
    challengeId,
    response,
    platform: 'android',
    ...(name && { nickname: name }),
  });
}

/** Has the signed-in person prove with a passkey that it is still them; yields the server's answer. */
export async function stepUpWithPasskey(): Promise<unknown> {
  requireSupport();
  const { challengeId, options } = readChallenge(await passkeyApi.stepUpOptions());
  const response = await getPasskeyAssertion(options);
  return passkeyApi.stepUpVerify({ challengeId, response });
}

/** As much of a passkey's name as the server keeps. */
export const nicknameOf = (name = ''): string => name.trim().slice(0, 60);

/** Makes a passkey from the server's options. */
export async function createPasskeyCredential(options: unknown): Promise<object> {
  requireSupport();
  return toRegistrationResponseJSON(await passkeyAuthenticator.create(toCreateRequest(options as CreationOptions)));
}

/** Answers the server's challenge with a passkey. */
export async function getPasskeyAssertion(options: unknown): Promise<object> {
  requireSupport();
  return toAuthenticationResponseJSON(await passkeyAuthenticator.get(toGetRequest(options as AssertionOptions)));
}

export function mapPasskeyError(failure: unknown): PasskeyFailure {
  if (failure instanceof PasskeyFlowError) return failure.kind;
  if (failure instanceof ApiError) {
    return failure.status <= 0 ? 'offline' : (SERVER_CODES[failure.code ?? ''] ?? 'failed');
  }
  const { error, code } = fieldsOf(failure);
  return DEVICE_REASONS[text(error, code) ?? ''] ?? 'failed';
}

export function toPasskeyFlowError(failure: unknown): PasskeyFlowError {
  if (failure instanceof PasskeyFlowError) return failure;
  const kind = mapPasskeyError(failure);
  if (!(failure instanceof ApiError)) return new PasskeyFlowError(kind);
  const message = kind === 'failed' ? getErrorMessage(failure, MESSAGES.failed) : undefined;
  return new PasskeyFlowError(kind, message, failure.code);
}

/** What to tell the person: nothing when they closed the prompt themselves. */
export function describePasskeyError(failure: unknown): string | null {
  const { kind, message } = toPasskeyFlowError(failure);
  return kind === 'cancelled' ? null : message;
}

const SERVER_CODES: Record<string, PasskeyFailure> = {
  PASSKEY_ALREADY_REGISTERED: 'already_registered',
  NO_PASSKEYS: 'no_credentials',
  PASSKEYS_DISABLED: 'not_supported',
  PASSKEY_STAFF_DISABLED: 'not_supported',
};

const DEVICE_REASONS: Record<string, PasskeyFailure> = {
  UserCancelled: 'cancelled',
  TimedOut: 'cancelled',
  NoCredentials: 'no_credentials',
  NotSupported: 'not_supported',
  NoCreateOption: 'not_supported',
  CredentialAlreadyExists: 'already_registered',
};

function requireSupport(): void {
  if (!isPasskeySupported()) throw new PasskeyFlowError('not_supported');
}

const readChallenge = (answer: unknown) => {
  const { challengeId, options } = fieldsOf(answer);
  return { challengeId: text(challengeId) ?? '', options };
};

type CreationOptions = PublicKeyCredentialCreationOptionsJSON;
type AssertionOptions = PublicKeyCredentialRequestOptionsJSON;

/** For a server that doesn't say whose passkeys it asks for. */
const platformHost = () => new URL(getWebOrigin()).hostname;

const toBase64Url = (base64: string) => base64.replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '');

const toDescriptor = ({ id, transports }: PublicKeyCredentialDescriptorJSON): PublicKeyCredentialDescriptorJSON => ({
  type: 'public-key',
  id: toBase64Url(id),
  ...(transports?.length && { transports }),
});

export const toCreateRequest = (options: CreationOptions, rpId = platformHost()): CreationOptions => {
  const { rp, user, pubKeyCredParams, timeout, excludeCredentials, authenticatorSelection, attestation } = options;
  return {
    challenge: toBase64Url(options.challenge),
    rp: { id: rp.id || rpId, name: rp.name },
    user: { id: toBase64Url(user.id), name: user.name, displayName: user.displayName },
    pubKeyCredParams: pubKeyCredParams.map(({ alg }) => ({ type: 'public-key', alg })),
    ...(timeout && { timeout }),
    ...(excludeCredentials && { excludeCredentials: excludeCredentials.map(toDescriptor) }),
    ...(authenticatorSelection && { authenticatorSelection }),
    ...(attestation && { attestation }),
  };
};

export const toGetRequest = (options: AssertionOptions, rpId = platformHost()): AssertionOptions => {
  const { timeout, allowCredentials, userVerification = 'required' } = options;
  return {
    challenge: toBase64Url(options.challenge),
    rpId: options.rpId || rpId,
    ...(timeout && { timeout }),
    ...(allowCredentials?.length && { allowCredentials: allowCredentials.map(toDescriptor) }),
    userVerification,
  };
};

const toIdentity = ({
  id,
  rawId,
  authenticatorAttachment: kind,
}: RegistrationResponseJSON | AuthenticationResponseJSON) => ({
  id: toBase64Url(id || rawId),
  rawId: toBase64Url(rawId || id),
  type: 'public-key',
  ...((kind === 'platform' || kind === 'cross-platform') && { authenticatorAttachment: kind }),
  clientExtensionResults: {},
});

export const toRegistrationResponseJSON = (credential: RegistrationResponseJSON): object => {
  const { response } = credential;
  const { authenticatorData, transports, publicKeyAlgorithm, publicKey } = response;
  return {
    ...toIdentity(credential),
    response: {
      clientDataJSON: toBase64Url(response.clientDataJSON),
      attestationObject: toBase64Url(response.attestationObject),
      ...(authenticatorData && { authenticatorData: toBase64Url(authenticatorData) }),
      ...(transports?.length && { transports }),
      ...(typeof publicKeyAlgorithm === 'number' && { publicKeyAlgorithm }),
      ...(publicKey && { publicKey: toBase64Url(publicKey) }),
    },
  };
};

export const toAuthenticationResponseJSON = (assertion: AuthenticationResponseJSON): object => {
  const { clientDataJSON, authenticatorData, signature, userHandle } = assertion.response;
  return {
    ...toIdentity(assertion),
    response: {
      clientDataJSON: toBase64Url(clientDataJSON),
      authenticatorData: toBase64Url(authenticatorData),
      signature: toBase64Url(signature),
      ...(userHandle && { userHandle: toBase64Url(userHandle) }),
    },
  };
};
