/** All that is taken from the rest of the project. It is TypeScript, and so is required through tsx. */
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';

// The stand-in's records are those of a day in Nigeria.
process.env.TZ ??= 'Africa/Lagos';

const require = createRequire(import.meta.url);
require('tsx/cjs');
const { accountNamed, ONE_TIME_CODE } = require('../server/people');
export const { StandIn } = require('../server/standIn');
export const { PLACES } = require('../test/places');
export const { VIEWS, CONTROLS } = require('../test/views');

/** What a build would embed for expo-constants. */
export const SETTINGS = require('expo/config').getConfig(process.cwd(), { isPublicConfig: true }).exp;

export const FONT_FILES = SETTINGS.plugins.find(([name]) => name === 'expo-font')[1].fonts;

/** What the phone has stored at the start. Otherwise the question about alerts lies over the first screen. */
export const STORED = { 'quenmara.pushPrimed': '1' };

export function stepsToSignIn(name) {
  const { user, password, hasSecondFactor } = accountNamed(name);
  const steps = ['Log in', `Work email = ${user.email}`, `Password = ${password}`, 'Sign in'];
  return hasSecondFactor ? [...steps, `Code, 6 = ${ONE_TIME_CODE}`] : steps;
}

/** The production bundle, but as readable JavaScript: Node can't run Hermes's bytecode. */
export function exportApp(folder) {
  const options = ['--platform', 'android', '--no-bytecode', '--no-minify', '--output-dir', folder];
  const { status, stdout, stderr } = spawnSync(
    process.execPath,
    [require.resolve('expo/bin/cli'), 'export', ...options],
    {
      env: { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
    },
  );
  if (status !== 0) throw new Error(`The Android export fails:\n${stdout}${stderr}`);
}

export function bundleIn(folder) {
  const { fileMetadata } = JSON.parse(readFileSync(path.join(folder, 'metadata.json'), 'utf8'));
  const bundle = fileMetadata.android?.bundle;
  if (!bundle?.endsWith('.js')) throw new Error(`${folder} is no Android export made with --no-bytecode --no-minify`);
  return path.resolve(folder, bundle);
}
