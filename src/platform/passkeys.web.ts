import type * as native from './passkeys';

export const passkeyAuthenticator: typeof native.passkeyAuthenticator = {
  isSupported: () => typeof globalThis.PublicKeyCredential?.parseCreationOptionsFromJSON === 'function',
  create: (request) =>
    asked(navigator.credentials.create({ publicKey: PublicKeyCredential.parseCreationOptionsFromJSON(request) })),
  get: (request) =>
    asked(navigator.credentials.get({ publicKey: PublicKeyCredential.parseRequestOptionsFromJSON(request) })),
};

/** A browser doesn't tell a person who closed the prompt from one who let it wait. */
const REASONS: Record<string, string> = {
  NotAllowedError: 'UserCancelled',
  AbortError: 'UserCancelled',
  InvalidStateError: 'CredentialAlreadyExists',
  NotSupportedError: 'NotSupported',
};

async function asked<Answer>(prompt: Promise<Credential | null>): Promise<Answer> {
  try {
    // Of the kind that was asked for.
    return ((await prompt) as PublicKeyCredential).toJSON() as Answer;
  } catch (failure) {
    const { name, message } = failure as Error;
    throw Object.assign(new Error(message), { error: REASONS[name] ?? name });
  }
}
