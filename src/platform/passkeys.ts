import { Platform } from 'react-native';

/** The device's passkey authenticator; its failures name their reason in `error`. */
export const passkeyAuthenticator = {
  /** Android has one since version 9. */
  isSupported: (): boolean => Number(Platform.Version) >= 28,
  create: async (request: PublicKeyCredentialCreationOptionsJSON): Promise<RegistrationResponseJSON> =>
    // The standard's JSON on both sides; the library only words its types otherwise.
    (await load()).create(request as Creation) as Promise<unknown> as Promise<RegistrationResponseJSON>,
  get: async (request: PublicKeyCredentialRequestOptionsJSON): Promise<AuthenticationResponseJSON> =>
    (await load()).get(request as Assertion) as Promise<unknown> as Promise<AuthenticationResponseJSON>,
};

type Authenticator = (typeof import('react-native-passkey'))['Passkey'];
type Creation = Parameters<Authenticator['create']>[0];
type Assertion = Parameters<Authenticator['get']>[0];

const load = async (): Promise<Authenticator> => (await import('react-native-passkey')).Passkey;
