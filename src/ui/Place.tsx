import { View, type ViewProps } from 'react-native';

import { useSeen } from './useSeen';

/**
 * Around a row of a list that others change too, with its number as `at`: when one leaves or comes, its neighbours slide
 * under a finger that was meant for it. They take no touch for a moment, lest somebody else's referral is accepted.
 */
export const Place = ({ at, ...view }: Omit<ViewProps, 'pointerEvents'> & { at: number }) => (
  <View {...view} pointerEvents={useSeen(at) === at ? 'auto' : 'none'} />
);
