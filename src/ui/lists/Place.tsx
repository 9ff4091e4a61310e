import { createContext, type ReactNode, useContext, useState } from 'react';
import { View, type ViewProps } from 'react-native';

import { useSeen } from '../useSeen';

/** Whether a list that the person knows has just changed: a row that comes then has pushed another away. */
const IsMoving = createContext(false);

/** Around the `Place`s of one list, with the `names` of all its rows. One that is merely scrolled to is no newcomer. */
export function Places({ names, children }: { names: readonly unknown[]; children: ReactNode }) {
  const all = names.join();
  const seen = useSeen(all, '');
  return <IsMoving value={!!seen && seen !== all}>{children}</IsMoving>;
}

/**
 * Around a row of a list that others change too, with its number as `at`: when one leaves or comes, its neighbours slide
 * under a finger that was meant for it. Neither they nor the newcomer take a touch for a moment, lest somebody else's
 * referral is accepted.
 */
export function Place({ at, ...view }: Omit<ViewProps, 'pointerEvents'> & { at: number }) {
  const isMoving = useContext(IsMoving);
  const [before] = useState(isMoving ? NOWHERE : at);
  return <View {...view} pointerEvents={useSeen(at, before) === at ? 'auto' : 'none'} />;
}

const NOWHERE = -1;
