import { type Href, router } from 'expo-router';
import { type Ref, useEffect, useEffectEvent, useRef } from 'react';
import { Animated, Easing, Modal, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { centralRouteRole } from '@/core/rules/central/centralHub';
import { humanizeRole } from '@/core/rules/roles';
import { useAuthStore } from '@/core/session/authStore';
import { fullNameOf, type SessionUser } from '@/core/session/sessionUser';
import { motion } from '@/platform/motion';
import { readFrom } from '@/platform/screenReader';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { glassShadow } from '@/ui/glass/GlassMaterial';
import { KeyboardAvoider } from '@/ui/keyboard';
import { useAnimatedValue } from '@/ui/motion';
import { Pressable } from '@/ui/Pressable';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { ModalToastHost } from '@/ui/ToastProvider';

import { usePracticeAccess } from '../access/usePracticeAccess';
import { useTrainingAccess } from '../access/useTrainingAccess';
import { ActiveHatFacilityPill } from '../appointments/ActiveHatFacilityPill';
import { resolveHatSwitcherState } from '../appointments/hats';
import type { Hats } from '../appointments/useHats';
import { signOut } from '../gates/signOut';
import { HeaderIcon } from '../header/HeaderIcon';
import { closeProNavDrawer } from './drawerStore';
import { getProNav } from './proNav';
import { ProNavMenu, type Folding } from './ProNavMenu';

interface ProNavPanelProps {
  isOpen: boolean;
  /** The panel has slid out of sight. */
  onGone: () => void;
  hats: Hats;
  folding: Folding;
}

export function ProNavPanel({ isOpen, onGone, hats, folding }: ProNavPanelProps) {
  const { color, mode } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const width = Math.round(Math.min(320, useWindowDimensions().width * 0.86));
  const { shown, head } = useSlide(isOpen, onGone);

  const user = useAuthStore((session) => session.user);
  const shellRole = centralRouteRole(user);
  // The tabs read the practice afresh; what they found is enough here.
  const { active: hasPractice } = usePracticeAccess({ focused: false });
  const { eligible: trainingEligible } = useTrainingAccess();
  const { facilityId, facilityType } = user ?? {};
  const worn = resolveHatSwitcherState({ user, shellRole, hasPractice, practitionerData: hats.record });

  const go = (href: Href) => {
    closeProNavDrawer();
    router.push(href);
  };
  const leave = () => {
    closeProNavDrawer();
    void signOut();
  };

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={closeProNavDrawer}
      aria-label="Navigation menu"
    >
      <View style={{ flex: 1 }} pointerEvents={isOpen ? 'auto' : 'none'}>
        {/* Before the scrim, so that the keyboard's focus starts in the panel. */}
        <KeyboardAvoider pointerEvents="box-none" style={{ zIndex: 1 }}>
          <Animated.View
            style={[
              styles.panel,
              glassShadow(mode, 'prominent'),
              { width, backgroundColor: color.surface, paddingTop: top, paddingBottom: Math.max(bottom, 12) },
              { transform: [{ translateX: shown.interpolate({ inputRange: [0, 1], outputRange: [-width, 0] }) }] },
            ]}
          >
            <View style={[styles.head, { borderColor: color.border }]}>
              <Person
                ref={head}
                user={user}
                facility={worn.activeFacilityLabel}
                onPress={() => go('/(tabs)/profile')}
              />
              <HeaderIcon label="Close navigation menu" onPress={closeProNavDrawer}>
                <Text aria-hidden allowFontScaling={false}>
                  ✕
                </Text>
              </HeaderIcon>
            </View>

            <ProNavMenu
              sections={getProNav(shellRole, { facilityId, facilityType, hasPractice, trainingEligible })}
              folding={folding}
              onGo={go}
            >
              <ActiveHatFacilityPill
                hats={worn}
                isSwitching={hats.isSwitching}
                onSwitchRole={hats.wear}
                onManageStaffIdentity={() => go('/staff-identity')}
              />
            </ProNavMenu>
            <View style={[styles.foot, { borderColor: color.border }]}>
              <Button label="Sign out" variant="outline" onPress={leave} />
            </View>
          </Animated.View>
        </KeyboardAvoider>
        <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: color.scrim, opacity: shown }]}>
          <Pressable
            role="button"
            aria-label="Close navigation menu"
            onPress={closeProNavDrawer}
            style={StyleSheet.absoluteFill}
          />
        </Animated.View>
        <ModalToastHost />
      </View>
    </Modal>
  );
}

interface PersonProps {
  ref: Ref<View>;
  user: SessionUser | null;
  facility: string;
  onPress: () => void;
}

function Person({ user, facility, ...button }: PersonProps) {
  const name = fullNameOf(user?.profile) || 'Staff member';
  return (
    <Pressable role="button" accessibilityHint="Opens your profile" style={styles.person} {...button}>
      <View aria-hidden>
        <Avatar name={name} size={48} tone="secondary" />
      </View>
      <Stack gap="none" grow>
        <Text variant="bodyMedium" numberOfLines={2}>
          {name}
        </Text>
        <Caption text={humanizeRole(user?.role)} />
        <Caption numberOfLines={1} text={facility} />
      </Stack>
      <Text aria-hidden muted>
        ›
      </Text>
    </Pressable>
  );
}

/** From 0, out of sight, to 1, and back before the panel goes. */
function useSlide(isOpen: boolean, onGone: () => void) {
  const shown = useAnimatedValue(0);
  const head = useRef<View>(null);
  const settled = useEffectEvent(() => (isOpen ? readFrom(head.current) : onGone()));
  useEffect(() => {
    const slide = Animated.timing(shown, {
      toValue: isOpen ? 1 : 0,
      duration: motion.reduced() ? 0 : isOpen ? 240 : 180,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: motion.nativeDriver,
    });
    slide.start(({ finished }) => finished && settled());
    return () => slide.stop();
  }, [isOpen, shown]);
  return { shown, head };
}

const styles = StyleSheet.create({
  panel: { flex: 1 },
  head: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 8,
    padding: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  foot: { paddingHorizontal: 12, paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
});
