/** Sets text in lines, with the app's own fonts. Roughly: Android breaks lines more cleverly, and rounds to pixels. */
import path from 'node:path';

import { createCanvas, GlobalFonts } from '@napi-rs/canvas';

import type { Node, Props } from './boxes';
import { FONT_FILES } from './build';

// Android calls a font by its file's name. The first one also stands in for the system's.
const FAMILIES = FONT_FILES.map((file) => path.parse(file).name);
FONT_FILES.forEach((file, index) => GlobalFonts.registerFromPath(path.resolve(file), FAMILIES[index]));

const NATURAL_LINE = 1.25;
const SMALLEST_FIT = 0.3;
/** A box is rounded to pixels after its text was measured: that must not make another line. */
const ROUNDING = 1;

interface Lettering {
  size: number;
  font: string;
  lineHeight: number;
  letterSpacing: number;
  color: unknown;
}

interface Line {
  width: number;
  height: number;
  /** Whether it goes on with what had no room in the one before. */
  isWrapped: boolean;
  pieces: { text: string; left: number; style: Lettering }[];
}

interface Room {
  width: number;
  height: number;
}

/** The lines of a text or a field in that much room. */
export function setText(node: Node, fontScale: number, room: Room): Room & { lines: Line[] } {
  const { numberOfLines, adjustsFontSizeToFit, multiline } = node.props;
  const isField = node.type === 'AndroidTextInput';
  const width = isField && !multiline ? Infinity : room.width;
  const most = (!isField && Number(numberOfLines)) || Infinity;

  // `adjustSpannableFontToFit` in TextLayoutManager.kt: the letters get smaller, a given line height doesn't.
  for (let fit = 1; ; fit -= 0.05) {
    const all = breakLines(runsOf(node, {}, fontScale, fit), width);
    const lines = all.slice(0, most);
    const height = lines.reduce((sum, line) => sum + line.height, 0);
    const fits = all.length <= most && height <= room.height + ROUNDING;
    if (adjustsFontSizeToFit && !fits && fit > SMALLEST_FIT) continue;
    // `createLayout`, in the same file: text that has to wrap takes all the width on offer.
    const isWrapped = all.some((line) => line.isWrapped);
    return { lines, height, width: isWrapped ? width : Math.ceil(Math.max(...all.map((line) => line.width))) };
  }
}

interface Run {
  text: string;
  style: Lettering;
}

/** What a text has from the text around it, unless it says otherwise. */
interface Inherited {
  fontFamily?: string;
  fontSize?: number;
  lineHeight?: number;
  letterSpacing?: number;
  color?: unknown;
  textTransform?: string;
  allowFontScaling?: boolean;
  maxFontSizeMultiplier?: number;
}

const INHERITED = [
  ...(['fontFamily', 'fontSize', 'lineHeight', 'letterSpacing', 'color', 'textTransform'] as const),
  ...(['allowFontScaling', 'maxFontSizeMultiplier'] as const),
];

const inherit = (props: Props, inherited: Inherited): Inherited =>
  Object.fromEntries(INHERITED.map((name) => [name, props[name] ?? inherited[name]]));

/** The stretches of text in a node, each with its style. */
function runsOf({ type, props, children }: Node, around: Inherited, fontScale: number, fit: number): Run[] {
  const given = inherit(props, around);
  if (type !== 'RCTRawText' && type !== 'AndroidTextInput') {
    return children.flatMap((child) => runsOf(child, given, fontScale, fit));
  }
  if (!props.text && props.placeholder) given.color = props.placeholderTextColor;
  const text = props.text || props.placeholder || '';
  return [
    { text: given.textTransform === 'uppercase' ? text.toUpperCase() : text, style: scale(given, fontScale, fit) },
  ];
}

/**
 * TextAttributeProps.kt: `maxFontSizeMultiplier` holds back the letters, but neither their spacing nor the line's
 * height. All sizes grow alike, as up to Android 13; later versions enlarge large text less.
 */
function scale(given: Inherited, fontScale: number, fit: number): Lettering {
  const { fontFamily = '', fontSize = 14, lineHeight, letterSpacing = 0, allowFontScaling } = given;
  const factor = allowFontScaling === false ? 1 : fontScale;
  const size = fontSize * Math.min(factor, given.maxFontSizeMultiplier || Infinity) * fit;
  return {
    size,
    font: `${size.toFixed(2)}px ${FAMILIES.includes(fontFamily) ? fontFamily : FAMILIES[0]}`,
    lineHeight: lineHeight ? lineHeight * factor : size * NATURAL_LINE,
    letterSpacing: letterSpacing * factor,
    color: given.color,
  };
}

/** The words of a text, each with the width that it needs to stay in one piece. */
export const wordsOf = (node: Node, fontScale: number): { word: string; width: number }[] =>
  runsOf(node, {}, fontScale, 1).flatMap(({ text, style }) =>
    text.split(/[\s/-]/).map((word) => ({ word, width: widthOf(word, style) })),
  );

/** Breaks after a space, a hyphen or a slash, and inside a word only if no line holds it. */
function breakLines(runs: Run[], room: number): Line[] {
  let line: Line = { width: 0, height: 0, isWrapped: false, pieces: [] };
  let left = 0;
  const lines = [line];
  function newLine(height: number, isWrapped: boolean) {
    line = { width: 0, height, isWrapped, pieces: [] };
    left = 0;
    lines.push(line);
  }
  for (const { text: run, style } of runs) {
    const inkOf = (text: string) => widthOf(text.trimEnd(), style);
    const words = run.split(/(\n)|(?<=[ /-])/).filter(Boolean);
    line.height = Math.max(line.height, style.lineHeight);
    for (const text of words.flatMap((word) => (inkOf(word) > room + ROUNDING ? [...word] : word))) {
      if (text === '\n') {
        newLine(style.lineHeight, false);
        continue;
      }
      if (left > 0 && text.trim() && left + inkOf(text) > room + ROUNDING) newLine(style.lineHeight, true);
      line.pieces.push({ text, left, style });
      line.width = left + inkOf(text);
      left += widthOf(text, style);
    }
  }
  return lines;
}

const ruler = createCanvas(1, 1).getContext('2d');
const widths = new Map<string, number>();

function widthOf(text: string, { font, letterSpacing }: Lettering): number {
  const key = `${font} ${text}`;
  let width = widths.get(key);
  if (width === undefined) {
    ruler.font = font;
    width = text ? ruler.measureText(text).width : 0;
    widths.set(key, width);
  }
  return width + letterSpacing * text.length;
}
