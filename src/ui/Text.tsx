import { isValidElement, type ReactNode } from 'react';
import {
  Text as PlatformText,
  type StyleProp,
  type TextProps as PlatformTextProps,
  type TextStyle,
} from 'react-native';

import { isFilled } from '@/core/rules/words';
import { type Theme, type Tone, toneColors, useTheme } from './theme';
import { typography } from './tokens';

export type TextVariant = keyof typeof typography;

export type TextProps = Omit<PlatformTextProps, 'children'> & {
  variant?: TextVariant;
  /** Wins over `tone`, that over `subtle`, and that over `muted`. */
  color?: string;
  tone?: Tone;
  muted?: boolean;
  subtle?: boolean;
  center?: boolean;
  strong?: boolean;
  /** In a `Row`: takes the room that is left, and wraps in it. */
  grow?: boolean;
  /** Anything the server may send: a record, a date or a list still reads sensibly. */
  children?: unknown;
};

export function Text(props: TextProps) {
  const { variant = 'body', color, tone, muted, subtle, center, strong, grow, style, children, ...rest } = props;
  const theme = useTheme();
  const ink = subtle ? theme.color.textSubtle : muted ? theme.color.textMuted : theme.color.text;
  // One that the theme doesn't have: the words are shown all the same.
  const look: TextStyle | undefined = typography[variant];
  const live = rest['aria-live'];
  return (
    <PlatformText
      {...rest}
      // Android knows `aria-live` of views only: a text under it would change unheard.
      accessibilityLiveRegion={live === 'off' ? 'none' : live}
      style={[
        look,
        { color: color ?? (tone ? inkOf(theme, tone) : ink) },
        strong && { fontFamily: theme.fontFamily.bold },
        grow && { flex: 1, minWidth: 0 },
        center && { textAlign: 'center' },
        style,
        resolveAutoLineHeight(style, look?.lineHeight),
      ]}
    >
      {keepTogether(sanitizeTextChildren(children))}
    </PlatformText>
  );
}

/** A dose read as "Metformin 500" at the end of a line is a wrong one, and no line begins with the dot between two facts. */
export function keepTogether(content: ReactNode): ReactNode {
  if (Array.isArray(content)) return content.map(keepTogether);
  return typeof content === 'string' ? content.replace(BOUND, '\u00a0') : content;
}

const BOUND = / (?=·)|(?<=\d) (?=(?:mg|mcg|µg|g|kg|ml|mL|IU|mmol|mmHg|bpm)\b)/g;

/** Words stand on the screen's own ground, where two of the tones' colours would be too faint. */
function inkOf(theme: Theme, tone: Tone): string {
  if (tone === 'primary') return theme.color.primaryStrong;
  if (tone === 'urgent' && theme.mode === 'dark') return theme.triage.urgent.bg;
  return toneColors(theme, tone).fg;
}

/** Text that a caller made larger than the line it stands in gets a taller line, unless the caller set one. */
export function resolveAutoLineHeight(style: StyleProp<TextStyle>, base = 0): { lineHeight: number } | undefined {
  const records = recordsOf(style);
  if (records.some((record) => isNumber(record.lineHeight))) return undefined;
  const size = Math.max(0, ...records.map((record) => record.fontSize).filter(isNumber));
  return size > base ? { lineHeight: Math.ceil(size * 1.25) } : undefined;
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);

function recordsOf(style: unknown): TextStyle[] {
  if (Array.isArray(style)) return style.flatMap(recordsOf);
  return typeof style === 'object' && style !== null ? [style] : [];
}

const ADDRESS = ['street', 'city', 'state'];
const TELLING = [
  ...['label', 'name', 'title', 'message', 'description', 'text', 'value', 'formatted', 'street', 'diagnosis'],
  'allergen',
];

export function sanitizeTextChildren(value: unknown): ReactNode {
  if (value === null || value === undefined) return value;
  if (typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean') return value;
  if (isValidElement(value)) return value;
  if (typeof value !== 'object') return String(value);
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? '' : value.toISOString();
  if (Symbol.iterator in value) return Array.from(value as Iterable<unknown>, sanitizeTextChildren);

  const fields = new Map(Object.entries(value));
  const address = ADDRESS.map((name) => fields.get(name)).filter(isFilled);
  if (address.length > 0) return address.join(', ');
  const telling = TELLING.map((name) => fields.get(name)).find((field) => isFilled(field) || isNumber(field));
  return telling === undefined ? asJson(value) : String(telling);
}

function asJson(value: object): string {
  try {
    return JSON.stringify(value) ?? '';
  } catch {
    return '';
  }
}
