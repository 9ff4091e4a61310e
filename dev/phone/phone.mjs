/** The command. README.md says what it shows, and what it can't. */
import { mkdtempSync, rmSync } from 'node:fs';
import { availableParallelism, tmpdir, totalmem } from 'node:os';
import path from 'node:path';
import { parseArgs } from 'node:util';

import { check } from './check.mjs';
import { DEVICES, Phone } from './device.mjs';
import { compile } from './engine.mjs';
import { errorsOf, faultsOf } from './faults.mjs';
import { savePicture } from './picture.mjs';
import { bundleIn, exportApp } from './project.mjs';

const USAGE = `
  npm run phone -- look <account> <address> [step…]   draws one view, prints the picture's path and the view's faults
  npm run phone -- check [filter]                     prints the faults of all places and views with that in their name

  --size phone|tablet|412x915   look: a phone unless given; check: a phone and a tablet
  --font-scale 1.3              the system's text size; Android goes up to 2
  --keyboard                    look: with the keyboard up
  --workers 3                   check: one for each core, if there is the memory
  --export <folder>             one made by "expo export -p android --no-bytecode --no-minify"`;

/** Bytes that a worker may come to need, with some left for the rest of the machine. */
const ROOM = 2 * 2 ** 30;

const OPTIONS = {
  size: { type: 'string' },
  'font-scale': { type: 'string', default: '1' },
  keyboard: { type: 'boolean', default: false },
  workers: { type: 'string', default: String(Math.ceil(Math.min(availableParallelism(), totalmem() / ROOM))) },
  export: { type: 'string', default: '' },
};

try {
  process.exitCode = (await run(parseArgs({ options: OPTIONS, allowPositionals: true }))) ? 0 : 1;
} catch (thrown) {
  console.error(thrown.message);
  process.exitCode = 2;
}

async function run({ values: options, positionals: [command, ...words] }) {
  const [fontScale, workers] = [options['font-scale'], options.workers].map(Number);
  const isUnderstood = command === 'look' ? words.length >= 2 : command === 'check' && words.length <= 1;
  if (!isUnderstood || !(fontScale > 0 && workers >= 1)) throw new Error(USAGE);
  const sizes = options.size ? [options.size] : Object.keys(DEVICES);
  const devices = Object.fromEntries(sizes.map((size) => [size, { ...deviceOf(size), fontScale }]));

  const bundle = bundleIn(options.export || freshExport());
  if (command === 'check') return check({ bundle, devices, workers, filter: words[0] });
  return look(bundle, devices[sizes[0]], words, options.keyboard);
}

function deviceOf(size) {
  const [, width, height] = /^(\d+)x(\d+)$/.exec(size)?.map(Number) ?? [];
  if (!width && !DEVICES[size]) throw new Error(USAGE);
  return DEVICES[size] ?? { ...DEVICES.phone, width, height };
}

/** Of the files as they are now. Metro's cache makes it a matter of seconds after the first time. */
function freshExport() {
  const folder = mkdtempSync(path.join(tmpdir(), 'phone-export-'));
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  exportApp(folder);
  return folder;
}

async function look(bundle, device, [account, address, ...steps], withKeyboard) {
  const phone = new Phone(device);
  const faults = [];
  try {
    await phone.open(compile(bundle), account, address);
    for (const step of steps) await phone.take(step);
  } catch (thrown) {
    faults.push(...errorsOf(phone), `step: ${thrown.message}`);
  }

  // After a step that failed, the picture shows what stood in the way.
  if (phone.renderer.root) {
    if (withKeyboard) await phone.setKeyboard(true);
    const file = path.join(
      mkdtempSync(path.join(tmpdir(), 'phone-look-')),
      `${address.replace(/\W+/g, '-').slice(1)}.png`,
    );
    const { leftOut } = savePicture(phone, file);
    console.log(leftOut ? `${file}  (without the last ${leftOut} points)` : file);
    if (withKeyboard) await phone.setKeyboard(false);
    faults.push(...(await faultsOf(phone)));
  }
  for (const fault of new Set(faults)) console.log(`  ! ${fault}`);
  return !faults.length;
}
