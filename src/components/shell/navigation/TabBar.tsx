import { router, useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { badgeKindForTab } from '@/core/data/urgentBadges';
import { useUrgentBadges } from '@/core/data/useUrgentBadges';
import type { TabKey } from '@/core/rules/roles';
import { useAuthStore } from '@/core/session/authStore';
import { CountPill } from '@/ui/CountPill';
import { GlassTabBar } from '@/ui/glass/GlassTabBar';
import { Row } from '@/ui/Row';
import { Tab } from '@/ui/Tab';
import { Text } from '@/ui/Text';
import { resolveProAccent, useTheme } from '@/ui/theme';

import { useTabBar } from './tabBarStore';
import { TABS } from './tabs';

/** The person's tabs with what is urgent on each. On a wide window they keep together in the middle. */
export function TabBar({ tabs, current }: { tabs: TabKey[]; current?: string }) {
  const { mode, color, fontFamily } = useTheme();
  const { width } = useWindowDimensions();
  const isRider = useAuthStore(({ user }) => user?.role === 'delivery_agent');
  const { badges } = useUrgentBadges();
  const isOnShow = useIsFocused();
  useEffect(() => {
    useTabBar.setState({ isOnShow });
    return () => useTabBar.setState({ isOnShow: false });
  }, [isOnShow]);
  const side = width >= 768 ? Math.max(24, Math.round((width - 680) / 2)) : 8;
  return (
    <GlassTabBar style={[styles.bar, { paddingHorizontal: side }]}>
      <Row role="tablist" gap="none" align="stretch" grow>
        {TABS.filter(([tab]) => tabs.includes(tab)).map(([tab, name, glyph]) => {
          const title = tab === 'deliveries' && isRider ? 'Assigned' : name;
          const kind = badgeKindForTab(tab);
          const count = badges.find((badge) => badge.kind === kind)?.display;
          const isCurrent = tab === current;
          const ink = isCurrent ? resolveProAccent(mode) : color.textMuted;
          return (
            <Tab
              key={tab}
              title={title}
              count={count}
              isSelected={isCurrent}
              onPress={() => router.navigate(`/(tabs)/${tab}`)}
              style={styles.tab}
            >
              <View aria-hidden style={styles.icon}>
                <Text color={ink} allowFontScaling={false} style={styles.glyph}>
                  {glyph}
                </Text>
              </View>
              <Text
                aria-hidden
                color={ink}
                numberOfLines={1}
                maxFontSizeMultiplier={1.3}
                style={{ fontFamily: fontFamily.semibold, fontSize: 11, lineHeight: 14 }}
              >
                {title}
              </Text>
              <CountPill count={count} size={16} style={styles.count} />
            </Tab>
          );
        })}
      </Row>
    </GlassTabBar>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  tab: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center', gap: 2 },
  icon: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
  glyph: { fontSize: 20, lineHeight: 26 },
  count: { position: 'absolute', top: '50%', left: '50%', marginTop: -26, marginLeft: 8 },
});
