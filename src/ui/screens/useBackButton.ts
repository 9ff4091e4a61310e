import { useEffect, useEffectEvent } from 'react';

import { useInView } from '@/core/data/useInView';
import { onHardwareBack } from '@/platform/hardwareBack';

/**
 * For what takes a screen's place without a route of its own: the device's back button closes that, and not the screen
 * with it. Over what has been opened above, it leads back as ever, and so it does without `onBack`.
 */
export function useBackButton(onBack: (() => void) | undefined): void {
  const { focused } = useInView();
  const isAsked = focused && onBack !== undefined;
  const goBack = useEffectEvent(() => {
    onBack?.();
    return true;
  });
  useEffect(() => (isAsked ? onHardwareBack(() => goBack()) : undefined), [isAsked]);
}
