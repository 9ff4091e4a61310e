/** Lays nodes out with Yoga, as ReactCommon/react/renderer/components/view/YogaLayoutableShadowNode.cpp does. */
import Yoga, { type Config, type MeasureFunction, type Node as YogaNode } from 'yoga-layout';

import { type Box, isField, isModal, isText, type Node } from './boxes';
import type { Device } from './device';
import { setText } from './text';

/** Pixels to a point. */
export const DENSITY = 2;

function configWith(errata: number): Config {
  const config = Yoga.Config.create();
  config.setErrata(errata);
  config.setPointScaleFactor(DENSITY);
  return config;
}

/** Unless a `LayoutConformance` asks for strict rules, React Native keeps all of Yoga's old mistakes. */
const LENIENT = configWith(Yoga.ERRATA_ALL);
const STRICT = configWith(Yoga.ERRATA_NONE);

/** The box of the window, with boxes for `nodes` in it. They aren't located yet. */
export function layOut(nodes: Node[], device: Device): Box {
  const { width, height, fontScale } = device;
  const yogas = new Map<Box, YogaNode>();

  function build(node: Node, parent: Box | undefined, config: Config): Box {
    const yoga = Yoga.Node.create(config);
    const box: Box = { node, parent, children: [], left: 0, top: 0, width: 0, height: 0, x: 0, y: 0, scrolled: 0 };
    yogas.set(box, yoga);
    for (const name in node.props) {
      if (node.props[name] !== null) STYLES[name]?.(yoga, node.props[name] as never);
    }
    // ModalHostViewComponentDescriptor.h
    if (isModal(box)) {
      yoga.setWidth(width);
      yoga.setHeight(height);
    }
    if (isText(box) || isField(box)) {
      yoga.setMeasureFunc(measurer(node, fontScale));
    } else if (!node.type.startsWith('RNSVG')) {
      box.children.push(...buildAll(node.children, box, config));
      box.children.forEach((child, index) => yoga.insertChild(yogas.get(child)!, index));
    }
    return box;
  }

  /** A `LayoutConformance` has no box of its own, and says by which rules its children are laid out. */
  const buildAll = (children: Node[], parent: Box, config: Config): Box[] =>
    children.filter(takesRoom).flatMap((node) => {
      if (node.type !== 'LayoutConformance') return build(node, parent, config);
      return buildAll(node.children, parent, node.props.mode === 'strict' ? STRICT : LENIENT);
    });

  const window = build({ tag: 1, type: 'Window', props: { width, height }, children: nodes }, undefined, LENIENT);
  const root = yogas.get(window)!;
  root.calculateLayout(width, height, Yoga.DIRECTION_LTR);
  for (const [box, yoga] of yogas) {
    const { left, top, width, height } = yoga.getComputedLayout();
    Object.assign(box, { left, top, width, height });
  }
  root.freeRecursive();
  return window;
}

const takesRoom = ({ type }: Node): boolean => type !== 'RCTRawText' && type !== 'RNSScreenStackHeaderConfig';

/** A node never changes, and most of them outlive many commits. */
const measured = new WeakMap<Node, Map<string, { width: number; height: number }>>();

function measurer(node: Node, fontScale: number): MeasureFunction {
  const sizes = measured.get(node) ?? new Map<string, { width: number; height: number }>();
  measured.set(node, sizes);
  const roomOf = (offer: number, mode: number) => (mode === Yoga.MEASURE_MODE_UNDEFINED ? Infinity : offer);
  return (width, widthMode, height, heightMode) => {
    const room = { width: roomOf(width, widthMode), height: roomOf(height, heightMode) };
    const key = `${room.width} ${room.height}`;
    const known = sizes.get(key);
    if (known) return known;
    const text = setText(node, fontScale, room);
    const size = { width: Math.min(text.width, room.width), height: Math.min(text.height, room.height) };
    sizes.set(key, size);
    return size;
  };
}

type Length = number | `${number}%`;

/** How each style is told to Yoga (propsConversions.h). */
const STYLES: Record<string, (yoga: YogaNode, value: never) => void> = {
  width: (yoga, value: Length | 'auto') => yoga.setWidth(value),
  height: (yoga, value: Length | 'auto') => yoga.setHeight(value),
  minWidth: (yoga, value: Length) => yoga.setMinWidth(value),
  minHeight: (yoga, value: Length) => yoga.setMinHeight(value),
  maxWidth: (yoga, value: Length) => yoga.setMaxWidth(value),
  maxHeight: (yoga, value: Length) => yoga.setMaxHeight(value),
  aspectRatio: (yoga, value: number) => yoga.setAspectRatio(value),
  flex: (yoga, value: number) => yoga.setFlex(value),
  flexGrow: (yoga, value: number) => yoga.setFlexGrow(value),
  flexShrink: (yoga, value: number) => yoga.setFlexShrink(value),
  flexBasis: (yoga, value: Length | 'auto') => yoga.setFlexBasis(value),
  flexDirection: oneOf('FLEX_DIRECTION', (yoga, value) => yoga.setFlexDirection(value)),
  flexWrap: oneOf('WRAP', (yoga, value) => yoga.setFlexWrap(value)),
  justifyContent: oneOf('JUSTIFY', (yoga, value) => yoga.setJustifyContent(value)),
  alignItems: oneOf('ALIGN', (yoga, value) => yoga.setAlignItems(value)),
  alignSelf: oneOf('ALIGN', (yoga, value) => yoga.setAlignSelf(value)),
  alignContent: oneOf('ALIGN', (yoga, value) => yoga.setAlignContent(value)),
  overflow: oneOf('OVERFLOW', (yoga, value) => yoga.setOverflow(value)),
  display: oneOf('DISPLAY', (yoga, value) => yoga.setDisplay(value)),
  position: oneOf('POSITION_TYPE', (yoga, value) => yoga.setPositionType(value)),
  gap: (yoga, value: Length) => yoga.setGap(Yoga.GUTTER_ALL, value),
  rowGap: (yoga, value: Length) => yoga.setGap(Yoga.GUTTER_ROW, value),
  columnGap: (yoga, value: Length) => yoga.setGap(Yoga.GUTTER_COLUMN, value),
};

for (const side of ['', 'Left', 'Top', 'Right', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical']) {
  const edge = constant('EDGE', side || 'all');
  STYLES[`margin${side}`] = (yoga, value: Length | 'auto') => yoga.setMargin(edge, value);
  STYLES[`padding${side}`] = (yoga, value: Length) => yoga.setPadding(edge, value);
  STYLES[`border${side}Width`] = (yoga, value: number) => yoga.setBorder(edge, value);
}
for (const side of ['inset', 'left', 'top', 'right', 'bottom', 'start', 'end']) {
  const edge = constant('EDGE', side === 'inset' ? 'all' : side);
  STYLES[side] = (yoga, value: Length) => yoga.setPosition(edge, value);
}

/** A style that is one of some words, such as "row-reverse". */
function oneOf(kind: string, set: (yoga: YogaNode, value: number) => void) {
  const known: Record<string, number> = {};
  return (yoga: YogaNode, word: string) => set(yoga, (known[word] ??= constant(kind, word)));
}

/** Yoga's number for a word: `FLEX_DIRECTION_ROW_REVERSE`. */
function constant(kind: string, word: string): number {
  const name = word.replace('nowrap', 'no-wrap').replaceAll('-', '_').toUpperCase();
  return Reflect.get(Yoga, `${kind}_${name}`);
}
