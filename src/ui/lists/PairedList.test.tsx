import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';

import { Phone } from '../../../dev/test/Phone';
import { Button } from '../Button';
import { PairedList } from './PairedList';

const window = Dimensions.get('window');
beforeEach(() => Dimensions.set({ window: { ...window, width: 1280 } }));
afterEach(() => act(() => Dimensions.set({ window })));

test('on a tablet, too, a card that moves into the place of another takes no touch for a moment', () => {
  jest.useFakeTimers();
  const accept = jest.fn();
  const list = (names: string[]) => (
    <PairedList
      data={names}
      keyExtractor={(name) => name}
      renderItem={({ item }) => <Button label={`Accept ${item}`} onPress={() => accept(item)} />}
    />
  );
  const tap = (name: string) => fireEvent.press(screen.getByRole('button', { name: `Accept ${name}` }));
  render(list(['Ada', 'Bola', 'Chidi', 'Dede']), { wrapper: Phone });
  screen.rerender(list(['Ada', 'Chidi', 'Dede']));
  tap('Chidi');
  tap('Dede');
  expect(accept).not.toHaveBeenCalled();
  tap('Ada');
  act(() => jest.advanceTimersByTime(500));
  tap('Chidi');
  expect(accept.mock.calls).toEqual([['Ada'], ['Chidi']]);
});
