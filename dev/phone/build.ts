/** What a build makes of the project: its settings, its fonts and its bundle. */
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';

import { getConfig } from 'expo/config';

/** What a build embeds for expo-constants. */
export const SETTINGS = getConfig(process.cwd(), { isPublicConfig: true }).exp;

/** Those that it embeds for expo-font. */
export const FONT_FILES: string[] = SETTINGS.plugins?.find(([name]) => name === 'expo-font')?.[1].fonts;

/** The production bundle, but as readable JavaScript: Node can't run Hermes's bytecode. */
export function exportApp(folder: string): void {
  const cli = createRequire(import.meta.url).resolve('expo/bin/cli');
  const options = ['--platform', 'android', '--no-bytecode', '--no-minify', '--output-dir', folder];
  const { status, stdout, stderr } = spawnSync(process.execPath, [cli, 'export', ...options], {
    env: { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
  if (status !== 0) throw new Error(`The Android export fails:\n${stdout}${stderr}`);
}

export function bundleIn(folder: string): string {
  const { fileMetadata } = JSON.parse(readFileSync(path.join(folder, 'metadata.json'), 'utf8'));
  const bundle: string | undefined = fileMetadata.android?.bundle;
  if (!bundle?.endsWith('.js')) throw new Error(`${folder} is no Android export made with --no-bytecode --no-minify`);
  return path.resolve(folder, bundle);
}
