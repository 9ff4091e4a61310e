import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { FacilityChooser } from './FacilityChooser';

const button = (name: string) => screen.getByRole('button', { name });

test('records are opened for a reason, which is kept until the chooser goes', async () => {
  const onChosen = jest.fn().mockRejectedValueOnce(new Error('Not on shift')).mockResolvedValue(undefined);
  const chooser = (
    <FacilityChooser
      title="Choose a laboratory"
      description="To see its orders."
      noun="laboratory"
      onChosen={onChosen}
      loadChoices={async () => [{ facilityId: 'f5', name: 'Clearwater' }, { facilityId: 'f6' }]}
      requireReason
    />
  );
  const { unmount } = render(chooser);
  fireEvent.press(await screen.findByRole('button', { name: 'Open Clearwater' }));
  fireEvent.press(button('Open laboratory'));
  expect(screen.getByText(/^Say why you need/)).toBeVisible();
  expect(onChosen).not.toHaveBeenCalled();

  fireEvent.changeText(screen.getByLabelText('Reason'), ' A doctor asked ');
  fireEvent.press(button('Open laboratory'));
  fireEvent.press(button('Open laboratory'));
  expect(await screen.findByText('Not on shift')).toBeVisible();
  expect(onChosen).toHaveBeenCalledTimes(1);

  fireEvent.press(button('Back'));
  fireEvent.press(button('Open f6'));
  const typed = () => screen.getByLabelText('Reason').props.value;
  expect(typed()).toBe(' A doctor asked ');
  unmount();

  render(chooser);
  fireEvent.press(await screen.findByRole('button', { name: 'Open f6' }));
  expect(typed()).toBe('');
  fireEvent.changeText(screen.getByLabelText('Reason'), ' A patient complained ');
  await act(async () => void fireEvent.press(button('Open laboratory')));
  expect(onChosen).toHaveBeenLastCalledWith({ facilityId: 'f6' }, 'A patient complained');
});

test('a search that finds nothing in a full list says that there are more', async () => {
  const hundred = Array.from({ length: 100 }, (_, place) => ({ facilityId: `f${place}` }));
  const loadChoices = async () => hundred;
  render(
    <FacilityChooser title="Choose" description="" noun="facility" onChosen={jest.fn()} loadChoices={loadChoices} />,
  );
  fireEvent.changeText(await screen.findByLabelText('Search'), 'Zuma');
  screen.getByText('Nothing matches “Zuma”.');
  screen.getByText(/^Not every facility is listed/);
});
