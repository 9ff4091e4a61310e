import { router } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Pulse } from '@/platform/Pulse';
import { BrandLogoMark } from '@/ui/BrandLogoMark';
import { Gradient } from '@/ui/Gradient';
import { haptic } from '@/ui/haptic';
import { useEnter } from '@/ui/motion';
import { Pressable } from '@/ui/Pressable';
import { Later } from '@/ui/screens/Later';
import { Text } from '@/ui/Text';
import { resolveGradient, resolveProAccent, useTheme } from '@/ui/theme';
import { useCentred } from '@/ui/useCentred';

/** The welcome screen of whoever isn't signed in. */
export function ProLandingScreen() {
  const { mode, fontFamily } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const column = useCentred(540);
  const entrance = useEnter({ delay: 100, distance: 24, duration: 640 });
  const accent = resolveProAccent(mode);

  const goLogin = () => {
    haptic.select();
    router.push('/(auth)/login');
  };
  const goRegister = () => {
    haptic.medium();
    router.push('/(auth)/register');
  };
  const goFacility = () => {
    haptic.select();
    router.push('/onboarding-info');
  };

  return (
    <Gradient
      colors={resolveGradient('command', mode)}
      start={{ x: 0.1, y: 0 }}
      end={{ x: 0.9, y: 1 }}
      style={styles.screen}
    >
      <StatusBar style="light" />
      <Later>
        <FloatingPulse size={240} top={-50} right={-80} />
        <FloatingPulse size={150} top={180} left={-50} delay={900} />
        <FloatingPulse size={120} top={430} right={-30} delay={1800} />
      </Later>

      {/* On a small phone, or with large text, there is more than fits. */}
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.body, { paddingTop: top + 20, paddingBottom: bottom + 20 }]}
      >
        <View style={[styles.brand, column]}>
          <BrandLogoMark size={28} variant="pro" />
          <Text variant="bodyMedium" color="#ffffff">
            Quenmara Pro
          </Text>
        </View>

        <Animated.View style={[styles.content, column, entrance]}>
          <View style={styles.pill}>
            <View style={[styles.dot, { backgroundColor: accent }]} />
            <Text variant="caption" color="#ffffff" style={styles.pillText}>
              For clinicians and healthcare staff
            </Text>
          </View>
          <View role="heading" aria-label="Your patients. Your practice. Your record.">
            {['Your patients.', 'Your practice.', 'Your record.'].map((line) => (
              <Text
                key={line}
                maxFontSizeMultiplier={1.1}
                color="#ffffff"
                style={[styles.headline, { fontFamily: fontFamily.extrabold }]}
              >
                {line}
              </Text>
            ))}
          </View>
          <Text color="rgba(255,255,255,0.88)" style={styles.lead}>
            Consultations, notes, prescriptions, orders and earnings — wherever you work, and on the same record your
            patients&apos; pharmacy and laboratory already use.
          </Text>
          <Choice label="Log in" onPress={goLogin} look="filled" />
          <Choice
            label="Register your interest in a private practice"
            onPress={goRegister}
            look="tinted"
            outline={`${accent}b3`}
          />
          <Choice label="Get your facility on Quenmara" onPress={goFacility} look="plain" />
          <Text variant="caption" center color="rgba(255,255,255,0.7)">
            Work at a facility already on Quenmara? Your facility administrator invites you — then log in above.
          </Text>
        </Animated.View>
      </ScrollView>
    </Gradient>
  );
}

interface ChoiceProps {
  label: string;
  onPress: () => void;
  look: 'filled' | 'tinted' | 'plain';
  outline?: string;
}

function Choice({ label, onPress, look, outline }: ChoiceProps) {
  const { fontFamily } = useTheme();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        styles[look],
        outline !== undefined && { borderColor: outline },
        pressed && (look === 'filled' ? styles.filledPressed : styles.pressed),
      ]}
    >
      <Text center color={look === 'filled' ? '#0f172a' : '#ffffff'} style={{ fontFamily: fontFamily.semibold }}>
        {label}
      </Text>
    </Pressable>
  );
}

interface FloatingPulseProps {
  size: number;
  top?: number;
  left?: number;
  right?: number;
  delay?: number;
}

const FloatingPulse = ({ size, delay, ...place }: FloatingPulseProps) => (
  <Pulse
    aria-hidden
    pointerEvents="none"
    duration={3400}
    pingpong
    delay={delay}
    opacity={[0.16, 0.04]}
    scale={[1, 1.35]}
    translateY={[0, -14]}
    style={[styles.pulse, place, { width: size, height: size, borderRadius: size / 2 }]}
  />
);

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden' },
  body: { flexGrow: 1, paddingHorizontal: 24, gap: 24 },
  brand: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  content: { flexGrow: 1, justifyContent: 'flex-end', gap: 12 },
  pill: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 999,
    backgroundColor: 'rgba(255,255,255,0.12)',
  },
  pillText: { flexShrink: 1 },
  dot: { width: 7, height: 7, borderRadius: 4 },
  headline: { fontSize: 38, lineHeight: 42, letterSpacing: -0.6 },
  lead: { maxWidth: 330, marginBottom: 8 },
  choice: { minHeight: 54, paddingHorizontal: 16, paddingVertical: 8, borderRadius: 16, justifyContent: 'center' },
  filled: { minHeight: 58, backgroundColor: '#ffffff' },
  filledPressed: { opacity: 0.92, transform: [{ scale: 0.985 }] },
  tinted: { backgroundColor: 'rgba(255,255,255,0.1)', borderWidth: 1.5 },
  plain: { borderWidth: 1.5, borderColor: 'rgba(255,255,255,0.28)' },
  pressed: { backgroundColor: 'rgba(255,255,255,0.18)' },
  pulse: {
    position: 'absolute',
    borderWidth: 1.5,
    borderColor: '#ffffff',
    backgroundColor: 'rgba(255,255,255,0.05)',
  },
});
