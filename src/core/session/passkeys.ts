import { passkeyApi } from '@/core/api/endpoints/passkeys';
import { ApiError, attemptOf, getErrorMessage, leavesOpen } from '@/core/api/errors';
import { getWebOrigin } from '@/core/api/settings';
import { fieldsOf, text } from '@/core/base/readers';
import { passkeyAuthenticator } from '@/platform/passkeys';

import { isReauthRequired } from './stepUp';

export type PasskeyFailure =
  'cancelled' | 'no_credentials' | 'not_supported' | 'already_registered' | 'codes_lost' | 'offline' | 'failed';

const MESSAGES: Record<PasskeyFailure, string> = {
  cancelled: 'Cancelled',
  no_credentials: 'No Quenmara passkey was found on this device. Sign in with your password instead.',
  not_supported: "Passkeys aren't available on this device or account.",
  already_registered: 'This device already has a passkey for your account.',
  codes_lost:
    'Your passkey was added, but its recovery codes never arrived. For new ones, remove it and add it again, or set up an authenticator app.',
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

/** By which the server knows where a passkey was made. */
export const passkeyPlatform = () => 'android';

interface Registration {
  owner?: string;
  attestation: Parameters<typeof passkeyApi.registrationVerify>[0];
}

/** It got no answer, which may have brought recovery codes. */
let lost: Registration | undefined;

/**
 * Adds a passkey on this device to the owner's account; yields the server's answer. One whose answer was lost is sent again
 * before another is made.
 */
export async function registerPasskeyOnDevice(nickname?: string, owner?: string): Promise<unknown> {
  requireSupport();
  if (lost?.owner !== owner) lost = undefined;
  if (!lost) return register(await makePasskey(nickname, owner));
  try {
    return await register(lost);
  } catch (failure) {
    if (lost) throw failure;
    if (mapPasskeyError(failure) === 'already_registered') throw new PasskeyFlowError('codes_lost');
  }
  // It is too old, or has done its work.
  try {
    return await register(await makePasskey(nickname, owner));
  } catch (failure) {
    throw mapPasskeyError(failure) === 'already_registered' ? new PasskeyFlowError('codes_lost') : failure;
  }
}

async function register(registration: Registration): Promise<unknown> {
  lost = registration;
  try {
    const answer = await passkeyApi.registrationVerify(registration.attestation);
    lost = undefined;
    return answer;
  } catch (failure) {
    attemptOf(failure)?.keep();
    if (!leavesOpen(failure) && !isReauthRequired(failure)) lost = undefined;
    throw failure;
  }
}

async function makePasskey(nickname: string | undefined, owner: string | undefined): Promise<Registration> {
  const { challengeId, options } = readChallenge(await passkeyApi.registrationOptions());
  const response = await createPasskeyCredential(options);
  const name = nicknameOf(nickname);
  return {
    owner,
    attestation: { challengeId, response, platform: passkeyPlatform(), ...(name && { nickname: name }) },
  };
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

export const toBase64Url = (base64: string) => base64.replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '');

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
