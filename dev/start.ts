/** `npm start`: the app in a browser and for a development build, with the stand-in server unless a build names another. */
import { spawn } from 'node:child_process';
import { networkInterfaces } from 'node:os';

import { listen } from './server/listen';
import { ACCOUNTS, ONE_TIME_CODE, PASSWORD } from './server/people';
import { StandIn } from './server/standIn';

const APP_PORT = Number(process.env.PORT ?? 8081);
const API_PORT = Number(process.env.API_PORT ?? 8091);

async function standInUrl(): Promise<string> {
  await listen(new StandIn(), API_PORT);
  // A phone on the same network reaches this machine by its address, never as "localhost".
  const addresses = Object.values(networkInterfaces()).flatMap((list) => list ?? []);
  const own = addresses.find(({ family, internal }) => family === 'IPv4' && !internal)?.address ?? 'localhost';
  console.log(`
Quenmara Pro runs at http://localhost:${APP_PORT} against a stand-in server on port ${API_PORT}.
Every account has the password ${PASSWORD}; authenticator codes are ${ONE_TIME_CODE}.

${ACCOUNTS.map(({ user }) => `  ${user.email.padEnd(42)}${user.facilityName}`).join('\n')}
`);
  return `http://${own}:${API_PORT}/api/v1`;
}

async function start(): Promise<void> {
  const url = process.env.EXPO_PUBLIC_API_URL || (await standInUrl());
  // No browser is opened: the bundler would end where there is none.
  const args = [require.resolve('expo/bin/cli'), 'start', '--clear', '--port', String(APP_PORT)];
  const app = spawn(process.execPath, args, { stdio: 'inherit', env: { ...process.env, EXPO_PUBLIC_API_URL: url } });
  app.on('exit', (code) => process.exit(code ?? 0));
  process.on('exit', () => app.kill());
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => app.kill(signal));
}

void start();
