/** The two trees, and the questions that are asked of them. React commits nodes; layout makes a box of each. */
import { CONTROLS } from '../test/views';

/** What React asks a native view for. */
export interface Node {
  /** Stays the same from one commit to the next. */
  readonly tag: number;
  /** The native component, such as "RCTView". */
  readonly type: string;
  readonly props: Props;
  readonly children: Node[];
  /** React's own handle, by which it knows whom an event is for. */
  readonly fiber?: unknown;
}

/** What a native view is given, with its styles among the rest. Those that are read by name: */
export interface Props {
  readonly [name: string]: unknown;
  readonly text?: string;
  readonly placeholder?: string;
  readonly role?: string;
  readonly accessibilityRole?: string;
  readonly accessibilityLabel?: string;
  readonly accessibilityState?: { disabled?: boolean };
  readonly pointerEvents?: 'none' | 'box-only' | 'box-none' | 'auto';
  readonly hitSlop?: number | Partial<Record<'left' | 'top' | 'right' | 'bottom', number>>;
  readonly transform?: Record<string, unknown>[];
  readonly position?: string;
  readonly overflow?: string;
  readonly opacity?: number;
  readonly zIndex?: number;
  readonly backgroundColor?: unknown;
  /** Of a gradient. */
  readonly colors?: unknown[];
  readonly borderColor?: unknown;
  readonly borderWidth?: number;
}

export interface Point {
  x: number;
  y: number;
}

export interface Area extends Point {
  width: number;
  height: number;
}

/** Where a node ended up. `left`, `top`, `width` and `height` are Yoga's answer, in points from the parent's corner. */
export interface Box extends Area {
  readonly node: Node;
  readonly parent?: Box;
  readonly children: Box[];
  left: number;
  top: number;
  /** With `y`: where it is in the window, as scrolled and moved now. */
  x: number;
  /** How far a scroller's content is moved. */
  scrolled: number;
}

export const isText = ({ node }: Box): boolean => node.type === 'RCTText';
export const isField = ({ node }: Box): boolean => node.type === 'AndroidTextInput';
export const isModal = ({ node }: Box): boolean => node.type === 'RCTModalHostView';
export const isControl = (box: Box): boolean =>
  isField(box) || CONTROLS.some((role) => role === (box.node.props.role ?? box.node.props.accessibilityRole));

export const DOWN = { start: 'y', size: 'height' } as const;
export const ACROSS = { start: 'x', size: 'width' } as const;

/** The way that a box scrolls, if it is a scroller. */
export function axisOf({ node }: Box): typeof DOWN | typeof ACROSS | undefined {
  if (node.type === 'RCTScrollView') return DOWN;
  return node.type === 'AndroidHorizontalScrollView' ? ACROSS : undefined;
}

/** How far a scroller can be scrolled: only its one child counts, not what hangs out of that (ReactScrollView.java). */
export function rangeOf(box: Box): number {
  const size = axisOf(box)?.size;
  const [content] = box.children;
  return size && content ? Math.max(0, content[size] - box[size]) : 0;
}

export function scrollTo(scroller: Box, offset: number): void {
  scroller.scrolled = offset;
  locate(scroller);
}

/** Works out `x` and `y` of a box and of all that is in it. Of transforms, only moves count. */
export function locate(box: Box): void {
  const { parent, node } = box;
  box.scrolled = Math.max(0, Math.min(box.scrolled, rangeOf(box)));
  box.x = 0;
  box.y = 0;
  if (parent && !isModal(box)) {
    const moved: Record<string, unknown> = Object.assign({}, ...(node.props.transform ?? []));
    box.x = parent.x + box.left + (Number(moved.translateX) || 0);
    box.y = parent.y + box.top + (Number(moved.translateY) || 0);
    const axis = axisOf(parent);
    if (axis) box[axis.start] -= parent.scrolled;
  }
  box.children.forEach(locate);
}

/** Nearest first, as far as the box's window: a modal has one of its own. */
export const ancestorsOf = (box: Box): Box[] =>
  box.parent && !isModal(box) ? [box.parent, ...ancestorsOf(box.parent)] : [];

/** Screens under the top of a stack and other tabs keep their layout, but react-native-screens detaches them. */
export function isHidden(box: Box): boolean {
  const { node, parent } = box;
  if (node.type !== 'RNSScreen') return node.props.display === 'none';
  return node.props.activityState === 0 || (parent?.node.type === 'RNSScreenStack' && parent.children.at(-1) !== box);
}

/** A box and all that is on show in it. */
export const shownIn = (box: Box): Box[] => (isHidden(box) ? [] : [box, ...box.children.flatMap(shownIn)]);

export const contains = ({ x, y, width, height }: Area, point: Point): boolean =>
  point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;

/** What a screen reader, and so a step, calls it. */
export const nameOf = ({ node }: Box): string => wordsOf(node);

function wordsOf({ type, props, children }: Node): string {
  if (type === 'RCTRawText') return props.text ?? '';
  const between = type.endsWith('Text') ? '' : ' ';
  return props.accessibilityLabel ?? children.map(wordsOf).filter(Boolean).join(between);
}

/** For a fault's line. */
export function describe(box: Box): string {
  const named = [box, ...ancestorsOf(box)].find((one) => nameOf(one).trim());
  if (!named) return 'a view';
  const name = nameOf(named).replace(/\s+/g, ' ').trim();
  return `${named === box ? '' : 'a view in '}"${name.length > 40 ? `${name.slice(0, 40)}…` : name}"`;
}

const SIDES = ['Left', 'Top', 'Right', 'Bottom'] as const;
export type Side = (typeof SIDES)[number];

/** One side of "margin", "padding" or "border", in points. */
export function sideOf(props: Props, kind: 'margin' | 'padding' | 'border', side: Side): number {
  const both = side === 'Left' || side === 'Right' ? 'Horizontal' : 'Vertical';
  const ending = kind === 'border' ? 'Width' : '';
  return Number(props[kind + side + ending] ?? props[kind + both] ?? props[kind + ending]) || 0;
}

/** Where a box's text goes: inside its border and padding. */
export function innerOf({ node, x, y, width, height }: Box): Area {
  const [left = 0, top = 0, right = 0, bottom = 0] = SIDES.map(
    (side) => sideOf(node.props, 'padding', side) + sideOf(node.props, 'border', side),
  );
  return { x: x + left, y: y + top, width: width - left - right, height: height - top - bottom };
}
