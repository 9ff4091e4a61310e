import type * as native from './keyboard';

/** A button keeps its focus, and whoever goes by the keys their place. */
export const dismissKeyboard: typeof native.dismissKeyboard = () =>
  globalThis.document?.querySelector<HTMLElement>('input:focus, textarea:focus')?.blur();

/** Browsers shrink the page for their keyboard by themselves. */
export const onKeyboardChange: typeof native.onKeyboardChange = () => () => {};

/** A browser scrolls a field into view as it gets the focus: taking that for a drag would take the focus away again. */
export const keyboardDismissMode: typeof native.keyboardDismissMode = 'none';

/** The framework has only buttons answer to the space bar; people expect the same of these. */
const PRESSED_BY_SPACE = ['checkbox', 'radio', 'switch', 'tab'];

globalThis.document?.addEventListener('keydown', (event) => {
  const { key, target } = event;
  if (key !== ' ' || !(target instanceof HTMLElement)) return;
  if (!PRESSED_BY_SPACE.includes(target.getAttribute('role') ?? '')) return;
  event.preventDefault();
  target.click();
});
