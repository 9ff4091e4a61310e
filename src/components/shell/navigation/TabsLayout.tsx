import { useNavigation, useRoute } from 'expo-router';
import { Tabs } from 'expo-router/js-tabs';
import { type ComponentProps, useState } from 'react';

import { useAuthStore } from '@/core/session/authStore';
import { routerNav, ScreenNavProvider } from '@/ui/screens/screenNav';
import { TabBarInsetProvider } from '@/ui/screens/tabBarInset';
import { useTheme } from '@/ui/theme';

import { scopedScreen } from '../boot/ScopedScreen';
import { TabBar } from './TabBar';
import { useTabSet } from './useTabSet';

/**
 * The tabs from which everybody works, at the bottom of all screens, and there once. A tab that is opened over another
 * screen stands there alone, with the way back to it: nothing has to be closed for it.
 */
export function TabsLayout() {
  const { key } = useRoute();
  const navigation = useNavigation();
  const [isBeneath] = useState(() => navigation.getState()?.routes.find(({ name }) => name === '(tabs)')?.key === key);
  return isBeneath ? <WorkTabs /> : <LoneTab />;
}

/**
 * All tabs can be opened by address; the bar shows the person's own. A tab that nobody has opened costs nothing, and one
 * that was left keeps its place.
 */
function WorkTabs() {
  const tabs = useTabSet();
  return (
    <TabBarInsetProvider inset={72}>
      <TabNavigator
        initialRouteName={tabs[0]}
        tabBar={({ state }) => <TabBar tabs={tabs} current={state.routes[state.index]?.name} />}
      />
    </TabBarInsetProvider>
  );
}

const LoneTab = () => (
  <ScreenNavProvider value={{ ...routerNav, isRootRoute: false }}>
    <TabNavigator tabBar={() => null} />
  </ScreenNavProvider>
);

type TabsProps = ComponentProps<typeof Tabs>;

function TabNavigator(props: Pick<TabsProps, 'initialRouteName' | 'tabBar'>) {
  const { color } = useTheme();
  // Nothing that was open at one facility, or under one role, may be left at the next.
  const hat = useAuthStore(({ user }) => `${user?.role}:${user?.facilityId || ''}`);
  return (
    <Tabs
      key={hat}
      backBehavior="history"
      UNSTABLE_router={forgetReplaced}
      screenLayout={scopedScreen}
      screenOptions={{ headerShown: false, sceneStyle: { backgroundColor: color.background } }}
      {...props}
    />
  );
}

/** Back never leads to a tab whose place another has taken: the router would, and what only leads on would do so again. */
const forgetReplaced: TabsProps['UNSTABLE_router'] = ({ getStateForAction }) => ({
  getStateForAction(state, action, options) {
    const next = getStateForAction(state, action, options);
    const shown = next?.routes[next.index ?? 0]?.key;
    if (action.type !== 'REPLACE' || !next || !shown) return next;
    const left = state.history.filter(({ key }) => key !== state.routes[state.index]?.key && key !== shown);
    return { ...next, history: [...left, { type: 'route', key: shown }] };
  },
});
