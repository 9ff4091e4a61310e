import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Autocomplete } from './Autocomplete';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('only the newest search answers, and none after a pick', async () => {
  const answers = new Map<string, (drugs: string[]) => void>();
  const fetchSuggestions = (query: string) => new Promise<string[]>((done) => answers.set(query, done));
  const answer = (query: string, drugs: string[]) => act(async () => answers.get(query)?.(drugs));
  const Form = () => {
    const [drug, setDrug] = useState('');
    return (
      <Autocomplete
        label="Drug"
        value={drug}
        onChangeText={setDrug}
        fetchSuggestions={fetchSuggestions}
        getLabel={(name) => name}
      />
    );
  };
  render(<Form />);
  const field = screen.getByLabelText('Drug');
  const type = (text: string) => {
    fireEvent.changeText(field, text);
    act(() => jest.advanceTimersByTime(250));
  };

  fireEvent(field, 'focus');
  type('am');
  type('amo');
  await answer('amo', ['Amoxicillin']);
  await answer('am', ['Amlodipine']);
  expect(screen.queryByText('Amlodipine')).toBeNull();

  type('amox');
  fireEvent.press(screen.getByText('Amoxicillin'));
  await answer('amox', ['Amoxicillin']);
  expect(field.props.value).toBe('Amoxicillin');
  expect(screen.queryByText('Amoxicillin')).toBeNull();
});

test('a medicine that has just slid under the finger is not taken', async () => {
  const answers = new Map<string, (drugs: string[]) => void>();
  const fetchSuggestions = (query: string) => new Promise<string[]>((done) => answers.set(query, done));
  const answer = (query: string, drugs: string[]) => act(async () => answers.get(query)?.(drugs));
  const Form = () => {
    const [drug, setDrug] = useState('');
    return (
      <Autocomplete
        label="Drug"
        value={drug}
        onChangeText={setDrug}
        fetchSuggestions={fetchSuggestions}
        getLabel={(name) => name}
      />
    );
  };
  render(<Form />);
  const field = screen.getByLabelText('Drug');
  const write = (text: string) => {
    fireEvent.changeText(field, text);
    act(() => jest.advanceTimersByTime(250));
  };
  fireEvent(field, 'focus');
  write('me');
  await answer('me', ['Mefenamic acid', 'Metformin']);
  await act(() => jest.advanceTimersByTimeAsync(3_000));
  screen.getByText('Metformin');
  write('met');
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  screen.getByText('Metformin');
  await answer('met', ['Metformin', 'Metronidazole']);
  // The finger was on its way to the second row: Metformin.
  fireEvent.press(screen.getByText('Metronidazole'));
  expect(field.props.value).toBe('met');
});
