import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { centralRouteRole } from '@/core/rules/central/centralHub';
import { usesSyncPill } from '@/core/rules/roles';
import { useAuthStore } from '@/core/session/authStore';
import { useStrips } from '@/ui/screens/tabBarInset';

import { SyncPill } from '../sync/SyncPill';
import { useTabBar } from './tabBarStore';
import { WorkSettingsPill } from './WorkSettingsPill';

/** The notices that float above the bottom of the screen, one over the other, so that none hides another. */
export function BottomStack({ children }: { children?: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  const isOnTabs = useTabBar((bar) => bar.isOnShow);
  const writesOffline = useAuthStore(({ user }) => usesSyncPill(centralRouteRole(user)));
  useEffect(() => () => tellHeight(0), []);
  return (
    <View
      onLayout={({ nativeEvent }) => tellHeight(nativeEvent.layout.height)}
      style={[styles.stack, { bottom: bottom + (isOnTabs ? 74 : 6) }]}
    >
      {children}
      {isOnTabs && <WorkSettingsPill />}
      {isOnTabs && writesOffline && <SyncPill />}
    </View>
  );
}

const tellHeight = (height: number) => useStrips.setState({ height: height && height + 12 });

const styles = StyleSheet.create({
  stack: { position: 'absolute', left: 12, right: 12, gap: 6, zIndex: 9000, pointerEvents: 'box-none' },
});
