import { useEffect, useState } from 'react';

import { useInView } from '@/core/data/useInView';
import { camera, type CameraPermission } from '@/platform/camera';

export type CameraState = CameraPermission | 'checking' | 'absent';

/** Whether the camera may be used. Looked at again on each return to the app, as from the system's settings. */
export function useCamera() {
  const [state, setState] = useState<CameraState>('checking');
  const { appActive } = useInView();
  useEffect(() => {
    if (appActive) void lookAtCamera().then(setState);
  }, [appActive]);

  /** Asks the person, if need be, and gives whether it may be used now. */
  const ask = async (): Promise<boolean> => {
    if (state === 'granted' || state === 'absent') return state === 'granted';
    const answer = await camera.askPermission().catch((): CameraState => 'askable');
    setState(answer);
    return answer === 'granted';
  };
  return { state, ask };
}

async function lookAtCamera(): Promise<CameraState> {
  const isThere = await camera.isAvailable().catch(() => false);
  return isThere ? camera.permission().catch((): CameraState => 'askable') : 'absent';
}
