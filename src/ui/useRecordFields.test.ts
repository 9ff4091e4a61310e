/*
 * Takes one form through successive records, so each step relies on the texts typed and the record
 * passed before it.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useRecordFields } from './useRecordFields';

test('a field follows its record until somebody types there, and then shows both', () => {
  const form = renderHook(
    (now: { findings: string; batch: string; amount: string }) =>
      useRecordFields(now, { batch: 'stays', amount: 'empties' }),
    {
      initialProps: { findings: 'Clear', batch: 'A1', amount: '500' },
    },
  );
  // Looked up on each call, because a render replaces `result.current`.
  const seen = () => form.result.current;
  form.rerender({ findings: 'Clear lungs', batch: 'B2', amount: '500' });
  expect(seen().fields).toEqual({ findings: 'Clear lungs', batch: 'A1', amount: '500' });

  act(() => seen().set('findings', 'Fluid'));
  expect(seen().bind('findings')).not.toHaveProperty('warning');
  form.rerender({ findings: 'Fracture', batch: 'B2', amount: '200' });
  // Typing on keeps `over` at 'Clear lungs', so the warning about 'Fracture' outlasts this second
  // edit.
  act(() => seen().set('findings', 'Fluid left'));
  expect(seen().bind('findings')).toMatchObject({ value: 'Fluid left', warning: 'Changed meanwhile: Fracture' });
  expect(seen().changed).toEqual({ findings: 'Fluid left' });

  expect(seen().fields.amount).toBe('');
  // Here `over` becomes the current '200', so the text shows until the record says '0'.
  act(() => seen().set('amount', '200'));
  expect(seen().fields.amount).toBe('200');
  form.rerender({ findings: 'Fracture', batch: 'B2', amount: '0' });
  expect(seen().fields.amount).toBe('');
});
