import { useEffect } from 'react';

import { blockBack } from '@/platform/hardwareBack';

/** While it is on, the back button and gesture do nothing: for a screen that shows no way back either. */
export function useLeaveBlock(isOn: boolean): void {
  useEffect(() => (isOn ? blockBack() : undefined), [isOn]);
}
