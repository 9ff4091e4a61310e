import { screen } from '@testing-library/react-native';

import { camera } from '@/platform/camera';

import { lookAwayAndBack, openScreen } from '../../../dev/test/app';
import { playCamera } from '../../../dev/test/camera';

test('a camera that could not start is tried again by who comes back', async () => {
  playCamera();
  jest.spyOn(camera, 'loadPreview').mockRejectedValueOnce(new Error('Failed to load split bundle'));
  await openScreen('/scan', { as: 'pharmacist' });
  await screen.findByText('Camera preview could not start.');
  await lookAwayAndBack();
  await screen.findByText('Center medicine box in frame');
});
