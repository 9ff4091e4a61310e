/** `npm start`: the app in a browser and for a development build, with the stand-in server unless a build names another. */
import { spawn } from 'node:child_process';
import { networkInterfaces } from 'node:os';

import { listen } from './server/listen';
import { ACCOUNTS, ONE_TIME_CODE, PASSWORD } from './server/people';
import { packCodeOf, wristbandOf } from './server/records/admissions';
import { listenForCalls } from './server/realtime/listen';
import { StandIn } from './server/standIn';

const APP_PORT = Number(process.env.PORT ?? 8081);
const API_PORT = Number(process.env.API_PORT ?? 8091);
const CALL_PORT = API_PORT + 1;

/** Starts the stand-ins, and gives the build settings that lead to them. */
async function standInSettings(): Promise<Record<string, string>> {
  await Promise.all([listen(new StandIn(), API_PORT), listenForCalls(CALL_PORT)]);
  // A phone on the same network reaches this machine by its address, never as "localhost".
  const addresses = Object.values(networkInterfaces()).flatMap((list) => list ?? []);
  const own = addresses.find(({ family, internal }) => family === 'IPv4' && !internal)?.address ?? 'localhost';
  console.log(`
Quenmara Pro runs at http://localhost:${APP_PORT} against a stand-in server on port ${API_PORT}; calls meet on ${CALL_PORT}.
Every account has the password ${PASSWORD}; authenticator codes are ${ONE_TIME_CODE}.
For a bedside dose, Chinedu Okeke's wristband reads ${wristbandOf('adm-1')}
and his azithromycin's pack ${packCodeOf('06151100000001')}.

${ACCOUNTS.map(({ user }) => `  ${user.email.padEnd(42)}${user.facilityName ?? 'a practice of her own'}`).join('\n')}
`);
  return {
    EXPO_PUBLIC_API_URL: `http://${own}:${API_PORT}/api/v1`,
    EXPO_PUBLIC_FIREBASE_API_KEY: 'stand-in',
    EXPO_PUBLIC_FIREBASE_PROJECT_ID: 'stand-in',
    EXPO_PUBLIC_FIREBASE_EMULATOR_HOST: `${own}:${CALL_PORT}`,
  };
}

async function start(): Promise<void> {
  const settings = process.env.EXPO_PUBLIC_API_URL ? {} : await standInSettings();
  // No browser is opened: the bundler would end where there is none.
  const args = [require.resolve('expo/bin/cli'), 'start', '--clear', '--port', String(APP_PORT)];
  const app = spawn(process.execPath, args, { stdio: 'inherit', env: { ...process.env, ...settings } });
  app.on('exit', (code) => process.exit(code ?? 0));
  process.on('exit', () => app.kill());
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => app.kill(signal));
}

void start();
