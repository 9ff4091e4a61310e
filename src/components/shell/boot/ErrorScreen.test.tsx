import { screen } from '@testing-library/react-native';

import { address, openApp, press } from '../../../../dev/test/app';

let mockFault: unknown;

jest.mock('@/ui/BrandLogoMark', () => ({
  BrandLogoMark: () => {
    if (mockFault) throw mockFault;
    return null;
  },
}));

test('a failure shows its reason and two ways out', async () => {
  const told = jest.spyOn(console, 'error').mockImplementation(() => {});
  mockFault = new Error('No such colour');
  await openApp('/landing');
  await screen.findByText('No such colour');
  await press('Try Again');
  await screen.findByText('No such colour');

  mockFault = undefined;
  await press('Return Home');
  await screen.findByText('Your patients.');
  expect(address()).toBe('/landing');
  expect(told).toHaveBeenCalledWith('[ProErrorBoundary]', 'No such colour', expect.any(String));
});
