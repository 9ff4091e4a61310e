import { Linking } from 'react-native';

/** Opens this app's page of the system's settings. It may fail. */
export const openSystemSettings = (): Promise<void> => Linking.openSettings();
