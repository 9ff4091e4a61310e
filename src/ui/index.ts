/** The sibling apps' entry to the kit. Nothing in this app imports it: its first screen would load all that it names. */
export { AccessErrorState } from './AccessErrorState';
export { Autocomplete } from './fields/Autocomplete';
export { Avatar } from './Avatar';
export { BrandLogoMark } from './BrandLogoMark';
export { Button } from './Button';
export { Card, splitCardStyles } from './Card';
export { CenteredState } from './CenteredState';
export { ChatBubble } from './ChatBubble';
export { Chip } from './Chip';
export { DeliveryRouteMap } from './DeliveryRouteMap';
export { Divider } from './Divider';
export { EmptyState } from './EmptyState';
export { GlassCard } from './glass/GlassCard';
export { GlassHeader } from './glass/GlassHeader';
export {
  GLASS_BLUR_INTENSITY,
  GLASS_BORDER,
  GLASS_BORDER_OUTER,
  GLASS_HEADER_BLUR_INTENSITY,
  GLASS_OVERLAY,
  GLASS_OVERLAY_ELEVATED,
  GLASS_OVERLAY_PROMINENT,
  GLASS_SPECULAR,
  GLASS_TAB_BAR_BLUR_INTENSITY,
  GlassBackdrop,
  GlassMaterial,
  glassOverlayFor,
  glassShadow,
  isBlurViewInstalled,
} from './glass/GlassMaterial';
export { GlassTabBar, GlassTabBarBackground, glassTabBarScreenOptions } from './glass/GlassTabBar';
export { Gradient } from './Gradient';
export { FormField, Input } from './fields/Input';
export {
  ChatKeyboardContainer,
  dismissKeyboard,
  KEYBOARD_ACCESSORY_ID,
  KeyboardAvoider,
  KeyboardDismissArea,
  KeyboardDoneBar,
  keyboardDoneProps,
  keyboardScrollProps,
  useKeyboardState,
  useKeyboardVisible,
} from './keyboard';
export { ListRow } from './lists/ListRow';
export { ListScreen } from './lists/ListScreen';
export { buildExternalMapsUrl, buildStaticMapUrl, normalizeMapCoord } from './maps';
export { MetricCard } from './MetricCard';
export { OfflineBanner } from './OfflineBanner';
export { OTPInput } from './fields/OTPInput';
export { PendingSyncPill } from './PendingSyncPill';
export { ProgressRing } from './charts/ProgressRing';
export { DEFAULT_SANDBOX_BANNER_MESSAGE, SandboxBanner } from './SandboxBanner';
export { Screen } from './screens/Screen';
export { ScreenBackButton, ScreenNavProvider, useAutoBack, useScreenNav } from './screens/screenNav';
export { SearchBar } from './fields/SearchBar';
export { SectionHeader } from './SectionHeader';
export { SegmentedTabs } from './SegmentedTabs';
export { Sheet } from './sheets/Sheet';
export { SimpleBarChart } from './charts/SimpleBarChart';
export { SimpleLineChart } from './charts/SimpleLineChart';
export { Skeleton } from './Skeleton';
export { SkeletonCard } from './SkeletonCard';
export { Sparkline } from './charts/Sparkline';
export { formatUpdatedAgo, StaleBadge } from './StaleBadge';
export { StatusBadge } from './StatusBadge';
export { TabBarInsetProvider, useTabBarInset } from './screens/tabBarInset';
export { resolveAutoLineHeight, sanitizeTextChildren, Text } from './Text';
export {
  humanizeStatus,
  resolveGradient,
  resolveProAccent,
  statusToTone,
  ThemeProvider,
  toneColors,
  useTheme,
  useThemeController,
} from './theme';
export { dismissToast, getToastModalHostState, publishToast, useToast } from './toast';
export { ModalToastHost, ToastProvider } from './ToastProvider';
export {
  darkTheme,
  fontFamily,
  gradients,
  lightTheme,
  palette,
  proAccent,
  radii,
  spacing,
  themes,
  triageColors,
  typography,
} from './tokens';
export { TriageBadge } from './TriageBadge';
