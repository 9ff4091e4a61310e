/** What can be wrong with the view on show. A fault is a line: its kind, a colon, and what was found. */
import {
  ancestorsOf,
  axisOf,
  type Box,
  describe,
  DOWN,
  innerOf,
  isControl,
  isField,
  isModal,
  isText,
  nameOf,
  scrollTo,
  type Side,
  sideOf,
} from './boxes';
import { LONG_WHILE, type Phone } from './device';
import { aimAt } from './finger';
import { setText, wordsOf } from './text';
import { isClipping } from './views';

/** Text is measured roughly: fewer points than this prove nothing. */
const SLACK = 4;

export async function faultsOf(phone: Phone): Promise<string[]> {
  const { shown } = phone.renderer;
  const faults = [...strayText(shown), ...spills(shown), ...cutText(shown, phone.device.fontScale)];

  const unreached = await outOfReach(phone, (all) => all.filter(isControl));
  for (const what of unreached.values()) faults.push(`reach: ${what}`);

  if (phone.renderer.shown.some(isTypedInto)) {
    await phone.setKeyboard(true);
    for (const [tag, what] of await outOfReach(phone, neededWhileTyping)) {
      if (!unreached.has(tag)) faults.push(`keyboard: ${what}`);
    }
    await phone.setKeyboard(false);
  }
  return [...errorsOf(phone), ...faults];
}

/** Each is given once. */
export const errorsOf = ({ errors, server }: Phone): string[] =>
  [...errors.splice(0), ...server.faults.splice(0)].map((error) => `error: ${error.split('\n')[0]}`);

const round = Math.round;

/** A browser draws it. Android doesn't, and only a development build says so. */
const strayText = (shown: Box[]): string[] =>
  shown
    .filter((box) => !isText(box) && !isField(box))
    .flatMap(({ node }) => node.children.filter(({ type, props }) => type === 'RCTRawText' && props.text))
    .map(({ props }) => `text: ${JSON.stringify(props.text)} stands outside <Text>`);

/** Words or a control beyond their parent. A negative margin or an absolute place means it, unless they are cut off. */
const spills = (shown: Box[]): string[] =>
  shown.flatMap((box) => {
    const { parent, node, left, top, width, height } = box;
    if (!parent || isModal(box) || (node.props.position === 'absolute' && !isClipping(parent))) return [];
    const beyond: [Side, number][] = [
      ['Left', -left],
      ['Top', -top],
      ['Right', left + width - parent.width],
      ['Bottom', top + height - parent.height],
    ];
    const axis = axisOf(parent);
    const endless = axis && (axis === DOWN ? 'Bottom' : 'Right');
    const meant = (side: Side) => Math.max(0, -sideOf(node.props, 'margin', side));
    const found = beyond.find(([side, by]) => side !== endless && by - meant(side) > SLACK);
    if (!found || !nameOf(box).trim()) return [];
    const [side, by] = found;
    const what = isClipping(parent) ? 'is cut off by its parent' : 'spills out of its parent';
    return `spill: ${describe(box)} ${what}, by ${round(by)} at the ${side.toLowerCase()}`;
  });

/** Letters that the text's own box has no room for. What `numberOfLines` ends with dots is meant. */
const cutText = (shown: Box[], fontScale: number): string[] =>
  shown
    .filter((box) => isText(box) && nameOf(box).trim())
    .flatMap((box) => {
      const room = innerOf(box);
      if (room.width < 1) return `cut: ${describe(box)} has no width`;

      const { lines, height } = setText(box.node, fontScale, room);
      const last = lines.at(-1);
      const belowLetters = last ? (last.height - (last.pieces[0]?.style.size ?? 0)) / 2 : 0;
      if (height - belowLetters > room.height + SLACK) {
        return `cut: ${describe(box)} is ${round(height)} high in ${round(room.height)}`;
      }

      // A link or a code may break anywhere.
      const isBroken = ({ word, width }: { word: string; width: number }) =>
        /^\p{L}{2,}\p{P}?$/u.test(word) && width > room.width + SLACK;
      const broken = lines.length > 1 && wordsOf(box.node, fontScale).find(isBroken);
      return broken
        ? `cut: "${broken.word}" breaks in two, being ${round(broken.width)} wide in ${round(room.width)}`
        : [];
    });

type Choice = (all: Box[]) => Box[];

/** Why a finger can't get at some of the chosen controls, by their tags. A toast covers things too, but goes. */
async function outOfReach(phone: Phone, choose: Choice): Promise<Map<number, string>> {
  const obstacles = obstaclesTo(choose, phone);
  if (!obstacles.size) return obstacles;
  await phone.wait(LONG_WHILE);
  return obstaclesTo(choose, phone);
}

function obstaclesTo(choose: Choice, phone: Phone): Map<number, string> {
  const { shown } = phone.renderer;
  const scrollers = shown.filter(axisOf).map((box) => ({ box, offset: box.scrolled }));
  const obstacles = new Map<number, string>();
  for (const control of choose(shown)) {
    const aim = aimAt(control, phone);
    if (!aim.point && !isSuggestion(aim.cover, phone)) {
      obstacles.set(control.node.tag, `${describe(control)} ${aim.obstacle}`);
    }
  }
  for (const { box, offset } of scrollers) scrollTo(box, offset);
  return obstacles;
}

/** What hangs from the field that is being typed into is meant to lie over the things below. */
function isSuggestion(cover: Box | undefined, { renderer }: Phone): boolean {
  const field = renderer.boxOf(renderer.focused);
  if (!cover || !field) return false;
  const list = [cover, ...ancestorsOf(cover)].find(({ node }) => node.props.position === 'absolute');
  return !!list?.parent && ancestorsOf(field).includes(list.parent) && list.top >= list.parent.height;
}

const isTypedInto = (box: Box): boolean => isField(box) && box.node.props.editable !== false;

/** The fields, what stands beside one, and all that scrolls. A tab bar may well lie under the keyboard. */
const neededWhileTyping: Choice = (all) => {
  const beside = all.filter(isTypedInto).map(({ parent }) => parent);
  // A button is up to two views deep in its frame.
  const isBesideField = (box: Box) =>
    ancestorsOf(box)
      .slice(0, 3)
      .some((one) => beside.includes(one));
  const scrolls = (box: Box) => ancestorsOf(box).some((one) => axisOf(one) === DOWN);
  return all.filter((box) => isControl(box) && (isBesideField(box) || scrolls(box)));
};
