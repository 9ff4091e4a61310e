import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { Phone } from '../../../dev/test/Phone';
import { ListScreen } from '../lists/ListScreen';
import { Screen, type ScreenProps } from './Screen';
import { routerNav, type ScreenNav, ScreenNavProvider } from './screenNav';
import { Text } from '../Text';

const inApp = (body: ReactElement, nav?: Partial<ScreenNav>) => (
  <Phone>
    <ScreenNavProvider value={{ ...routerNav, isRootRoute: false, ...nav }}>{body}</ScreenNavProvider>
  </Phone>
);

test.each<[string, boolean, ScreenProps, boolean]>([
  ['a pushed screen', false, {}, true],
  ['a root', true, {}, false],
  ['a root that asks for one', true, { back: '/landing' }, true],
  ['a screen that wants none', false, { back: false }, false],
  ['a screen with a button of its own', false, { headerLeft: <View />, back: true }, false],
])('automatic back button: %s', (_, isRootRoute, props, expected) => {
  render(inApp(<Screen title="Ward" {...props} />, { isRootRoute }));
  expect(screen.queryByRole('button', { name: 'Go back' }) !== null).toBe(expected);
});

test('going back without history replaces the screen with its fallback', () => {
  const canGoBack = jest.fn(() => false);
  const [replace, goBack] = [jest.fn(), jest.fn()];
  render(inApp(<Screen title="Ward" back="/landing" />, { canGoBack, replace, goBack }));
  fireEvent.press(screen.getByRole('button', { name: 'Go back' }));
  expect(replace).toHaveBeenCalledWith('/landing');

  canGoBack.mockReturnValue(true);
  fireEvent.press(screen.getByRole('button', { name: 'Go back' }));
  expect([goBack, replace].map((way) => way.mock.calls.length)).toEqual([1, 1]);
});

test('a long list draws only its beginning, and a refresh that changes one record draws one row', () => {
  const drawn: string[] = [];
  const Row = ({ name }: { name: string }) => {
    drawn.push(name);
    return <Text>{name}</Text>;
  };
  const patients = Array.from({ length: 1000 }, (_, id) => ({ id: String(id), name: `Patient ${id}` }));
  const draw = ({ item }: { item: { name: string } }) => <Row name={item.name} />;
  const list = (data: typeof patients) =>
    inApp(<ListScreen data={data} keyExtractor={({ id }) => id} renderItem={draw} />);
  const { rerender } = render(list(patients));
  expect(drawn.length).toBeLessThan(50);

  drawn.length = 0;
  rerender(list([{ id: '0', name: 'Ada Obi' }, ...patients.slice(1)]));
  expect(drawn).toEqual(['Ada Obi']);
});
