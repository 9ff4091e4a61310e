import { screen } from '@testing-library/react-native';

import { press } from '../../../../dev/test/app';
import { bodiesOf, showSheet } from '../../../../dev/test/sheet';
import { ExtractDetails } from './Scribe';

test('what is found in a transcript is added to the consultation under its heading', async () => {
  const server = await showSheet(<ExtractDetails consultationId="con-6" label="Extract Details" />);
  await press('Extract Details');
  await press('Add Metformin 500 mg');

  expect(screen.queryByText(/Red Flags/)).toBeNull();
  expect(bodiesOf(server, 'POST /consultations/con-6/notes')).toEqual([
    { content: 'Medications: Metformin 500 mg', type: 'clinical-extraction' },
  ]);
});
