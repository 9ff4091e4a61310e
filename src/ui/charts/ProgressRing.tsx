import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { Text } from '../Text';
import { useTheme } from '../theme';

export type ProgressRingProps = {
  /** A fraction of 1. */
  progress: number;
  size?: number;
  strokeWidth?: number;
  color?: string;
  trackColor?: string;
  label?: string;
  sublabel?: string;
  labelColor?: string;
  sublabelColor?: string;
  /** Takes the place of label and sublabel. */
  centerContent?: ReactNode;
};

export function ProgressRing({ progress, size = 120, strokeWidth = 10, label, sublabel, ...rest }: ProgressRingProps) {
  const theme = useTheme();
  const { color, trackColor, centerContent } = rest;
  const fraction = Number.isFinite(progress) ? Math.min(1, Math.max(0, progress)) : 0;
  const radius = Math.max(1, (size - strokeWidth) / 2);
  const round = 2 * Math.PI * radius;
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth, fill: 'none' };

  const { title, caption } = theme.typography;
  const labelSize = size >= 120 ? title.fontSize : Math.max(11, Math.round(0.22 * size));
  return (
    <View
      accessible={!centerContent}
      role="progressbar"
      aria-label={[label, sublabel].filter(Boolean).join(', ') || undefined}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(fraction * 100)}
      style={{ width: size, height: size }}
    >
      <Svg width={size} height={size}>
        <Circle {...circle} stroke={trackColor ?? theme.color.surfaceAlt} />
        {fraction > 0 && (
          <Circle
            {...circle}
            stroke={color ?? theme.color.primary}
            strokeLinecap="round"
            strokeDasharray={[round * fraction, round]}
            transform={`rotate(-90 ${size / 2} ${size / 2})`}
          />
        )}
      </Svg>
      <View style={[styles.centre, { paddingHorizontal: Math.max(4, strokeWidth + 2) }]}>
        {centerContent ?? (
          <>
            {!!label && (
              <Text
                variant="title"
                center
                numberOfLines={1}
                adjustsFontSizeToFit
                minimumFontScale={0.7}
                maxFontSizeMultiplier={1.2}
                color={rest.labelColor}
                style={[styles.tight, { fontSize: labelSize, lineHeight: Math.round(1.25 * labelSize) }]}
              >
                {label}
              </Text>
            )}
            {!!sublabel && (
              <Text
                variant="caption"
                center
                muted
                numberOfLines={1}
                adjustsFontSizeToFit
                minimumFontScale={0.75}
                maxFontSizeMultiplier={1.2}
                color={rest.sublabelColor}
                style={[styles.tight, size <= 72 ? { fontSize: 10, lineHeight: 13 } : caption]}
              >
                {sublabel}
              </Text>
            )}
          </>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  tight: { includeFontPadding: false },
});
