/*
 * Frames its children in a card that overlaps a coloured band, with a white heading on the band
 * and optional lines under the card. The band lies behind the scrolling content and does not move
 * with it. Its height depends on the heading: the heading reports its layout, the end of it goes
 * into state, and the next render stretches the band if needed. The top and side insets pad the
 * keyboard container, while the bottom one is added inside the scrolled content.
 */
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BrandLogoMark } from '@/ui/BrandLogoMark';
import { Caption } from '@/ui/Caption';
import { Gradient } from '@/ui/Gradient';
import { KeyboardAvoider, keyboardScrollProps } from '@/ui/keyboard';
import { Pressable } from '@/ui/Pressable';
import { Text } from '@/ui/Text';
import { resolveGradient, resolveProAccent, useTheme } from '@/ui/theme';
import { useCentred } from '@/ui/useCentred';

/**
 * The optional texts count as absent when they are empty, and without `onBack` no back button is
 * drawn.
 */
interface ProAuthShellProps {
  title: string;
  eyebrow?: string;
  subtitle?: string;
  /** Stands in the card, each child a step below the last. */
  children?: ReactNode;
  /** Under the card. */
  footer?: ReactNode;
  /** What the person can rely on, at the bottom. */
  trust?: string;
  onBack?: () => void;
}

/**
 * Least height of the band. With an inset of 47 and a heading that ends at 180, 47 + 180 + 56 =
 * 283, so 340 holds; a heading that ends at 300 gives 403, and the band grows to that.
 */
const BAND = 340;
/** How far the card reaches into the band, at the least. */
const OVERLAP = 56;

/** The frame of every screen before the work begins. */
export function ProAuthShell({ title, eyebrow, subtitle, children, footer, trust, onBack }: ProAuthShellProps) {
  const { mode, color, radii, shadow, fontFamily } = useTheme();
  const { top, left, right, bottom } = useSafeAreaInsets();
  // The heading and the card take this same style, so that they stay in one column on a wide
  // screen.
  const column = useCentred(520);
  // With large text the heading can be taller than the band, and white letters would stand on a white ground.
  const [headingEnd, setHeadingEnd] = useState(0);
  const accent = resolveProAccent(mode);

  // The heading is measured inside the scrolled content, which starts below the top inset; that is
  // why `top` is added to its end again. The band is positioned absolutely, so its new height
  // doesn't move the heading and the measuring comes to rest. The `!!` before the texts turns an
  // empty string into false, which leaves no bare string as the child of a `View`.
  return (
    <View style={{ flex: 1, backgroundColor: color.background }}>
      <StatusBar style="light" />
      <Gradient
        colors={resolveGradient('command', mode)}
        start={{ x: 0.1, y: 0 }}
        end={{ x: 0.9, y: 1 }}
        style={[styles.band, { height: Math.max(BAND, top + headingEnd + OVERLAP) }]}
      />
      <KeyboardAvoider style={{ paddingTop: top, paddingLeft: left, paddingRight: right }}>
        <ScrollView
          {...keyboardScrollProps}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={{ flexGrow: 1, paddingBottom: 40 + bottom }}
        >
          <View
            style={[styles.heading, column]}
            onLayout={({ nativeEvent: { layout } }) => setHeadingEnd(layout.y + layout.height)}
          >
            <View style={styles.brand}>
              {onBack && <BackButton onPress={onBack} />}
              <BrandLogoMark size={30} variant="pro" />
              <Text variant="heading" color="#ffffff">
                Quenmara{' '}
                <Text variant="heading" color={accent}>
                  Pro
                </Text>
              </Text>
            </View>
            {!!eyebrow && (
              <Text variant="label" color={accent} style={styles.eyebrow}>
                {eyebrow}
              </Text>
            )}
            <Text
              role="heading"
              maxFontSizeMultiplier={1.3}
              color="#ffffff"
              style={[styles.title, { fontFamily: fontFamily.extrabold, marginTop: eyebrow ? 8 : 24 }]}
            >
              {title}
            </Text>
            {!!subtitle && (
              <Text color="rgba(255,255,255,0.82)" style={styles.subtitle}>
                {subtitle}
              </Text>
            )}
          </View>

          <View style={column}>
            <View
              style={[
                styles.card,
                shadow.lg,
                { backgroundColor: color.surface, borderColor: color.border, borderRadius: radii['2xl'] },
              ]}
            >
              {children}
            </View>
            {!!footer && <View style={styles.footer}>{footer}</View>}
            {!!trust && (
              <View style={styles.trust}>
                <Caption center text={`🔒 ${trust}`} />
              </View>
            )}
          </View>
        </ScrollView>
      </KeyboardAvoider>
    </View>
  );
}

/**
 * The box measures 36 by 36, and the slop of 12 on each side makes 60 by 60 to touch. The glyph
 * ignores the font scale because the box doesn't grow with it.
 */
const BackButton = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label="Back"
    hitSlop={12}
    onPress={onPress}
    style={({ pressed }) => [styles.back, pressed && styles.backPressed]}
  >
    <Text allowFontScaling={false} color="#ffffff" style={styles.backGlyph}>
      ‹
    </Text>
  </Pressable>
);

/**
 * `brand` is at least as high as the back button, so the row keeps its height with or without one.
 * The gap of 24 below it comes from the eyebrow where there is one, and the title then adds just
 * 8; otherwise the title brings the 24 itself. The bottom padding of `heading` is part of the
 * measured height.
 */
const styles = StyleSheet.create({
  band: { position: 'absolute', top: 0, left: 0, right: 0 },
  heading: { paddingHorizontal: 24, paddingTop: 16, paddingBottom: 24 },
  brand: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 36 },
  back: {
    width: 36,
    height: 36,
    marginRight: 2,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.12)',
  },
  backPressed: { backgroundColor: 'rgba(255,255,255,0.24)' },
  backGlyph: { fontSize: 24, lineHeight: 28, marginTop: -3 },
  eyebrow: { marginTop: 24, textTransform: 'uppercase', letterSpacing: 1.1 },
  title: { fontSize: 30, lineHeight: 36, letterSpacing: -0.5 },
  subtitle: { marginTop: 8, maxWidth: 340 },
  card: { marginHorizontal: 16, padding: 20, borderWidth: 1, gap: 14 },
  footer: { marginTop: 18, paddingHorizontal: 24, alignItems: 'center', gap: 4 },
  trust: { marginTop: 24, paddingHorizontal: 24 },
});
