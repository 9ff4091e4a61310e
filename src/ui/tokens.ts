import { familyOf } from '@/platform/fonts';

/** The design in data: built once, shared by every reader, the same in a test as on a tablet. */
export const palette = {
  primary: {
    ...{ 50: '#f0fdf4', 100: '#dcfce7', 200: '#bbf7d0', 300: '#86efac', 400: '#4ade80', 500: '#22c55e' },
    ...{ 600: '#16a34a', 700: '#15803d', 800: '#166534', 900: '#14532d', 950: '#052e16' },
  },
  secondary: {
    ...{ 50: '#eff6ff', 100: '#dbeafe', 200: '#bfdbfe', 300: '#93c5fd', 400: '#60a5fa', 500: '#3b82f6' },
    ...{ 600: '#2563eb', 700: '#1d4ed8', 800: '#1e40af', 900: '#1e3a8a' },
  },
  slate: {
    ...{ 50: '#f8fafc', 100: '#f1f5f9', 200: '#e2e8f0', 300: '#cbd5e1', 400: '#94a3b8', 500: '#64748b' },
    ...{ 600: '#475569', 700: '#334155', 800: '#1e293b', 900: '#0f172a', 950: '#020617' },
  },
  purple: { 100: '#ede9fe', 400: '#a78bfa', 500: '#8b5cf6', 600: '#7c3aed', 700: '#6d28d9' },
  success: '#16a34a',
  successBg: '#dcfce7',
  warning: '#f59e0b',
  warningBg: '#fef3c7',
  danger: '#dc2626',
  dangerBg: '#fee2e2',
  info: '#2563eb',
  infoBg: '#dbeafe',
  white: '#ffffff',
  black: '#000000',
};

const { primary, secondary, slate, purple } = palette;

/** `fg` is read on `bg`, `text` on `soft`. */
export const triageColors = {
  emergency: { fg: '#ffffff', bg: '#dc2626', soft: '#fee2e2', text: '#991b1b' },
  urgent: { fg: '#ffffff', bg: '#ea580c', soft: '#ffedd5', text: '#9a3412' },
  routine: { fg: '#ffffff', bg: '#16a34a', soft: '#dcfce7', text: '#166534' },
};

export const spacing = {
  ...{ none: 0, xs: 4, sm: 8, md: 12, base: 16, lg: 20, xl: 24, '2xl': 32, '3xl': 40, '4xl': 56 },
  /** The horizontal margin of screen content. */
  gutter: 20,
};

export const radii = { sm: 8, md: 12, lg: 16, xl: 20, '2xl': 28, pill: 999, full: 9999 };

export const fontFamily = {
  regular: familyOf('Inter_400Regular'),
  medium: familyOf('Inter_500Medium'),
  semibold: familyOf('Inter_600SemiBold'),
  bold: familyOf('Inter_700Bold'),
  extrabold: familyOf('Inter_800ExtraBold'),
};

export const typography = {
  display: { fontFamily: fontFamily.extrabold, fontSize: 32, lineHeight: 38, letterSpacing: -0.4 },
  title: { fontFamily: fontFamily.bold, fontSize: 24, lineHeight: 30, letterSpacing: -0.3 },
  heading: { fontFamily: fontFamily.bold, fontSize: 18, lineHeight: 24, letterSpacing: -0.2 },
  body: { fontFamily: fontFamily.regular, fontSize: 16, lineHeight: 24 },
  bodyMedium: { fontFamily: fontFamily.medium, fontSize: 16, lineHeight: 24 },
  label: { fontFamily: fontFamily.semibold, fontSize: 14, lineHeight: 20 },
  caption: { fontFamily: fontFamily.medium, fontSize: 12, lineHeight: 16 },
};

const lightColor = {
  background: slate[50],
  surface: palette.white,
  surfaceAlt: slate[100],
  surfaceSunken: slate[100],
  card: palette.white,
  overlay: palette.white,
  text: slate[900],
  textMuted: slate[500],
  // Small words too are read, in daylight and on cheap screens.
  textSubtle: slate[500],
  textInverse: palette.white,
  primary: primary[600],
  primaryStrong: primary[700],
  primarySoft: primary[50],
  onPrimary: palette.white,
  secondary: secondary[600],
  secondarySoft: secondary[50],
  accent: purple[600],
  accentSoft: purple[100],
  border: slate[200],
  borderStrong: slate[300],
  divider: slate[100],
  success: palette.success,
  successSoft: palette.successBg,
  warning: palette.warning,
  warningSoft: palette.warningBg,
  danger: palette.danger,
  dangerSoft: palette.dangerBg,
  info: palette.info,
  infoSoft: palette.infoBg,
  inputBg: palette.white,
  inputBorder: slate[200],
  placeholder: slate[500],
  skeleton: slate[200],
  skeletonHighlight: slate[100],
  scrim: 'rgba(15, 23, 42, 0.45)',
};

