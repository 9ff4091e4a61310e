import { type ReactNode, useState, useSyncExternalStore } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { formatDoctorName } from '@/core/rules/names';
import { humanizeRole } from '@/core/rules/roles';
import { dots, titleCase } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import type { SessionUser } from '@/core/session/sessionUser';
import { onForegroundChange } from '@/platform/foreground';
import { atLeast } from '@/ui/atLeast';
import { BrandLogoMark } from '@/ui/BrandLogoMark';
import { fitLine, longestWord } from '@/ui/fitLine';
import { Gradient } from '@/ui/Gradient';
import { Row } from '@/ui/Row';
import type { StatItem } from '@/ui/StatChips';
import { Text } from '@/ui/Text';
import { resolveGradient, resolveProAccent, useTheme } from '@/ui/theme';
import { spacing } from '@/ui/tokens';
import { useIsRoomy } from '@/ui/useCentred';

import { ProOfflineSyncPill } from '../sync/ProOfflineSyncPill';
import { PulseDot } from './PulseDot';

export interface CommandHeaderProps {
  /** The area of work, such as "Central queue". */
  context: string;
  live?: boolean;
  liveLabel?: string;
  /** Where screens put their back button. */
  left?: ReactNode;
  /** Where screens put the header actions. */
  right?: ReactNode;
  stats?: StatItem[];
}

/** Who is at work and where, whether the screen is live, and its figures. */
export function CommandHeader({ context, live, liveLabel = 'Live', left, right, stats = [] }: CommandHeaderProps) {
  const { mode, fontFamily } = useTheme();
  const user = useAuthStore((session) => session.user);
  // Read at every draw and on return to the app, which may stay open from the morning round to the night shift.
  const greeting = useSyncExternalStore(onForegroundChange, greetingNow);
  const accent = resolveProAccent(mode);
  const isRoomy = useIsRoomy();
  const name = nameOf(user);
  // Beside the actions, unless it would have to be tiny there.
  const [room, setRoom] = useState(0);
  const { fontScale } = useWindowDimensions();
  const size = fitLine(name, 26, room / Math.min(fontScale, MOST_ENLARGED), 0.62);
  const isBeside = size >= 16;
  const heading = (
    <Text
      role="heading"
      color="#fff"
      numberOfLines={1}
      maxFontSizeMultiplier={MOST_ENLARGED}
      style={[styles.name, { fontFamily: fontFamily.extrabold }, isBeside && { fontSize: size }]}
    >
      {name}
    </Text>
  );
  return (
    <View
      style={[
        styles.frame,
        { marginBottom: isRoomy ? 18 : 8 },
        { boxShadow: `0px 14px 22px rgba(0, 0, 0, ${mode === 'dark' ? 0.5 : 0.22})` },
      ]}
    >
      <Gradient
        colors={resolveGradient('command', mode)}
        start={{ x: 0.15, y: 0 }}
        end={{ x: 0.9, y: 1 }}
        radius={28}
        style={{ paddingVertical: isRoomy ? 20 : 12, paddingHorizontal: isRoomy ? 20 : 14 }}
      >
        <BrandLogoMark variant="mono-white" size={120} style={styles.watermark} />
        <Row>
          {left}
          <PlaceChip place={placeOf(user)} accent={accent} />
        </Row>
        {/* On the smallest phones the actions go below: beside them a word of the greeting would be broken. */}
        <Row wrap end>
          <View
            style={atLeast(captionWidth(longestWord(greeting)) * fontScale)}
            onLayout={({ nativeEvent }) => setRoom(Math.floor(nativeEvent.layout.width))}
          >
            <Text variant="caption" color="rgba(255, 255, 255, 0.7)">
              {greeting}
            </Text>
            {isBeside && heading}
          </View>
          {right}
        </Row>
        {!isBeside && heading}
        <Row top={isRoomy ? 'sm' : 'xs'}>
          {live && <PulseDot color={accent} />}
          <Text variant="label" color="rgba(255, 255, 255, 0.86)" grow>
            {live ? `${context} · ${liveLabel}` : context}
          </Text>
        </Row>
        <ProOfflineSyncPill />
        {stats.length > 0 && <Stats stats={stats} />}
      </Gradient>
    </View>
  );
}

