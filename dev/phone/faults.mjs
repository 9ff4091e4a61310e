/** What can be wrong with the view on show. A fault is a line: its kind, a colon, and what was found. */
import {
  ancestorsOf,
  axisOf,
  describe,
  DOWN,
  innerOf,
  isControl,
  isField,
  isModal,
  isText,
  nameOf,
  scrollTo,
  shownIn,
  sideOf,
} from './boxes.mjs';
import { LONG_WHILE } from './device.mjs';
import { aimAt } from './finger.mjs';
import { layOut, STRICT } from './layout.mjs';
import { setText, wordsOf } from './text.mjs';
import { isClipping } from './views.mjs';

/** Text is measured roughly: fewer points than this prove nothing. */
const SLACK = 4;

export async function faultsOf(phone) {
  const faults = [...strayText(phone), ...spills(phone), ...cutText(phone), ...unlikeStrict(phone)];

  const unreached = await outOfReach(phone, (all) => all.filter(isControl));
  for (const what of unreached.values()) faults.push(`reach: ${what}`);

  if (shown(phone).some(isTypedInto)) {
    await phone.setKeyboard(true);
    for (const [tag, what] of await outOfReach(phone, neededWhileTyping)) {
      if (!unreached.has(tag)) faults.push(`keyboard: ${what}`);
    }
    await phone.setKeyboard(false);
  }
  return [...errorsOf(phone), ...faults];
}

/** Each is given once. */
export const errorsOf = ({ errors, server }) =>
  [...errors.splice(0), ...server.faults.splice(0)].map((error) => `error: ${error.split('\n')[0]}`);

const shown = ({ renderer }) => shownIn(renderer.window);
const round = Math.round;

/** A browser draws it. Android doesn't, and only a development build says so. */
const strayText = (phone) =>
  shown(phone)
    .filter((box) => !isText(box) && !isField(box))
    .flatMap(({ node }) => node.children.filter(({ type, props }) => type === 'RCTRawText' && props.text))
    .map(({ props }) => `text: ${JSON.stringify(props.text)} stands outside <Text>`);

/** Words or a control beyond their parent. A negative margin or an absolute place means it, unless they are cut off. */
function spills(phone) {
  return shown(phone).flatMap((box) => {
    const { parent, node, left, top, width, height } = box;
    if (!parent || isModal(box) || (node.props.position === 'absolute' && !isClipping(parent))) return [];
    const beyond = {
      Left: -left,
      Top: -top,
      Right: left + width - parent.width,
      Bottom: top + height - parent.height,
    };
    if (axisOf(parent)) delete beyond[axisOf(parent) === DOWN ? 'Bottom' : 'Right'];
    const meant = (side) => Math.max(0, -sideOf(node.props, 'margin', side));
    const side = Object.keys(beyond).find((one) => beyond[one] - meant(one) > SLACK);
    if (!side || !nameOf(box).trim()) return [];
    const what = isClipping(parent) ? 'is cut off by its parent' : 'spills out of its parent';
    return `spill: ${describe(box)} ${what}, by ${round(beyond[side])} at the ${side.toLowerCase()}`;
  });
}

/** Letters that the text's own box has no room for. What `numberOfLines` ends with dots is meant. */
function cutText(phone) {
  const { fontScale } = phone.device;
  const texts = shown(phone).filter((box) => isText(box) && nameOf(box).trim());
  return texts.flatMap((box) => {
    const room = innerOf(box);
    if (room.width < 1) return `cut: ${describe(box)} has no width`;

    const { lines, height } = setText(box.node, fontScale, room);
    const { height: lastHeight, pieces } = lines.at(-1);
    const belowLetters = (lastHeight - (pieces[0]?.style.size ?? 0)) / 2;
    if (height - belowLetters > room.height + SLACK) {
      return `cut: ${describe(box)} is ${round(height)} high in ${round(room.height)}`;
    }

    // A link or a code may break anywhere.
    const isBroken = ({ word, width }) => /^\p{L}{2,}\p{P}?$/u.test(word) && width > room.width + SLACK;
    const broken = lines.length > 1 && wordsOf(box.node, fontScale).find(isBroken);
    return broken
      ? `cut: "${broken.word}" breaks in two, being ${round(broken.width)} wide in ${round(room.width)}`
      : [];
  });
}

/** Strict Yoga lays out much as a browser does, and a browser is where the screens were looked at. */
function unlikeStrict(phone) {
  const { renderer, device } = phone;
  const strict = new Map(shownIn(layOut(renderer.nodes, device, STRICT)).map((box) => [box.node.tag, box]));
  const twinOf = (box) => strict.get(box.node.tag) ?? box;
  const differs = (box) => ['width', 'height'].some((size) => Math.abs(box[size] - twinOf(box)[size]) > SLACK);
  const sizeOf = ({ width, height }) => `${round(width)} × ${round(height)}`;
  // The innermost ones: all around them only follows.
  return shown(phone)
    .filter((box) => differs(box) && !box.children.some(differs))
    .map((box) => `layout: ${describe(box)} is ${sizeOf(box)}, and ${sizeOf(twinOf(box))} by strict Yoga`);
}

/** Why a finger can't get at some of the chosen controls, by their tags. A toast covers things too, but goes. */
async function outOfReach(phone, choose) {
  const obstacles = obstaclesTo(choose(shown(phone)), phone);
  if (!obstacles.size) return obstacles;
  await phone.wait(LONG_WHILE);
  return obstaclesTo(choose(shown(phone)), phone);
}

function obstaclesTo(controls, phone) {
  const scrollers = shown(phone).filter(axisOf);
  const offsets = scrollers.map(({ scrolled }) => scrolled);
  const obstacles = new Map();
  for (const control of controls) {
    const { obstacle, cover } = aimAt(control, phone);
    if (obstacle && !isSuggestion(cover, phone)) obstacles.set(control.node.tag, `${describe(control)} ${obstacle}`);
  }
  scrollers.forEach((scroller, index) => scrollTo(scroller, offsets[index]));
  return obstacles;
}

/** What hangs from the field that is being typed into is meant to lie over the things below. */
function isSuggestion(cover, { renderer }) {
  const field = renderer.boxOf(renderer.focused);
  if (!cover || !field) return false;
  const list = [cover, ...ancestorsOf(cover)].find(({ node }) => node.props.position === 'absolute');
  return ancestorsOf(field).includes(list?.parent) && list.top >= list.parent.height;
}

const isTypedInto = (box) => isField(box) && box.node.props.editable !== false;

/** The fields, what stands beside one, and all that scrolls. A tab bar may well lie under the keyboard. */
function neededWhileTyping(all) {
  const fields = all.filter(isTypedInto);
  // A button is up to two views deep in its frame.
  const isBesideField = (box) => fields.some((field) => ancestorsOf(box).slice(0, 3).includes(field.parent));
  const scrolls = (box) => ancestorsOf(box).some((one) => axisOf(one) === DOWN);
  return all.filter((box) => isControl(box) && (isBesideField(box) || scrolls(box)));
}
