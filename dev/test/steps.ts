import { fireEvent, screen } from '@testing-library/react-native';

import { CONTROLS } from './views';

type Element = typeof screen.root;

/** Takes a step of a way to a view, as the browser does. Gives false where its control isn't on show. */
export function take(step: string): boolean {
  const within = screen.UNSAFE_root.findAll((one) => String(one.type) === 'Modal').at(-1) ?? screen.UNSAFE_root;
  const [name = '', text] = step.split(' = ');
  const candidates = text === undefined ? withRole(within, CONTROLS) : within.findAll(isField);
  const control =
    candidates.find((one) => nameOf(one) === name) ?? candidates.find((one) => nameOf(one).includes(name));
  if (!control) return false;
  if (text === undefined) fireEvent.press(control);
  else fireEvent.changeText(control, text);
  return true;
}

/** The steps that lead through the tabs which aren't on show. */
export const otherTabs = (): string[] =>
  withRole(screen.UNSAFE_root, ['tab'])
    .filter(({ props }) => !props.accessibilityState?.selected)
    .map(nameOf);

// The testing library's own search by role and name takes ten times as long.
const withRole = (within: Element, roles: readonly string[]): Element[] =>
  within.findAll(
    ({ type, props }) => typeof type === 'string' && roles.includes(props.role ?? props.accessibilityRole),
  );

const isField = ({ type }: Element) => String(type) === 'TextInput';

const nameOf = (element: Element | string): string =>
  typeof element === 'string'
    ? element
    : (element.props['aria-label'] ??
      element.props.accessibilityLabel ??
      element.children.map(nameOf).filter(Boolean).join(' '));
