import * as SplashScreen from 'expo-splash-screen';

/** The system's own splash screen. */
export const splash = {
  /** Keeps it up until it is hidden. */
  hold: () => void SplashScreen.preventAutoHideAsync().catch(() => {}),
  hide: () => void SplashScreen.hideAsync().catch(() => {}),
};
