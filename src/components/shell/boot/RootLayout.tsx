import { Stack, useSegments } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

import { useAuthStore, useIsSignedIn } from '@/core/session/authStore';
import { useKioskLock } from '@/core/session/kioskLock';
import { chooseTheme, useAwake } from '@/core/session/wake';
import { splash } from '@/platform/splash';
import { SandboxBanner } from '@/ui/SandboxBanner';
import { part } from '@/ui/screens/lazyScreen';
import { routerNav, ScreenNavProvider } from '@/ui/screens/screenNav';
import { type ThemePreference, ThemeProvider, useTheme } from '@/ui/theme';
import { ToastProvider } from '@/ui/ToastProvider';

import { BootGate } from './BootGate';
import { sandboxExit } from './sandboxExit';
import { scopedScreen } from './ScopedScreen';
import { SecurityOverlay } from './SecurityOverlay';

splash.hold();

const NotificationsBridge = part(() => import('../alerts/NotificationsBridge').then((m) => m.NotificationsBridge));
const SignedInLayers = part(() => import('./SignedInLayers').then((m) => m.SignedInLayers));

/** Stays for the whole life of the app: every screen stands in it. */
export function RootLayout() {
  const theme = useAwake((awake) => awake.theme);
  return (
    <ThemeProvider initialPreference={isPreference(theme) ? theme : 'system'} onPreferenceChange={chooseTheme}>
      <ToastProvider>
        <BootGate>
          <App />
        </BootGate>
      </ToastProvider>
    </ThemeProvider>
  );
}

const isPreference = (kept: unknown): kept is ThemePreference =>
  kept === 'light' || kept === 'dark' || kept === 'system';

function App() {
  const { color } = useTheme();
  const isSignedIn = useIsSignedIn();
  return (
    <SecurityOverlay>
      <ScreenNavBridge>
        <View style={styles.fill}>
          <Sandbox>
            <Stack
              screenLayout={scopedScreen}
              screenOptions={{
                headerShown: false,
                animation: 'slide_from_right',
                contentStyle: { backgroundColor: color.background },
              }}
            />
            {isSignedIn && <SignedInLayers />}
          </Sandbox>
        </View>
        <NotificationsBridge />
      </ScreenNavBridge>
    </SecurityOverlay>
  );
}

/** Says above every screen that this is practice. The banner keeps clear of the device's own bar, so they needn't. */
function Sandbox({ children }: { children: ReactNode }) {
  const isSandbox = useAuthStore((session) => session.isSandbox);
  const user = useAuthStore((session) => session.user);
  const isKiosk = useKioskLock(({ isLocked }) => isLocked);
  const insets = useSafeAreaInsets();
  return (
    <>
      {isSandbox && <SandboxBanner visible {...(!isKiosk && sandboxExit(user))} />}
      <SafeAreaInsetsContext value={isSandbox ? { ...insets, top: 0 } : insets}>
        <View style={styles.fill}>{children}</View>
      </SafeAreaInsetsContext>
    </>
  );
}

const ROOTS = ['(tabs)', '(auth)', 'landing', 'onboarding-info'];

function ScreenNavBridge({ children }: { children: ReactNode }) {
  const [place] = useSegments() as string[];
  return (
    <ScreenNavProvider value={{ ...routerNav, isRootRoute: !place || ROOTS.includes(place) }}>
      {children}
    </ScreenNavProvider>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
