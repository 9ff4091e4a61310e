import Constants from 'expo-constants';

/** The version that this build of the app has in its settings. */
export const appVersion = Constants.expoConfig?.version ?? '';
