import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';

import { chooseFiles } from './chooseFile';

/** As much of a file input as is needed, which nothing here holds on to. */
class FakeInput extends EventTarget {
  files = [new File(['x'], 'wound.jpg')];
  click = () => {};
}

it('gets the file of a person who took their time', async () => {
  let input!: WeakRef<FakeInput>;
  const createElement = () => {
    const made = new FakeInput();
    input = new WeakRef(made);
    return made;
  };
  Object.assign(globalThis, { document: { createElement } });
  const chosen = chooseFiles('image/*');
  // The memory is tidied meanwhile, but not before the next turn.
  await new Promise((done) => setImmediate(done));
  setFlagsFromString('--expose-gc');
  runInNewContext('gc')();

  expect(input.deref()?.dispatchEvent(new Event('change'))).toBe(true);
  expect(await chosen).toEqual([expect.objectContaining({ name: 'wound.jpg' })]);
});
