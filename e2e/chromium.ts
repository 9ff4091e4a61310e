import { execFileSync } from 'node:child_process';

/** The machine's own Chromium: CHROMIUM, or the one on the path. */
export const chromium = (): string => process.env.CHROMIUM ?? execFileSync('which', ['chromium']).toString().trim();
