/** Lays nodes out with Yoga, as ReactCommon/react/renderer/components/view/YogaLayoutableShadowNode.cpp does. */
import Yoga from 'yoga-layout';

import { isField, isModal, isText } from './boxes.mjs';
import { setText } from './text.mjs';

/** Pixels to a point. */
export const DENSITY = 2;

function configWith(errata) {
  const config = Yoga.Config.create();
  config.setErrata(errata);
  config.setPointScaleFactor(DENSITY);
  return config;
}

/** React Native keeps all of Yoga's old mistakes (`resolveErrata`). That is where a phone and a browser part. */
const AS_ANDROID = configWith(Yoga.ERRATA_ALL);
export const STRICT = configWith(Yoga.ERRATA_NONE);

/** The box of the window, with boxes for `nodes` in it. They aren't located yet. */
export function layOut(nodes, device, config = AS_ANDROID) {
  const { width, height } = device;
  const root = { tag: 1, type: 'Window', props: { width, height }, children: nodes };
  const window = build(root, undefined, device, config);
  const { yoga } = window;
  yoga.calculateLayout(width, height, Yoga.DIRECTION_LTR);
  read(window);
  yoga.freeRecursive();
  return window;
}

function build(node, parent, device, config) {
  const yoga = Yoga.Node.create(config);
  const box = { node, parent, yoga, children: [], left: 0, top: 0, width: 0, height: 0, x: 0, y: 0, scrolled: 0 };
  for (const name in node.props) {
    if (node.props[name] !== null) STYLES.get(name)?.(yoga, node.props[name]);
  }
  // ModalHostViewComponentDescriptor.h
  if (isModal(box)) {
    yoga.setWidth(device.width);
    yoga.setHeight(device.height);
  }
  if (isText(box) || isField(box)) {
    yoga.setMeasureFunc(measurer(node, device.fontScale));
  } else if (!node.type.startsWith('RNSVG')) {
    box.children = buildAll(node.children, box, device, config);
    box.children.forEach((child, index) => yoga.insertChild(child.yoga, index));
  }
  return box;
}

/** A `LayoutConformance` has no box of its own, and says by which rules its children are laid out. */
const buildAll = (nodes, parent, device, config) =>
  nodes.filter(takesRoom).flatMap((node) => {
    if (node.type !== 'LayoutConformance') return build(node, parent, device, config);
    return buildAll(node.children, parent, device, node.props.mode === 'strict' ? STRICT : AS_ANDROID);
  });

const takesRoom = ({ type }) => type !== 'RCTRawText' && type !== 'RNSScreenStackHeaderConfig';

function read(box) {
  const { left, top, width, height } = box.yoga.getComputedLayout();
  Object.assign(box, { left, top, width, height, yoga: undefined });
  box.children.forEach(read);
}

/** A node never changes, and most of them outlive many commits. */
const measured = new WeakMap();

function measurer(node, fontScale) {
  if (!measured.has(node)) measured.set(node, new Map());
  const sizes = measured.get(node);
  const roomOf = (offer, mode) => (mode === Yoga.MEASURE_MODE_UNDEFINED ? Infinity : offer);
  return (width, widthMode, height, heightMode) => {
    const room = { width: roomOf(width, widthMode), height: roomOf(height, heightMode) };
    const key = `${room.width} ${room.height}`;
    if (!sizes.has(key)) {
      const text = setText(node, fontScale, room);
      sizes.set(key, { width: Math.min(text.width, room.width), height: Math.min(text.height, room.height) });
    }
    return sizes.get(key);
  };
}

/** How each style is told to Yoga (propsConversions.h). */
const STYLES = new Map();
const constant = (kind, word) =>
  Yoga[`${kind}_${word.replace('nowrap', 'no-wrap').replaceAll('-', '_').toUpperCase()}`];
const setterOf = (name) => `set${name[0].toUpperCase()}${name.slice(1)}`;

const SIZES = ['width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight', 'aspectRatio'];
for (const name of [...SIZES, 'flex', 'flexGrow', 'flexShrink', 'flexBasis']) {
  const setter = setterOf(name);
  STYLES.set(name, (yoga, value) => yoga[setter](value));
}

const CHOICES = {
  flexDirection: 'FLEX_DIRECTION',
  flexWrap: 'WRAP',
  justifyContent: 'JUSTIFY',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  alignContent: 'ALIGN',
  overflow: 'OVERFLOW',
  display: 'DISPLAY',
  position: 'POSITION_TYPE',
};
for (const [name, kind] of Object.entries(CHOICES)) {
  const setter = setterOf(name === 'position' ? 'positionType' : name);
  const known = {};
  STYLES.set(name, (yoga, word) => yoga[setter]((known[word] ??= constant(kind, word))));
}

for (const side of ['', 'Left', 'Top', 'Right', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical']) {
  const edge = constant('EDGE', side || 'all');
  STYLES.set(`margin${side}`, (yoga, value) => yoga.setMargin(edge, value));
  STYLES.set(`padding${side}`, (yoga, value) => yoga.setPadding(edge, value));
  STYLES.set(`border${side}Width`, (yoga, value) => yoga.setBorder(edge, value));
}
for (const name of ['inset', 'left', 'top', 'right', 'bottom', 'start', 'end']) {
  const edge = constant('EDGE', name === 'inset' ? 'all' : name);
  STYLES.set(name, (yoga, value) => yoga.setPosition(edge, value));
}
for (const [name, gutter] of Object.entries({ gap: 'all', rowGap: 'row', columnGap: 'column' })) {
  const which = constant('GUTTER', gutter);
  STYLES.set(name, (yoga, value) => yoga.setGap(which, value));
}
