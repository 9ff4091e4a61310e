import { useNavigation } from 'expo-router';
import { useState } from 'react';

/** Where the screen that asks stands among the others, without drawing it anew when that changes. */
export interface Front {
  isInFront: () => boolean;
  /** Now, or once whatever lies on top of the screen is gone; never, when the screen goes first. */
  onceInFront: (go: () => void) => void;
}

type Navigation = {
  isFocused: () => boolean;
  addListener: (event: 'focus', tell: () => void) => () => void;
};

/** What stands outside every screen, such as a strip above them all, is always in front. */
export function useFront(): Front {
  const navigation = useOwnNavigation();
  const [front] = useState(() => frontOf(navigation));
  return front;
}

function useOwnNavigation(): Navigation | undefined {
  'use no memo'; // A hook that may fail is more than the compiler takes.
  try {
    return useNavigation<Navigation>();
  } catch {
    return undefined;
  }
}

function frontOf(navigation?: Navigation): Front {
  const isInFront = () => navigation?.isFocused() ?? true;
  return {
    isInFront,
    onceInFront: (go) => {
      if (!navigation || isInFront()) return go();
      const stop = navigation.addListener('focus', () => {
        stop();
        go();
      });
    },
  };
}
