import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { OTPInput } from './OTPInput';

test('a typed or pasted code is reduced to its digits and sent on the last one, once', () => {
  const send = jest.fn();
  const Form = () => {
    const [code, setCode] = useState('');
    return <OTPInput value={code} onChange={setCode} onComplete={send} />;
  };
  render(<Form />);
  const field = screen.getByLabelText('Code, 6 digits');

  fireEvent.changeText(field, '12345');
  expect(send).not.toHaveBeenCalled();
  fireEvent.changeText(field, 'Code: 123 456 789');
  expect(field.props.value).toBe('123456');
  fireEvent.changeText(field, '1234567');
  expect(send.mock.calls).toEqual([['123456']]);
});
