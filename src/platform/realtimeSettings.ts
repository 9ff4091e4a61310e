import { controllable } from './testDevice';

const build = controllable('realtime', {
  settings: () => ({
    apiKey: process.env.EXPO_PUBLIC_FIREBASE_API_KEY,
    authDomain: process.env.EXPO_PUBLIC_FIREBASE_AUTH_DOMAIN,
    projectId: process.env.EXPO_PUBLIC_FIREBASE_PROJECT_ID,
    databaseURL: process.env.EXPO_PUBLIC_FIREBASE_DATABASE_URL,
    appId: process.env.EXPO_PUBLIC_FIREBASE_APP_ID,
    messagingSenderId: process.env.EXPO_PUBLIC_FIREBASE_MESSAGING_SENDER_ID,
    storageBucket: process.env.EXPO_PUBLIC_FIREBASE_STORAGE_BUCKET,
    emulatorHost: process.env.EXPO_PUBLIC_FIREBASE_EMULATOR_HOST,
  }),
});

/** Where the two sides of a call meet. What the build doesn't name follows from its project, as the service names it. */
export function getFirebaseConfig() {
  const given = build.settings();
  const projectId = given.projectId || undefined;
  return {
    apiKey: given.apiKey || undefined,
    authDomain: given.authDomain || (projectId && `${projectId}.firebaseapp.com`),
    projectId,
    databaseURL: given.databaseURL || (projectId && `https://${projectId}-default-rtdb.firebaseio.com`),
    appId: given.appId || undefined,
    messagingSenderId: given.messagingSenderId || undefined,
    storageBucket: given.storageBucket || (projectId && `${projectId}.firebasestorage.app`),
  };
}

export function isFirebaseConfigured(): boolean {
  const { apiKey, databaseURL } = getFirebaseConfig();
  return Boolean(apiKey && databaseURL);
}

/** "host:port" of a stand-in for the service, in development. */
export const getEmulatorHost = (): string | undefined => build.settings().emulatorHost || undefined;
