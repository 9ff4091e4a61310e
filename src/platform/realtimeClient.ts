/** The realtime database, as far as a call needs it. It is large: load it with `import()`. */
import { type FirebaseApp, getApps, initializeApp } from 'firebase/app';
import {
  type Auth,
  connectAuthEmulator,
  initializeAuth,
  inMemoryPersistence,
  signInWithCustomToken,
} from 'firebase/auth';
import {
  connectDatabaseEmulator,
  type Database,
  forceWebSockets,
  getDatabase,
  onValue,
  push,
  ref,
  set,
} from 'firebase/database';

import { getEmulatorHost, getFirebaseConfig } from './realtimeSettings';

let auth: Auth | undefined;
let database: Database | undefined;
/** The user of this app for whom the client was signed in. */
let signedInFor: string | undefined;

export const getFirebaseApp = (): FirebaseApp => getApps()[0] ?? initializeApp(getFirebaseConfig());

export function getFirebaseAuth(): Auth {
  if (auth) return auth;
  // Phones are shared: no sign-in outlives the app.
  auth = initializeAuth(getFirebaseApp(), { persistence: inMemoryPersistence });
  const emulator = getEmulatorHost();
  if (emulator) connectAuthEmulator(auth, `http://${emulator}`, { disableWarnings: true });
  return auth;
}

export function getRtdb(): Database {
  if (database) return database;
  // Its other transport needs a browser's document.
  forceWebSockets();
  database = getDatabase(getFirebaseApp());
  const [host, port] = getEmulatorHost()?.split(':') ?? [];
  if (host) connectDatabaseEmulator(database, host, Number(port));
  return database;
}

export async function ensureFirebaseSignIn(token: string, userId: string): Promise<void> {
  if (getFirebaseAuth().currentUser && signedInFor === userId) return;
  signedInFor = undefined;
  await signInWithCustomToken(getFirebaseAuth(), token);
  signedInFor = userId;
}

/** A write is done when the database has it. While that is out of reach it doesn't fail: it waits. */
export const setValue = async (path: string, value: object): Promise<void> => set(ref(getRtdb(), path), value);

export const pushValue = async (path: string, value: object): Promise<void> =>
  void (await push(ref(getRtdb(), path), value));

/** Tells the node's whole value at once and at every change, until it is stopped. */
export const watchValue = (path: string, tell: (value: unknown) => void): (() => void) =>
  onValue(ref(getRtdb(), path), (snapshot) => tell(snapshot.val()));
