import { fireEvent, render, screen, waitFor, waitForElementToBeRemoved } from '@testing-library/react-native';
import { TimestampedAddendaCard } from './TimestampedAddendaCard';

test('addenda stand oldest first, those without a time before all others', () => {
  render(
    <TimestampedAddendaCard
      onSubmit={async () => {}}
      addendums={[
        { timestamp: '2025-05-04T10:05:00Z', content: 'third' },
        { text: 'first' },
        { timestamp: 'soon', createdAt: '2025-05-04T09:40:00Z', content: 'second' },
      ]}
    />,
  );
  expect(screen.getAllByText(/^(first|second|third)$/).map((entry) => entry.props.children)).toEqual([
    ...['first', 'second', 'third'],
  ]);
});

test('an addendum that could not be saved stays in the editor', async () => {
  const onSubmit = jest.fn().mockRejectedValueOnce(new Error('Record is closed')).mockResolvedValue(undefined);
  render(<TimestampedAddendaCard onSubmit={onSubmit} placeholder="Addendum" />);
  fireEvent.press(screen.getByRole('button', { name: '+ Add Addendum' }));
  const save = () => fireEvent.press(screen.getByRole('button', { name: 'Save Addendum' }));

  save();
  expect(onSubmit).not.toHaveBeenCalled();
  fireEvent.changeText(screen.getByLabelText('Addendum'), ' Wound dry \n');
  save();
  await waitFor(() => screen.getByRole('button', { name: 'Save Addendum', busy: false }));
  expect(screen.getByLabelText('Addendum').props.value).toBe(' Wound dry \n');
  save();
  await waitForElementToBeRemoved(() => screen.queryByLabelText('Addendum'));
  expect(onSubmit).toHaveBeenLastCalledWith('Wound dry');
});
