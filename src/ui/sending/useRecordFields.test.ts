import { act, renderHook } from '@testing-library/react-native';

import { useRecordFields } from './useRecordFields';

test('a field follows its record until somebody types there, and then shows both', () => {
  const form = renderHook((now: { findings: string }) => useRecordFields(now), {
    initialProps: { findings: 'Clear' },
  });
  const seen = () => form.result.current;
  form.rerender({ findings: 'Clear lungs' });
  expect(seen().fields).toEqual({ findings: 'Clear lungs' });

  act(() => seen().set('findings', 'Fluid'));
  expect(seen().bind('findings')).not.toHaveProperty('warning');
  form.rerender({ findings: 'Fracture' });
  act(() => seen().set('findings', 'Fluid left'));
  expect(seen().bind('findings')).toMatchObject({ value: 'Fluid left', warning: 'Changed meanwhile: Fracture' });
  expect(seen().changed).toEqual({ findings: 'Fluid left' });
});
