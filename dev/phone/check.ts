/** Goes every way through the app on every device, each with a fresh start, shared among processes. */
import { fork } from 'node:child_process';
import { once } from 'node:events';

import { PLACES, type Place } from '../test/places';
import { VIEWS } from '../test/views';
import type { Device } from './device';
import type { View } from './walk';

/** Megabytes. Left to itself, a process that starts one app after another takes gigabytes before it tidies up. */
const MEMORY = 1024;

export interface Job {
  place: Place;
  device: Device;
}

interface Options {
  bundle: string;
  devices: Record<string, Device>;
  /** What a place's name must hold. */
  filter?: string;
  workers: number;
}

/** Prints the faults, and then the counts. Gives whether all is well. */
export async function check({ bundle, devices, filter = '', workers }: Options): Promise<boolean> {
  const places = [...PLACES, ...VIEWS].filter(({ name }) => name.includes(filter));
  if (!places.length) throw new Error(`No place or view has "${filter}" in its name`);
  const waiting = places.flatMap((place) => Object.entries(devices).map(([name, device]) => ({ name, place, device })));
  const views: View[] = [];

  function report(device: string, seen: View[]) {
    for (const { where, faults } of seen) for (const fault of faults) console.log(`${device}  ${where}  ${fault}`);
    views.push(...seen);
  }

  async function work(): Promise<void> {
    const execArgv = [...process.execArgv, `--max-old-space-size=${MEMORY}`];
    const worker = fork(new URL('walk.ts', import.meta.url), [bundle], { execArgv });
    const ended = once(worker, 'exit');
    for (let next; (next = waiting.shift());) {
      const { name, ...job } = next;
      worker.send(job satisfies Job);
      const [seen] = await Promise.race([once(worker, 'message'), ended]);
      if (!Array.isArray(seen)) {
        report(name, [{ where: job.place.name, faults: ['error: the app ended its process'] }]);
        return work();
      }
      report(name, seen);
    }
    worker.disconnect();
  }
  await Promise.all(Array.from({ length: Math.min(workers, waiting.length) }, work));

  const faulty = views.filter(({ faults }) => faults.length);
  const count = faulty.flatMap(({ faults }) => faults).length;
  console.log(`${count} faults in ${faulty.length} of ${views.length} views (${Object.keys(devices).join(', ')})`);
  return !count;
}
