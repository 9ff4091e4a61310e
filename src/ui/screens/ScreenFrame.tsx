import type { Href } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useState } from 'react';
import { RefreshControl, type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { type Edge, useSafeAreaInsets } from 'react-native-safe-area-context';
import { atLeast } from '../atLeast';
import { fitLine, longestWord } from '../fitLine';
import { KeyboardAvoider } from '../keyboard';
import { useAutoBack } from './screenNav';
import { useStrips, useTabBarInset } from './tabBarInset';
import { scrollerProps } from './Scroller';
import { Text } from '../Text';
import { useTheme } from '../theme';
import { useCentred, useIsWide } from '../useCentred';

export type ScreenFrameProps = {
  title?: string;
  /** Under the title; never makes a header of its own. */
  subtitle?: string;
  /** Takes the place of the automatic back button. */
  headerLeft?: ReactNode;
  headerRight?: ReactNode;
  /** Off: never a back button. On, or a route to fall back to: also on a root. */
  back?: boolean | Href;
  refreshing?: boolean;
  onRefresh?: () => void;
  /** No margin at the sides and no width limit. */
  edgeToEdge?: boolean;
  /** Which sides keep clear of the device's own bars and cut-outs. */
  edges?: readonly Edge[];
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  /** Stays below the body. */
  footer?: ReactNode;
  background?: string;
  keyboardAware?: boolean;
  keyboardOffset?: number;
  /** Room for the tab bar below the content: the provider's unless given; on: for a bar that the screen draws itself. */
  tabBarInset?: boolean | number;
  /** The width limit on wide windows. */
  maxWidth?: number | 'none';
};

const EDGES: readonly Edge[] = ['top', 'left', 'right'];

/** What every screen has around its body: safe area, header, footer, room for the keyboard. */
export function ScreenFrame(props: ScreenFrameProps & { children?: ReactNode }) {
  const { title, subtitle, headerLeft, headerRight, back, edges = EDGES, style, children, footer } = props;
  const { keyboardAware = true, keyboardOffset = 0 } = props;
  const { mode, color, spacing } = useTheme();
  const insets = useSafeAreaInsets();
  const limit = useLimit(props);
  const autoBack = useAutoBack(back, headerLeft);
  const background = props.background ?? color.background;
  const clear = (edge: Edge) => (edges.includes(edge) ? insets[edge] : 0);
  // The device's own bar lies over the end of the screen, and so does the tab bar.
  const below = useTabBar(props) + insets.bottom - clear('bottom');

  // Without a tab bar the strips stand at the very end, where a field or a button may be.
  const strips = useStrips((now) => now.height);
  const end = clear('bottom') + (useTabBarInset() ? 0 : strips);

  // Beside a phone's actions it would take four lines.
  const isLong = !useIsWide() && !!headerRight && (subtitle?.length ?? 0) > 32;

  const hasHeader = Boolean(title || headerLeft || headerRight || autoBack);
  const body = (
    <>
      {children}
      {!!footer && (
        <View style={[styles.footer, { backgroundColor: background, paddingBottom: 8 + below }]}>
          <View style={[{ paddingHorizontal: spacing.gutter }, limit]}>{footer}</View>
        </View>
      )}
    </>
  );
  return (
    <View
      style={[
        { flex: 1, backgroundColor: background, paddingTop: clear('top'), paddingBottom: end },
        { paddingLeft: clear('left'), paddingRight: clear('right') },
        style,
      ]}
    >
      <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />
      {hasHeader && (
        <View style={[styles.header, { paddingHorizontal: spacing.gutter }, limit]}>
          {headerLeft || autoBack}
          <Titles title={title} subtitle={isLong ? undefined : subtitle} />
          {headerRight}
          {isLong && (
            <Text variant="caption" muted style={styles.longSubtitle}>
              {subtitle}
            </Text>
          )}
        </View>
      )}
      {/* Always there: a screen that turns it off for one of its tabs would lose all that it holds. */}
      <KeyboardAvoider enabled={keyboardAware} offset={keyboardOffset}>
        {body}
      </KeyboardAvoider>
    </View>
  );
}

/** A word is never broken: the title gets smaller, and where that isn't enough the actions go below it. */
function Titles({ title = '', subtitle }: Pick<ScreenFrameProps, 'title' | 'subtitle'>) {
  const { fontScale, width } = useWindowDimensions();
  const [room, setRoom] = useState(0);
  const word = longestWord(title);
  // Three short words don't each get a line.
  const line = word.padEnd(Math.min(12, Math.ceil(title.length * 0.6)));
  const wanted = Math.max(96, line.length * SMALLEST_TITLE * TITLE_EM * fontScale);
  const least = Math.min(wanted, width - BESIDE_TITLE);
  return (
    <View onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)} style={atLeast(least)}>
      {!!title && (
        <Text
          variant="title"
          role="heading"
          style={{ fontSize: fitLine(line, title.length > 24 ? 20 : 24, room / fontScale, TITLE_EM) }}
        >
          {title}
        </Text>
      )}
      {!!subtitle && (
        <Text variant="caption" muted style={{ marginTop: 2 }}>
          {subtitle}
        </Text>
      )}
    </View>
  );
}

const SMALLEST_TITLE = 18;
const TITLE_EM = 0.6;
/** The margins and a back button, which never gets a line of its own. */
const BESIDE_TITLE = 96;

const useLimit = ({ edgeToEdge, maxWidth = 960 }: ScreenFrameProps) => useCentred(edgeToEdge ? 'none' : maxWidth);

function useTabBar({ tabBarInset }: ScreenFrameProps): number {
  const provided = useTabBarInset();
  const { bottom } = useSafeAreaInsets();
  const strips = useStrips((now) => now.height);
  const inset = tabBarInset ?? provided;
  return (typeof inset === 'number' ? inset : inset ? 80 + bottom : 0) + (provided ? strips : 0);
}

/** The style of a body's content: the margins and the width limit, and for what scrolls the room at its end. */
export function useContentStyle(props: ScreenFrameProps) {
  const { spacing } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const tabBar = useTabBar(props);
  const limit = useLimit(props);
  const { edgeToEdge = false } = props;
  return {
    sides: { paddingHorizontal: edgeToEdge ? 0 : spacing.gutter },
    end: { paddingBottom: Math.max(spacing['3xl'], spacing.lg + bottom) + tabBar },
    limit,
  };
}

/** What a screen's scroll view and its list have in common. */
export function useScrolling({ refreshing = false, onRefresh }: ScreenFrameProps) {
  const { color } = useTheme();
  return {
    ...scrollerProps,
    style: styles.fill,
    showsVerticalScrollIndicator: false,
    refreshControl: onRefresh && (
      <RefreshControl
        refreshing={refreshing}
        onRefresh={onRefresh}
        colors={[color.primary]}
        tintColor={color.primary}
        progressBackgroundColor={color.surface}
      />
    ),
  };
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // On a small phone, many actions go below the title rather than break its words.
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    paddingTop: 8,
    paddingBottom: 12,
  },
  longSubtitle: { width: '100%', marginTop: -6 },
  footer: { paddingTop: 10 },
});
