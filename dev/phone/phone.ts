/** `npm run phone`. README.md says what it shows, and what it can't. */
import { mkdtempSync, rmSync } from 'node:fs';
import { availableParallelism, tmpdir, totalmem } from 'node:os';
import path from 'node:path';
import { parseArgs } from 'node:util';

import { bundleIn, exportApp } from './build';
import { check } from './check';
import { type Device, PHONE, Phone, TABLET } from './device';
import { compile } from './engine';
import { errorsOf, faultsOf } from './faults';
import { savePicture } from './picture';

const USAGE = `
  npm run phone -- look <account> <address> [step…]   draws one view, prints the picture's path and the view's faults
  npm run phone -- check [filter]                     prints the faults of all places and views with that in their name

  --size phone|tablet|412x915   look: a phone unless given; check: a phone and a tablet
  --font-scale 1.3              the system's text size; Android goes up to 2
  --keyboard                    look: with the keyboard up
  --workers 3                   check: one for each core, if there is the memory
  --export <folder>             one made by "expo export -p android --no-bytecode --no-minify"`;

const DEVICES: Record<string, Device> = { phone: PHONE, tablet: TABLET };

/** Bytes that a worker may come to need, with some left for the rest of the machine. */
const ROOM = 2 * 2 ** 30;

// The stand-in's records are those of a day in Nigeria.
process.env.TZ ??= 'Africa/Lagos';

try {
  process.exitCode = (await run()) ? 0 : 1;
} catch (thrown) {
  console.error((thrown as Error).message);
  process.exitCode = 2;
}

async function run(): Promise<boolean> {
  const { values: options, positionals } = parseArgs({
    options: {
      size: { type: 'string' },
      'font-scale': { type: 'string', default: '1' },
      keyboard: { type: 'boolean', default: false },
      workers: { type: 'string', default: String(Math.ceil(Math.min(availableParallelism(), totalmem() / ROOM))) },
      export: { type: 'string' },
    },
    allowPositionals: true,
  });
  const [command, ...words] = positionals;
  const fontScale = Number(options['font-scale']);
  const workers = Number(options.workers);
  const isUnderstood = command === 'look' ? words.length >= 2 : command === 'check' && words.length <= 1;
  if (!isUnderstood || !(fontScale > 0 && workers >= 1)) throw new Error(USAGE);
  const deviceOf = (size: string) => ({ ...(DEVICES[size] ?? customDevice(size)), fontScale });

  const bundle = bundleIn(options.export ?? freshExport());
  if (command === 'look') return look(bundle, deviceOf(options.size ?? 'phone'), words, options.keyboard);
  const sizes = options.size ? [options.size] : Object.keys(DEVICES);
  const devices = Object.fromEntries(sizes.map((size) => [size, deviceOf(size)]));
  return check({ bundle, devices, workers, filter: words[0] });
}

function customDevice(size: string): Device {
  const [, width, height] = /^(\d+)x(\d+)$/.exec(size) ?? [];
  if (!width) throw new Error(USAGE);
  return { ...PHONE, width: Number(width), height: Number(height) };
}

/** Of the files as they are now. Metro's cache makes it a matter of seconds after the first time. */
function freshExport(): string {
  const folder = mkdtempSync(path.join(tmpdir(), 'phone-export-'));
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  exportApp(folder);
  return folder;
}

async function look(bundle: string, device: Device, words: string[], withKeyboard: boolean): Promise<boolean> {
  const [account = '', address = '', ...steps] = words;
  const phone = new Phone(device);
  const faults = new Set<string>();
  try {
    await phone.open(compile(bundle), account, address);
    for (const step of steps) await phone.take(step);
  } catch (thrown) {
    for (const fault of [...errorsOf(phone), `step: ${(thrown as Error).message}`]) faults.add(fault);
  }

  // After a step that failed, the picture shows what stood in the way.
  if (phone.renderer.root) {
    if (withKeyboard) await phone.setKeyboard(true);
    const name = `${address.replace(/\W+/g, '-').slice(1)}.png`;
    const file = path.join(mkdtempSync(path.join(tmpdir(), 'phone-look-')), name);
    const leftOut = savePicture(phone, file);
    console.log(leftOut ? `${file}  (without the last ${leftOut} points)` : file);
    if (withKeyboard) await phone.setKeyboard(false);
    for (const fault of await faultsOf(phone)) faults.add(fault);
  }
  for (const fault of faults) console.log(`  ! ${fault}`);
  return !faults.size;
}
