import { createContext, type ReactNode, useContext, useState } from 'react';
import { View, type ViewProps } from 'react-native';

import { useSeen } from './useSeen';

/** Whether the person knows the list already, so that a row that comes has pushed another away. */
const IsKnown = createContext(false);

/** Around the `Place`s of one list; `isEmpty` as long as it has no row. */
export const Places = ({ isEmpty, children }: { isEmpty: boolean; children: ReactNode }) => (
  <IsKnown value={useSeen(!isEmpty, false)}>{children}</IsKnown>
);

/**
 * Around a row of a list that others change too, with its number as `at`: when one leaves or comes, its neighbours slide
 * under a finger that was meant for it. Neither they nor the newcomer take a touch for a moment, lest somebody else's
 * referral is accepted.
 */
export function Place({ at, ...view }: Omit<ViewProps, 'pointerEvents'> & { at: number }) {
  const isKnown = useContext(IsKnown);
  const [before] = useState(isKnown ? NOWHERE : at);
  return <View {...view} pointerEvents={useSeen(at, before) === at ? 'auto' : 'none'} />;
}

const NOWHERE = -1;
