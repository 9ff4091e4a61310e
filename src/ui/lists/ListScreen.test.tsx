import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { Phone } from '../../../dev/test/Phone';
import { Button } from '../Button';
import { ListScreen } from './ListScreen';
import { Place, Places } from './Place';

test('a row that slides up into the place of one that has gone takes no touch for a moment', () => {
  jest.useFakeTimers();
  const accept = jest.fn();
  const list = (names: string[]) => (
    <ListScreen
      data={names}
      keyExtractor={(name) => name}
      renderItem={({ item }) => <Button label={`Accept ${item}`} onPress={() => accept(item)} />}
    />
  );
  const tap = (name: string) => fireEvent.press(screen.getByRole('button', { name: `Accept ${name}` }));
  render(list(['Ada', 'Bola', 'Chidi']), { wrapper: Phone });
  tap('Ada');
  screen.rerender(list(['Bola', 'Chidi']));
  tap('Bola');
  expect(accept.mock.calls).toEqual([['Ada']]);
  act(() => jest.advanceTimersByTime(500));
  tap('Bola');
  expect(accept.mock.calls).toEqual([['Ada'], ['Bola']]);
});

test('a row that has just come in on top of a list takes no touch', async () => {
  jest.useFakeTimers();
  const accept = jest.fn();
  const list = (names: string[]) => (
    <ListScreen
      data={names}
      keyExtractor={(name) => name}
      renderItem={({ item }) => <Button label={`Accept ${item}`} onPress={() => accept(item)} />}
    />
  );
  render(list(['Ada', 'Bola']), { wrapper: Phone });
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  screen.rerender(list(['Chidi', 'Ada', 'Bola']));
  fireEvent.press(screen.getByRole('button', { name: 'Accept Chidi' }));
  expect(accept.mock.calls).toEqual([]);
});

test('a row that is only scrolled to takes a touch at once', async () => {
  jest.useFakeTimers();
  const accept = jest.fn();
  const list = (mounted: string[]) => (
    <Places names={['Ada', 'Bola']}>
      {mounted.map((name, at) => (
        <Place key={name} at={at}>
          <Button label={name} onPress={accept} />
        </Place>
      ))}
    </Places>
  );
  render(list(['Ada']), { wrapper: Phone });
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  screen.rerender(list(['Ada', 'Bola']));
  fireEvent.press(screen.getByRole('button', { name: 'Bola' }));
  expect(accept).toHaveBeenCalled();
});
