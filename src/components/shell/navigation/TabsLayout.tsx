import { Tabs } from 'expo-router/js-tabs';

import { useAuthStore } from '@/core/session/authStore';
import { TabBarInsetProvider } from '@/ui/tabBarInset';
import { useTheme } from '@/ui/theme';

import { scopedScreen } from '../boot/ScopedScreen';
import { TabBar } from './TabBar';
import { useTabSet } from './useTabSet';

/**
 * The tabs from which everybody works. All of them can be opened by address; the bar shows the person's own. A tab that
 * nobody has opened costs nothing, and one that was left keeps its place.
 */
export function TabsLayout() {
  const { color } = useTheme();
  const tabs = useTabSet();
  // Nothing that was open at one facility, or under one role, may be left at the next.
  const hat = useAuthStore(({ user }) => `${user?.role}:${user?.facilityId || ''}`);
  return (
    <TabBarInsetProvider inset={72}>
      <Tabs
        key={hat}
        // Back leads to the first tab, and from there out of the app.
        backBehavior="initialRoute"
        initialRouteName={tabs[0]}
        screenLayout={scopedScreen}
        screenOptions={{ headerShown: false, sceneStyle: { backgroundColor: color.background } }}
        tabBar={({ state }) => <TabBar tabs={tabs} current={state.routes[state.index]?.name} />}
      />
    </TabBarInsetProvider>
  );
}