/** About the room that small print takes in one line. */
const captionWidth = (words: string) => words.length * 6.6;

/** How far the name follows the system's text size. */
const MOST_ENLARGED = 1.2;

function PlaceChip({ place, accent }: { place: string; accent: string }) {
  const { fontFamily } = useTheme();
  if (!place) return null;
  return (
    <View style={styles.chip}>
      <View style={[styles.dot, { backgroundColor: accent }]} />
      <Text
        variant="caption"
        color="rgba(255, 255, 255, 0.9)"
        numberOfLines={1}
        style={{ flexShrink: 1, fontFamily: fontFamily.semibold }}
      >
        {place}
      </Text>
    </View>
  );
}

/** Side by side with their labels in one line each. Without the room for that the labels wrap, and then the tiles. */
function Stats({ stats }: { stats: StatItem[] }) {
  const isRoomy = useIsRoomy();
  const { width, fontScale } = useWindowDimensions();
  const padding = isRoomy ? 12 : 8;
  const widthFor = (words: string) => captionWidth(words) * fontScale + 2 * padding + 2;
  const whole = stats.reduce((sum, { label }) => sum + widthFor(label) + spacing.sm, 0);
  const isWhole = whole <= width - AROUND_STATS;
  return (
    <Row align="stretch" wrap top={isRoomy ? 'lg' : 'sm'}>
      {stats.map((stat) => (
        <StatTile
          key={stat.label}
          {...stat}
          padding={padding}
          width={widthFor(isWhole ? stat.label : longestWord(stat.label))}
        />
      ))}
    </Row>
  );
}

/** The screen's margins and the header's own. */
const AROUND_STATS = 2 * (spacing.gutter + 14);

function StatTile({ label, value, padding, width }: StatItem & { padding: number; width: number }) {
  const { fontFamily } = useTheme();
  const { fontScale } = useWindowDimensions();
  const [room, setRoom] = useState(0);
  return (
    <View style={[styles.tile, { padding, flexBasis: width }]}>
      <Text
        color="#fff"
        onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
        style={[
          styles.figure,
          { fontFamily: fontFamily.extrabold, fontSize: fitLine(String(value), 22, room / fontScale, 0.66) },
        ]}
      >
        {value}
      </Text>
      <Text variant="caption" color="rgba(255, 255, 255, 0.72)">
        {label}
      </Text>
    </View>
  );
}

function greetingNow(): string {
  const hour = new Date().getHours();
  return hour < 12 ? 'Good morning' : hour < 17 ? 'Good afternoon' : 'Good evening';
}

const placeOf = (user: SessionUser | null): string =>
  dots(titleCase(humanizeRole(user?.role)), user?.facilityName ?? user?.facility);

function nameOf(user: SessionUser | null): string {
  const { firstName, lastName } = user?.profile ?? {};
  if (user?.role === 'doctor' || user?.role === 'cmo') return formatDoctorName(lastName || firstName, 'Dr. Doctor');
  return firstName || titleCase(humanizeRole(user?.role)) || 'Welcome';
}

const styles = StyleSheet.create({
  frame: { borderRadius: 28 },
  watermark: { position: 'absolute', top: -10, right: -10, opacity: 0.08 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    flexShrink: 1,
    marginBottom: 6,
    borderRadius: 999,
    borderWidth: 1,
    paddingHorizontal: 10,
    paddingVertical: 3,
    backgroundColor: 'rgba(255, 255, 255, 0.1)',
    borderColor: 'rgba(255, 255, 255, 0.16)',
  },
  dot: { width: 6, height: 6, borderRadius: 3 },
  name: { fontSize: 26, lineHeight: 30, letterSpacing: -0.4 },
  figure: { fontSize: 22, lineHeight: 26 },
  tile: {
    gap: 2,
    flexGrow: 1,
    flexShrink: 1,
    borderRadius: 16,
    borderWidth: 1,
    backgroundColor: 'rgba(255, 255, 255, 0.09)',
    borderColor: 'rgba(255, 255, 255, 0.14)',
  },
});
