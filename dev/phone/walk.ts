/** One of the check's processes: goes the ways that it is sent, and answers with the views along each. */
import type { Script } from 'node:vm';

import type { Job } from './check';
import { Phone } from './device';
import { compile } from './engine';
import { errorsOf, faultsOf } from './faults';

export interface View {
  /** The steps that led there. */
  where: string;
  faults: string[];
}

const [, , bundle = ''] = process.argv;
const script = compile(bundle);
process.on('message', async (job: Job) => process.send?.(await walk(script, job)));

/** A fault is told where it shows first. */
async function walk(script: Script, { place: { as, at, steps = [] }, device }: Job): Promise<View[]> {
  const phone = new Phone(device);
  const views: View[] = [];
  const told = new Set<string>();
  let where = `${as} ${at}`;
  const note = (faults: string[]) =>
    views.push({ where, faults: faults.filter((fault) => !told.has(fault) && told.add(fault)) });
  try {
    await phone.open(script, as, at);
    if (!steps.length) note(await faultsOf(phone));
    for (const step of steps) {
      where += ` > ${step}`;
      await phone.take(step);
      note(await faultsOf(phone));
    }
  } catch (thrown) {
    note([...errorsOf(phone), `step: ${(thrown as Error).message}`]);
  }
  return views;
}
