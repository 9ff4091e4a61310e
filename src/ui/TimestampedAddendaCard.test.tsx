import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { ApiError } from '@/core/api/errors';
import { useAuthStore } from '@/core/session/authStore';

import { touch } from '../../dev/test/touch';
import { TimestampedAddendaCard } from './TimestampedAddendaCard';

test('addenda stand oldest first, those without a time before all others', () => {
  render(
    <TimestampedAddendaCard
      subject="record 1"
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

test('an addendum whose sheet was closed while it was sent is there again when that fails, and gone when it worked', async () => {
  let end = (_?: Error) => {};
  const onSubmit = () => new Promise<void>((done, fail) => (end = (why) => (why ? fail(why) : done())));
  const openAndSave = async () => {
    const { unmount } = render(
      <TimestampedAddendaCard subject="record 1" onSubmit={onSubmit} placeholder="Addendum" />,
    );
    const add = screen.queryByRole('button', { name: '+ Add Addendum' });
    if (add) fireEvent.press(add);
    const before = screen.getByLabelText('Addendum').props.value;
    fireEvent.changeText(screen.getByLabelText('Addendum'), 'Wound dry');
    fireEvent.press(screen.getByRole('button', { name: 'Save Addendum' }));
    unmount();
    return before;
  };
  await openAndSave();
  await act(async () => end(new Error('Down')));
  expect(await openAndSave()).toBe('Wound dry');
  await act(async () => end());
  expect(await openAndSave()).toBe('');
});

test('where the card isn’t told which record it is for, the next one has nothing of what was typed', () => {
  const card = <TimestampedAddendaCard onSubmit={async () => {}} />;
  render(card);
  fireEvent.press(screen.getByRole('button', { name: '+ Add Addendum' }));
  fireEvent.changeText(screen.getByLabelText(/^Append/), 'Fell at night');
  screen.unmount();
  render(card);
  expect(screen.queryByDisplayValue('Fell at night')).toBeNull();
});

test('an addendum that could not be saved stays in the editor', async () => {
  const onSubmit = jest.fn().mockRejectedValueOnce(new Error('Record is closed')).mockResolvedValue(undefined);
  render(<TimestampedAddendaCard subject="record 2" onSubmit={onSubmit} placeholder="Addendum" />);
  fireEvent.press(screen.getByRole('button', { name: '+ Add Addendum' }));
  const save = () => touch(screen.getByRole('button', { name: 'Save Addendum' }));

  await save();
  expect(onSubmit).not.toHaveBeenCalled();
  fireEvent.changeText(screen.getByLabelText('Addendum'), ' Wound dry \n');
  await save();
  expect(screen.getByLabelText('Addendum').props.value).toBe(' Wound dry \n');
  await save();
  expect(screen.queryByLabelText('Addendum')).toBeNull();
  expect(onSubmit).toHaveBeenLastCalledWith('Wound dry');
});

test('an addendum without an answer leaves the editor once the record shows it, not a colleague’s equal one', async () => {
  useAuthStore.setState({ user: { userId: 'ada', profile: { firstName: 'Ada', lastName: 'Obi' } } });
  const onSubmit = jest.fn().mockRejectedValue(new ApiError(0, 'No signal'));
  const card = (...authors: object[]) => (
    <TimestampedAddendaCard
      subject="record 3"
      addendums={authors.map((author) => ({ ...author, text: 'Wound dry' }))}
      onSubmit={onSubmit}
      placeholder="Addendum"
    />
  );
  const [own, colleagues] = [{ authorName: 'Ada Obi' }, { authorName: 'Ada Obi', authorId: 'another Ada' }];
  render(card(own));
  fireEvent.press(screen.getByRole('button', { name: '+ Add Addendum' }));
  fireEvent.changeText(screen.getByLabelText('Addendum'), 'Wound dry');
  fireEvent.press(screen.getByRole('button', { name: 'Save Addendum' }));
  await waitFor(() => screen.getByRole('button', { name: 'Save Addendum', busy: false }));
  expect(screen.getByLabelText('Addendum').props.value).toBe('Wound dry');
  screen.rerender(card(own, colleagues, { authorName: 'Bisi Adeyemi' }, {}));
  await act(async () => {});
  expect(screen.getByLabelText('Addendum').props.value).toBe('Wound dry');
  screen.rerender(card(own, colleagues, { authorId: 'ada' }));
  await waitFor(() => expect(screen.queryByLabelText('Addendum')).toBeNull());
});

test('what is typed since a save without an answer stays when the record shows the former text', async () => {
  useAuthStore.setState({ user: { userId: 'ada' } });
  const onSubmit = jest.fn().mockRejectedValue(new ApiError(0, 'No signal'));
  const card = (addendums: object[]) => (
    <TimestampedAddendaCard subject="record 4" addendums={addendums} onSubmit={onSubmit} placeholder="Addendum" />
  );
  render(card([]));
  fireEvent.press(screen.getByRole('button', { name: '+ Add Addendum' }));
  fireEvent.changeText(screen.getByLabelText('Addendum'), 'Wound dry');
  fireEvent.press(screen.getByRole('button', { name: 'Save Addendum' }));
  await waitFor(() => screen.getByRole('button', { name: 'Save Addendum', busy: false }));
  fireEvent.changeText(screen.getByLabelText('Addendum'), 'Dressing changed at ten');
  screen.rerender(card([{ authorId: 'ada', text: 'Wound dry' }]));
  await act(async () => {});
  expect(screen.getByLabelText('Addendum').props.value).toBe('Dressing changed at ten');
});
