import { InteractionManager } from 'react-native';

import type * as native from './motion';

// Without a deadline a list draws its next rows only once the browser is idle, and in a busy one scrolls into nothing.
if (globalThis.document) InteractionManager.setDeadline(50);

export const motion: typeof native.motion = {
  nativeDriver: false,
  reduced: () => globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? true,
};
