import { createContext, type ReactNode, useContext, useState } from 'react';
import { useColorScheme } from 'react-native';
import { gradients, lightTheme, proAccent, type Theme, type ThemeMode, themes } from './tokens';

export type { Theme, ThemeMode };
export type ThemePreference = 'system' | ThemeMode;

export type ThemeController = {
  theme: Theme;
  mode: ThemeMode;
  preference: ThemePreference;
  setPreference: (preference: ThemePreference) => void;
  toggle: () => void;
};

const ThemeContext = createContext<ThemeController>({
  theme: lightTheme,
  mode: 'light',
  preference: 'system',
  setPreference: () => {},
  toggle: () => {},
});

export const useThemeController = () => useContext(ThemeContext);
export const useTheme = () => useContext(ThemeContext).theme;

type ThemeProviderProps = {
  children: ReactNode;
  /** The preference kept on the device. Whenever it changes it wins over what was chosen since. */
  initialPreference?: ThemePreference;
  onPreferenceChange?: (preference: ThemePreference) => void;
};

export function ThemeProvider({ children, initialPreference = 'system', onPreferenceChange }: ThemeProviderProps) {
  const [held, setHeld] = useState({ preference: initialPreference, given: initialPreference });
  if (held.given !== initialPreference) setHeld({ preference: initialPreference, given: initialPreference });

  const system: ThemeMode = useColorScheme() === 'dark' ? 'dark' : 'light';
  const { preference } = held;
  const mode = preference === 'system' ? system : preference;

  const setPreference = (next: ThemePreference) => {
    setHeld((now) => ({ ...now, preference: next }));
    onPreferenceChange?.(next);
  };
  const toggle = () => setPreference(mode === 'light' ? 'dark' : 'light');

  return (
    <ThemeContext value={{ theme: themes[mode], mode, preference, setPreference, toggle }}>{children}</ThemeContext>
  );
}

export type GradientName = keyof typeof gradients;
export const resolveGradient = (name: GradientName, mode: ThemeMode) =>
  mode === 'dark' ? gradients[name].dark : gradients[name].light;
export const resolveProAccent = (mode: ThemeMode) => (mode === 'dark' ? proAccent.dark : proAccent.light);

export type StatusTone = 'success' | 'warning' | 'info' | 'danger' | 'urgent' | 'neutral';
/** What a tile, avatar, chip or banner can be coloured by, beside the tones that a status has. */
export type Tone = StatusTone | 'primary' | 'secondary' | 'accent';

/** The soft fill of a tone and the strong colour that is read on it: the only place where a tone becomes a colour. */
export function toneColors({ color, ink, triage }: Theme, tone: Tone): { bg: string; fg: string } {
  switch (tone) {
    case 'success':
      return { bg: color.successSoft, fg: ink.success };
    case 'warning':
      return { bg: color.warningSoft, fg: ink.warning };
    case 'info':
      return { bg: color.infoSoft, fg: ink.info };
    case 'danger':
      return { bg: color.dangerSoft, fg: ink.danger };
    case 'urgent':
      return { bg: triage.urgent.soft, fg: triage.urgent.text };
    case 'primary':
      return { bg: color.primarySoft, fg: color.primary };
    case 'secondary':
      return { bg: color.secondarySoft, fg: color.secondary };
    case 'accent':
      return { bg: color.accentSoft, fg: color.accent };
    default:
      return { bg: color.surfaceAlt, fg: color.textMuted };
  }
}

const TONE_WORDS: [StatusTone, string[]][] = [
  [
    'success',
    [
      ...['active', 'completed', 'complete', 'success', 'successful', 'dispensed', 'routine', 'paid', 'approved'],
      ...['confirmed', 'resolved', 'on_track', 'delivered', 'verified'],
    ],
  ],
  [
    'warning',
    [
      ...['pending', 'waiting', 'processing', 'in_progress', 'in_review', 'at_risk', 'preparing'],
      ...['partially_dispensed', 'partially_approved', 'submitted'],
    ],
  ],
  ['info', ['scheduled', 'accepted', 'booked', 'assigned', 'received', 'sent', 'adjusted']],
  [
    'danger',
    [
      ...['failed', 'cancelled', 'canceled', 'critical', 'emergency', 'rejected', 'denied', 'breached', 'expired'],
      ...['error', 'declined'],
    ],
  ],
  ['urgent', ['urgent', 'high']],
];

export function statusToTone(status: unknown): StatusTone {
  const word = String(status ?? '')
    .toLowerCase()
    .trim();
  return TONE_WORDS.find(([, words]) => words.includes(word))?.[0] ?? 'neutral';
}

/** "partially_dispensed" reads "Partially Dispensed". */
export const humanizeStatus = (status: unknown): string =>
  String(status ?? '')
    .replace(/[_-]+/g, ' ')
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replace(/\b\w/g, (letter) => letter.toUpperCase());
