import { useState } from 'react';
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Line, Polyline, Rect } from 'react-native-svg';
import { isRecord, text } from '@/core/base/readers';
import { openLink } from '@/platform/links';
import { buildExternalMapsUrl, buildStaticMapUrl, type MapPoint, normalizeMapCoord } from './maps';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { type Theme, useTheme } from './theme';

export type DeliveryRouteMapProps = {
  /** Places in any form that the server sends; those that are none count as absent. */
  pickup?: unknown;
  dropoff?: unknown;
  rider?: unknown;
  extraMarkers?: unknown[];
  encodedPolyline?: string | null;
  pickupLabel?: string;
  dropoffLabel?: string;
  riderLabel?: string;
  /** The drop-off in words. */
  addressText?: string | null;
  height?: number;
  compact?: boolean;
  onOpenExternalMaps?: () => void;
  style?: StyleProp<ViewStyle>;
};

type Stop = { key: string; code: string; label: string; color: string; point: MapPoint };

const GREEN = '#10b981';
const BLUE = '#2563eb';
const AMBER = '#f59e0b';

export function DeliveryRouteMap(props: DeliveryRouteMapProps) {
  const { encodedPolyline, addressText, height = 180, compact = false, onOpenExternalMaps, style } = props;
  const { color, radii, fontFamily, mode } = useTheme();
  const pickup = normalizeMapCoord(props.pickup);
  const rider = normalizeMapCoord(props.rider);
  const dropoff = normalizeMapCoord(props.dropoff);
  const extras = readExtras(props.extraMarkers);
  const stops: Stop[] = [
    ...stopOf('pickup', 'P', pickup, props.pickupLabel ?? 'Pickup', GREEN),
    ...stopOf('rider', 'R', rider, props.riderLabel ?? 'Rider', AMBER),
    ...stopOf('dropoff', 'D', dropoff, props.dropoffLabel ?? 'Drop-off', BLUE),
    ...extras,
  ];
  const address = buildStaticMapUrl({
    pickup,
    rider,
    dropoff,
    encodedPolyline,
    extraMarkers: extras.map(({ point }) => point),
  });
  const openMaps =
    onOpenExternalMaps ?? (() => void openLink(buildExternalMapsUrl({ pickup, dropoff, rider, addressText })));

  return (
    <View
      style={[
        styles.card,
        { borderRadius: radii.lg, borderColor: color.border, backgroundColor: color.surface },
        style,
      ]}
    >
      <View style={{ height, backgroundColor: groundOf(mode) }}>
        <MapPicture key={address} address={address} stops={stops} addressText={addressText} />
      </View>
      <View style={compact ? styles.compactFooter : styles.footer}>
        {stops.length > 0 && (
          <View style={styles.legend}>
            {stops.slice(0, 4).map((stop) => (
              <View key={stop.key} style={[styles.chip, { backgroundColor: color.surfaceAlt }]}>
                <View style={[styles.chipDot, { backgroundColor: stop.color }]} />
                <Text variant="caption" style={[styles.chipText, { fontFamily: fontFamily.semibold }]}>
                  {`${stop.code}: ${stop.label}`}
                </Text>
                {!compact && (
                  <Text variant="caption" muted style={styles.chipPlace}>
                    {`(${stop.point.lat.toFixed(4)}, ${stop.point.lng.toFixed(4)})`}
                  </Text>
                )}
              </View>
            ))}
          </View>
        )}
        <Pressable
          role="button"
          aria-label="Open in Maps"
          onPress={openMaps}
          style={[styles.open, { borderRadius: radii.md, backgroundColor: color.primarySoft }]}
        >
          <Text aria-hidden style={styles.compass}>
            🧭
          </Text>
          <Text
            variant="caption"
            color={color.primaryStrong}
            style={[styles.openText, { fontFamily: fontFamily.semibold }]}
          >
            Open in Maps
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

const stopOf = (key: string, code: string, point: MapPoint | undefined, label: string, color: string): Stop[] =>
  point ? [{ key, code, label: point.label ?? label, color, point }] : [];

const readExtras = (markers: unknown[] = []): Stop[] =>
  markers
    .flatMap((marker, index) => {
      const point = normalizeMapCoord(marker);
      const { id, color } = isRecord(marker) ? marker : {};
      return point ? [{ point, key: text(id) ?? `extra-${index}`, color: text(color) ?? AMBER }] : [];
    })
    .map((extra, index) => ({
      ...extra,
      code: String(index + 1),
      label: extra.point.label ?? `Rider ${index + 1}`,
    }));

const groundOf = (mode: Theme['mode']) => (mode === 'dark' ? '#0f172a' : '#eaf2f8');

type MapPictureProps = { address?: string; stops: Stop[]; addressText?: string | null };

/** Its key is the address, so that a new one is tried although the last didn't load. */
function MapPicture({ address, stops, addressText }: MapPictureProps) {
  const [failed, setFailed] = useState(false);
  if (address && !failed) {
    return (
      <Image
        source={{ uri: address }}
        onError={() => setFailed(true)}
        resizeMode="cover"
        accessibilityLabel="Delivery route map"
        style={styles.picture}
      />
    );
  }
  if (stops.length > 0) return <Schematic stops={stops} />;
  return (
    <View style={styles.words}>
      <Text aria-hidden style={styles.wordsGlyph}>
        🗺️
      </Text>
      <Text variant="caption" muted center>
        {addressText?.trim() || 'Route coordinates unavailable'}
      </Text>
    </View>
  );
}

/** The stops as they lie to each other, north up, on a plane of 320 by 160 that is stretched to the map's area. */
function Schematic({ stops }: { stops: Stop[] }) {
  const { mode, fontFamily } = useTheme();
  const grid = mode === 'dark' ? 'rgba(148, 163, 184, 0.16)' : 'rgba(37, 99, 235, 0.12)';
  const across = spread(stops.map(({ point }) => point.lng));
  const up = spread(
    stops.map(({ point }) => point.lat),
    true,
  );
  const places = stops.map((stop, index) => ({
    ...stop,
    x: 44 + (across[index] ?? 0.5) * 232,
    y: 28 + (up[index] ?? 0.5) * 104,
  }));
  const route = ['pickup', 'rider', 'dropoff'].flatMap((key) => places.filter((place) => place.key === key));
  return (
    <View
      accessible
      role="img"
      aria-label={`Route: ${stops.map(({ label }) => label).join(', ')}`}
      style={styles.picture}
    >
      <Svg width="100%" height="100%" viewBox="0 0 320 160" preserveAspectRatio="none">
        <Rect width={320} height={160} fill={groundOf(mode)} />
        {[32, 64, 96, 128].map((y) => (
          <Line key={y} x1={0} x2={320} y1={y} y2={y} stroke={grid} vectorEffect="non-scaling-stroke" />
        ))}
        {[64, 128, 192, 256].map((x) => (
          <Line key={x} x1={x} x2={x} y1={0} y2={160} stroke={grid} vectorEffect="non-scaling-stroke" />
        ))}
        {route.length > 1 && (
          <Polyline
            points={route.map(({ x, y }) => `${x},${y}`).join(' ')}
            stroke={BLUE}
            strokeWidth={3}
            strokeDasharray={[6, 4]}
            strokeLinecap="round"
            fill="none"
            vectorEffect="non-scaling-stroke"
          />
        )}
      </Svg>
      {places.map(({ key, code, color, x, y }) => (
        <View key={key} style={[styles.disc, { backgroundColor: color, left: `${x / 3.2}%`, top: `${y / 1.6}%` }]}>
          <Text maxFontSizeMultiplier={1} color="#ffffff" style={[styles.code, { fontFamily: fontFamily.extrabold }]}>
            {code}
          </Text>
        </View>
      ))}
    </View>
  );
}

/** Each value's place between the smallest and the largest, or evenly spaced where they all lie together. */
function spread(values: number[], fromTop = false): number[] {
  const least = Math.min(...values);
  const range = Math.max(...values) - least;
  if (range <= 0.000001) return values.map((_, index) => (values.length > 1 ? index / (values.length - 1) : 0.5));
  return values.map((value) => (fromTop ? 1 - (value - least) / range : (value - least) / range));
}

const DISC = 24;

const styles = StyleSheet.create({
  card: { borderWidth: 1, overflow: 'hidden' },
  picture: { width: '100%', height: '100%' },
  words: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 4, paddingHorizontal: 16 },
  wordsGlyph: { fontSize: 22 },
  disc: {
    position: 'absolute',
    width: DISC,
    height: DISC,
    marginLeft: -DISC / 2,
    marginTop: -DISC / 2,
    borderRadius: DISC / 2,
    borderWidth: 2.5,
    borderColor: '#ffffff',
    alignItems: 'center',
    justifyContent: 'center',
  },
  code: { fontSize: 11, lineHeight: 14 },
  footer: { gap: 8, paddingHorizontal: 12, paddingVertical: 10 },
  compactFooter: { gap: 8, paddingHorizontal: 10, paddingVertical: 8 },
  legend: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    maxWidth: '100%',
    borderRadius: 999,
    paddingHorizontal: 8,
    paddingVertical: 3,
  },
  chipDot: { width: 8, height: 8, borderRadius: 4 },
  chipText: { fontSize: 11, flexShrink: 1 },
  chipPlace: { fontSize: 10 },
  open: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 12,
  },
  compass: { fontSize: 14 },
  openText: { fontSize: 13 },
});
