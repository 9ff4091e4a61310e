export type Biometry = 'facial' | 'iris' | 'fingerprint';

/** The device's check of a finger, a face or an eye. Any call may fail. */
export const biometrics = {
  hasHardware: async () => (await load()).hasHardwareAsync(),
  isEnrolled: async () => (await load()).isEnrolledAsync(),
  kinds: async (): Promise<Biometry[]> => {
    const { AuthenticationType: type, supportedAuthenticationTypesAsync } = await load();
    const supported = await supportedAuthenticationTypesAsync();
    const names = { facial: type.FACIAL_RECOGNITION, iris: type.IRIS, fingerprint: type.FINGERPRINT };
    return (['facial', 'iris', 'fingerprint'] as const).filter((kind) => supported.includes(names[kind]));
  },
  /** The device's own PIN doesn't count: on a ward, several people know it. */
  confirm: async (promptMessage: string): Promise<boolean> => {
    const { authenticateAsync } = await load();
    return (await authenticateAsync({ promptMessage, cancelLabel: 'Cancel', disableDeviceFallback: true })).success;
  },
};

const load = () => import('expo-local-authentication');
