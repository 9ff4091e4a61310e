import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { PickOne } from './PickOne';

type Hit = { id: string };

function Picker({ search }: { search: (text: string) => Promise<Hit[]> }) {
  const [chosen, choose] = useState<Hit | null>(null);
  return <PickOne label="Patient" {...{ search, chosen }} describe={({ id }) => ({ title: id })} onChoose={choose} />;
}

test('nobody can be picked, or stays picked, for another text than the one on show', async () => {
  jest.useFakeTimers();
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Patient'), text);
  const rest = () => act(() => jest.advanceTimersByTimeAsync(300));
  const search = jest
    .fn()
    .mockResolvedValueOnce([{ id: 'Ada Obi' }])
    .mockRejectedValue(new Error('No signal'));
  render(<Picker search={search} />);
  type('Ada');
  await rest();
  fireEvent.press(screen.getByText('Ada Obi'));
  expect(screen.getByRole('button', { name: 'Change Ada Obi' })).toBeOnTheScreen();
  expect(screen.getByLabelText('Patient')).toHaveDisplayValue('Ada Obi');

  type('Musa');
  expect(screen.queryByText('Ada Obi')).toBeNull();
  await rest();
  expect(screen.queryByText('Ada Obi')).toBeNull();
  expect(screen.getByText('No signal')).toBeOnTheScreen();
});