const darkColor: typeof lightColor = {
  background: slate[950],
  surface: slate[900],
  surfaceAlt: slate[800],
  surfaceSunken: '#0b1220',
  card: slate[900],
  overlay: slate[800],
  text: slate[50],
  textMuted: slate[400],
  textSubtle: '#8492a8',
  textInverse: slate[900],
  primary: primary[500],
  primaryStrong: primary[400],
  primarySoft: 'rgba(34, 197, 94, 0.14)',
  onPrimary: slate[950],
  secondary: secondary[400],
  secondarySoft: 'rgba(59, 130, 246, 0.16)',
  accent: purple[400],
  accentSoft: 'rgba(139, 92, 246, 0.18)',
  border: slate[800],
  borderStrong: slate[700],
  divider: slate[800],
  success: primary[400],
  successSoft: 'rgba(34, 197, 94, 0.16)',
  warning: '#fbbf24',
  warningSoft: 'rgba(245, 158, 11, 0.16)',
  danger: '#f87171',
  dangerSoft: 'rgba(220, 38, 38, 0.18)',
  info: secondary[400],
  infoSoft: 'rgba(37, 99, 235, 0.18)',
  inputBg: slate[800],
  inputBorder: slate[700],
  placeholder: '#8492a8',
  skeleton: slate[800],
  skeletonHighlight: slate[700],
  scrim: 'rgba(0, 0, 0, 0.6)',
};

/** A status written on its own soft fill: in the light theme the plain colour would be too pale to read. */
const lightInk = { success: primary[700], warning: '#b45309', info: secondary[700], danger: '#b91c1c' };
const darkInk: typeof lightInk = darkColor;

/** `boxShadow` draws the same on Android and in a browser. */
const cast = (y: number, blur: number, color: string) => ({ boxShadow: `0px ${y}px ${blur}px ${color}` });

const lightShadow = {
  sm: cast(1, 2, 'rgba(16, 24, 40, 0.05)'),
  md: cast(4, 12, 'rgba(16, 24, 40, 0.06)'),
  lg: cast(10, 24, 'rgba(16, 24, 40, 0.08)'),
  glow: cast(6, 16, 'rgba(34, 197, 94, 0.32)'),
};

const darkShadow = {
  sm: cast(1, 3, 'rgba(0, 0, 0, 0.4)'),
  md: cast(4, 14, 'rgba(0, 0, 0, 0.5)'),
  lg: cast(10, 28, 'rgba(0, 0, 0, 0.6)'),
  glow: cast(6, 18, 'rgba(34, 197, 94, 0.4)'),
};

export type ThemeMode = 'light' | 'dark';

const shared = { triage: triageColors, spacing, radii, typography, fontFamily };
const themeOf = (mode: ThemeMode, color: typeof lightColor, ink: typeof lightInk, shadow: typeof lightShadow) => ({
  mode,
  color,
  ink,
  shadow,
  ...shared,
});

export type Theme = ReturnType<typeof themeOf>;
export const lightTheme = themeOf('light', lightColor, lightInk, lightShadow);
export const darkTheme = themeOf('dark', darkColor, darkInk, darkShadow);
export const themes = { light: lightTheme, dark: darkTheme };

export const gradients = {
  hero: { light: ['#16a34a', '#15803d', '#14532d'], dark: ['#15803d', '#166534', '#0b3d23'] },
  brand: { light: ['#22c55e', '#16a34a', '#14532d'], dark: ['#166534', '#14532d', '#052e16'] },
  ocean: { light: ['#3b82f6', '#2563eb'], dark: ['#2563eb', '#1e40af'] },
  violet: { light: ['#8b5cf6', '#6d28d9'], dark: ['#7c3aed', '#5b21b6'] },
  amber: { light: ['#fbbf24', '#f97316'], dark: ['#d97706', '#c2410c'] },
  rose: { light: ['#fb7185', '#e11d48'], dark: ['#f43f5e', '#be123c'] },
  teal: { light: ['#2dd4bf', '#0d9488'], dark: ['#14b8a6', '#0f766e'] },
  slate: { light: ['#334155', '#0f172a'], dark: ['#1e293b', '#020617'] },
  success: { light: ['#22c55e', '#16a34a'], dark: ['#16a34a', '#15803d'] },
  command: { light: ['#1e293b', '#0f172a', '#020617'], dark: ['#111d33', '#0b1220', '#020617'] },
  emerald: { light: ['#10b981', '#059669', '#047857'], dark: ['#10b981', '#059669', '#065f46'] },
  steel: { light: ['#475569', '#1e293b'], dark: ['#334155', '#0f172a'] },
};

export const proAccent = { light: '#059669', dark: '#34d399' };
