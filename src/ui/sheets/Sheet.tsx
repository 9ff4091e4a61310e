import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Modal, PanResponder, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useInView } from '@/core/data/useInView';
import { motion } from '@/platform/motion';
import { readFrom } from '@/platform/screenReader';
import { KeyboardAvoider, useKeyboardVisible } from '../keyboard';
import { springTo, useAnimatedValue } from '../motion';
import { Pressable } from '../Pressable';
import { scrollerProps } from '../screens/Scroller';
import { useSheetSubject } from '../Subject';
import { Text } from '../Text';
import { useTheme } from '../theme';
import { ModalToastHost } from '../ToastProvider';
import { useCentred } from '../useCentred';
import { useHeldStill } from '../useHeldStill';
import { useSeen } from '../useSeen';

export type SheetProps = {
  /** Sheet and content exist only while it is true. */
  visible: boolean;
  /** The person has closed the sheet. An owner that leaves `visible` on refuses, and the panel comes back. */
  onClose: () => void;
  title?: string;
  children?: ReactNode;
  /** Off for content that scrolls by itself, such as a long list. */
  scroll?: boolean;
  /** How much of the window's height the panel may take. */
  maxHeightRatio?: number;
  /** While something is being sent, the person can't close the sheet, nor change what it holds: that wouldn't go along. */
  locked?: boolean;
  /** For a sheet of several steps: each new one is shown from its top. */
  page?: string;
  /** The button that the sheet is there for: in sight under the content, and above the keyboard. */
  footer?: ReactNode;
};

/** Much enlarged, a footer would leave no room for the fields above the keyboard: it goes to the end of the content. */
export const usePinsFooter = (): boolean => useWindowDimensions().fontScale <= 1.3;

/**
 * Its content is unmounted while another screen lies on top. So fields and `useAction` live in the component that draws
 * the sheet, never in one inside it.
 */
export function Sheet({ visible, ...sheet }: SheetProps) {
  return visible && <OpenSheet {...sheet} />;
}

function OpenSheet(props: Omit<SheetProps, 'visible'>) {
  const { onClose, title, children, scroll = true, maxHeightRatio = 0.9, locked = false, page, footer } = props;
  const { color, radii, shadow, spacing } = useTheme();
  const insets = useSafeAreaInsets();
  // The keyboard lies over the system's bar.
  const bottom = useKeyboardVisible() ? 0 : insets.bottom;
  const isPinned = usePinsFooter() || !scroll;
  const { height } = useWindowDimensions();
  const centred = useCentred(640);
  const { focused } = useInView();
  const head = useRef<View>(null);
  const offset = useAnimatedValue(height);
  const dim = useAnimatedValue(0);
  const [leaving, setLeaving] = useState(false);
  const isSeen = useSeen(true, false);
  const subject = useSheetSubject();
  const scroller = useRef<ScrollView>(null);
  useEffect(() => {
    if (page) scroller.current?.scrollTo({ y: 0, animated: false });
  }, [page]);

  const left = useEffectEvent(() => {
    if (!locked) onClose();
    // An owner that agrees takes the sheet away in the same draw; with any other the panel comes back.
    setLeaving(false);
  });
  const leave = useEffectEvent(() =>
    Animated.parallel([glide(offset, height, 200), glide(dim, 0, 180)]).start(({ finished }) => finished && left()),
  );
  useEffect(() => {
    if (leaving) {
      leave();
    } else {
      springTo(offset, 0, { bounciness: 4 });
      glide(dim, 1, 200).start(({ finished }) => finished && readFrom(head.current));
    }
    return () => {
      offset.stopAnimation();
      dim.stopAnimation();
    };
  }, [leaving, offset, dim]);

  const close = () => setLeaving(!locked);
  const drag = PanResponder.create({
    onMoveShouldSetPanResponder: (_, { dx, dy }) => dy > 8 && dy > Math.abs(dx),
    onPanResponderMove: (_, { dy }) => offset.setValue(Math.max(0, dy)),
    onPanResponderRelease: (_, { dy, vy }) =>
      (dy > 120 || vy > 0.8) && !locked ? setLeaving(true) : springTo(offset, 0, { bounciness: 4 }),
    onPanResponderTerminate: () => springTo(offset, 0, { bounciness: 4 }),
  });

  const touches = useHeldStill(locked);
  const ratio = Number.isFinite(maxHeightRatio) ? Math.min(0.95, Math.max(0.2, maxHeightRatio)) : 0.9;
  return (
    <Modal
      // A sheet belongs to its screen: it must not lie over another, such as an emergency that was tapped.
      visible={focused}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={close}
      aria-label={title}
    >
      <View style={styles.layer} pointerEvents={leaving || !isSeen ? 'none' : 'auto'}>
        {/* Before the scrim, so that the keyboard's focus starts in the panel. */}
        <KeyboardAvoider pointerEvents="box-none" style={[styles.area, { paddingTop: insets.top }]}>
          <Animated.View
            tabIndex={-1}
            style={[
              styles.panel,
              shadow.lg,
              { backgroundColor: color.surface, maxHeight: height * ratio, paddingBottom: bottom + 12 },
              { borderTopLeftRadius: radii['2xl'], borderTopRightRadius: radii['2xl'] },
              centred,
              { transform: [{ translateY: offset }] },
            ]}
          >
            <View {...drag.panHandlers} style={[styles.handle, { paddingBottom: title ? 6 : 12 }]}>
              <View style={[styles.bar, { backgroundColor: color.borderStrong }]} />
            </View>
            {!!title && (
              <View style={{ paddingHorizontal: spacing.gutter, paddingBottom: 12 }}>
                <View ref={head} accessible role="heading">
                  <Text variant="heading">{title}</Text>
                </View>
                {!!subject && <Text variant="label">{subject}</Text>}
              </View>
            )}
            {scroll ? (
              <ScrollView
                ref={scroller}
                {...scrollerProps}
                // The one sign that a long sheet goes on.
                persistentScrollbar
                contentContainerStyle={{ paddingHorizontal: spacing.gutter, paddingBottom: 12 }}
              >
                <View pointerEvents={touches}>{children}</View>
                {!!footer && !isPinned && <View style={styles.end}>{footer}</View>}
              </ScrollView>
            ) : (
              <View pointerEvents={touches} style={[styles.plain, { paddingHorizontal: spacing.gutter }]}>
                {children}
              </View>
            )}
            {!!footer && isPinned && (
              <View style={[styles.footer, { paddingHorizontal: spacing.gutter, borderTopColor: color.border }]}>
                {footer}
              </View>
            )}
          </Animated.View>
        </KeyboardAvoider>
        <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: color.scrim, opacity: dim }]}>
          <Pressable role="button" aria-label="Close" onPress={close} style={StyleSheet.absoluteFill} />
        </Animated.View>
        <ModalToastHost />
      </View>
    </Modal>
  );
}

const glide = (value: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(value, { toValue, duration: motion.reduced() ? 0 : duration, useNativeDriver: motion.nativeDriver });

const styles = StyleSheet.create({
  layer: { flex: 1 },
  area: { flex: 1, justifyContent: 'flex-end', zIndex: 1 },
  panel: { flexShrink: 1, width: '100%', outlineStyle: 'solid', outlineWidth: 0 },
  // In a browser a drag would select text instead.
  handle: { paddingTop: 10, userSelect: 'none' },
  bar: { width: 40, height: 5, borderRadius: 3, alignSelf: 'center' },
  plain: { flexShrink: 1 },
  end: { paddingTop: 12 },
  footer: { paddingTop: 8, borderTopWidth: 1 },
});
