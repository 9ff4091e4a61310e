import { useEffect } from 'react';

import { useInView } from '@/core/data/useInView';
import { blockBack } from '@/platform/hardwareBack';

/**
 * While it is on, the back button and gesture do nothing: for a screen that shows no way back either. They do on one that
 * a notification has opened over it.
 */
export function useLeaveBlock(isOn: boolean): void {
  const { focused } = useInView();
  const isBlocked = isOn && focused;
  useEffect(() => (isBlocked ? blockBack() : undefined), [isBlocked]);
}
