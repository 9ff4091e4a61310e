import { type ReactNode, useEffect } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { type Theme, useTheme } from './theme';
import { dismissToast, type ToastRecord, type ToastVariant, useToastState } from './toast';
import { palette } from './tokens';
import { Transient } from './Transient';
import { useCentred } from './useCentred';

/** Draws the toast over the whole app, unless a sheet covers what the app draws. */
export function ToastProvider({ children }: { children: ReactNode }) {
  const { activeToast, activeModalHostCount } = useToastState();
  return (
    <>
      {children}
      {activeToast && activeModalHostCount === 0 && <ToastView key={activeToast.id} toast={activeToast} />}
    </>
  );
}

/** Draws the toast inside a modal layer, as its last child. */
export function ModalToastHost() {
  const activeToast = useToastState((state) => state.activeToast);
  useEffect(() => {
    const count = (by: number) =>
      useToastState.setState((state) => ({ activeModalHostCount: state.activeModalHostCount + by }));
    count(1);
    return () => count(-1);
  }, []);
  return activeToast && <ToastView key={activeToast.id} toast={activeToast} />;
}

function ToastView({ toast }: { toast: ToastRecord }) {
  const theme = useTheme();
  const { top } = useSafeAreaInsets();
  const centred = useCentred(640);
  const { fontScale } = useWindowDimensions();
  const { ink, disc, isUrgent, ...look } = lookOf(theme, toast.variant);
  const dismiss = () => dismissToast(toast.id);
  return (
    <Transient
      duration={toast.duration}
      shift={24}
      onGone={dismiss}
      style={[styles.overlay, { top: Math.max(top, 12) + 8 }]}
    >
      <Pressable
        role="alert"
        aria-live={isUrgent ? 'assertive' : 'polite'}
        onPress={dismiss}
        // The soft fills let through what lies under them: the surface doesn't.
        style={[styles.corners, theme.shadow.lg, { backgroundColor: theme.color.surface }, centred]}
      >
        <View style={[styles.corners, styles.toast, look]}>
          <View aria-hidden style={[styles.disc, { backgroundColor: disc }]}>
            <Text
              color="#fff"
              maxFontSizeMultiplier={1.2}
              style={[styles.glyph, { fontFamily: theme.fontFamily.bold }]}
            >
              {GLYPHS[toast.variant]}
            </Text>
          </View>
          <Text
            variant="bodyMedium"
            color={ink}
            // Enlarged, as many words need more lines.
            numberOfLines={Math.ceil(4 * Math.max(1, fontScale))}
            style={[styles.message, isUrgent && { fontFamily: theme.fontFamily.semibold }]}
          >
            {toast.message}
          </Text>
        </View>
      </Pressable>
    </Transient>
  );
}

const GLYPHS: Record<ToastVariant, string> = { success: '✓', error: '✕', warning: '!', info: 'i' };

function lookOf({ color }: Theme, variant: ToastVariant) {
  const urgent = { isUrgent: true, borderWidth: 1.5, borderLeftWidth: 5 };
  const calm = { isUrgent: false, backgroundColor: color.surface, borderWidth: 1, borderColor: color.border };
  switch (variant) {
    case 'error':
      return {
        // Not the theme's danger colour, which in the dark is too pale for white words.
        ...urgent,
        backgroundColor: palette.danger,
        borderColor: palette.danger,
        ink: '#ffffff',
        disc: 'rgba(255,255,255,0.22)',
      };
    case 'warning':
      return {
        ...urgent,
        backgroundColor: color.warningSoft,
        borderColor: color.warning,
        ink: color.text,
        disc: color.warning,
      };
    case 'success':
      return { ...calm, ink: color.text, disc: color.success };
    default:
      return { ...calm, ink: color.text, disc: color.secondary };
  }
}

const styles = StyleSheet.create({
  overlay: { position: 'absolute', left: 16, right: 16, zIndex: 9999 },
  corners: { borderRadius: 16 },
  toast: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12, paddingHorizontal: 14 },
  disc: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  glyph: { fontSize: 14, lineHeight: 18 },
  message: { flex: 1 },
});
