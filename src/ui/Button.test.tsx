import { fireEvent, render, screen } from '@testing-library/react-native';
import { Button } from './Button';

test('a busy button shows only that it is busy, says so, and takes no presses', () => {
  const press = jest.fn();
  const { rerender } = render(<Button label="Dispense" onPress={press} />);
  fireEvent.press(screen.getByRole('button', { name: 'Dispense' }));
  expect(press).toHaveBeenCalledTimes(1);

  rerender(<Button label="Dispense" onPress={press} loading />);
  fireEvent.press(screen.getByRole('button', { name: 'Dispense', busy: true, disabled: true }));
  expect(screen.queryByText('Dispense')).toBeNull();
  expect(press).toHaveBeenCalledTimes(1);
});
