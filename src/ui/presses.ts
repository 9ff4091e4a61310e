import type { GestureResponderEvent } from 'react-native';

/** How soon the second half of a double tap follows the first. */
const DOUBLE_TAP_MS = 400;
/** How far from the first it may land, in points: less than lies between two rows. */
const FINGER = 32;

interface Press {
  control: string;
  /** What the control is called, which tells one step from the next. */
  words?: string;
  /** Pressed again and again on purpose. */
  repeats?: boolean;
  /** Nothing for a key or a screen reader. */
  spot?: { x: number; y: number };
  at: number;
  /** A browser's own word that this is the first click of a row. */
  isFirst?: boolean;
  hasSent?: boolean;
}

let last: Press | undefined;
let answeredAt = -Infinity;

/**
 * Notes a press, and gives whether it stands for itself. The second half of a double tap doesn't, whether it meets the
 * same control or what the first half has brought to its place: the next row, the next step, the screen behind.
 */
export function notePress(
  pressed: Pick<Press, 'control' | 'words' | 'repeats'>,
  event?: GestureResponderEvent,
): boolean {
  const press = { ...pressed, ...whereAndWhen(event) };
  // Whoever goes on tapping is still at the first.
  const first = last && isPartOf(last, press) ? last : undefined;
  last = first ? { ...first, at: press.at } : press;
  return !first;
}

/** For what sends something. Gives what is to be called with the answer. */
export function noteSent(): () => void {
  if (last) last.hasSent = true;
  return () => void (answeredAt = Date.now());
}

function isPartOf(former: Press, press: Press): boolean {
  const isSame = former.control === press.control;
  const isHere = isNear(former.spot, press.spot);
  // A key that is pressed on the next step means that step.
  const isResent = former.hasSent && former.words === press.words;
  if (!press.isFirst && isSoon(former.at, press.at))
    return isSame ? !press.repeats && !!(press.spot || isResent) : isHere;
  // A late answer has changed what lies under a finger that goes on tapping for impatience.
  return isHere && isSoon(answeredAt, Date.now()) && !(isSame && former.words === press.words);
}

/** By the device's clock where it says: a slow phone hands on the second tap only once it is done with the first. */
function whereAndWhen(event?: GestureResponderEvent): Pick<Press, 'spot' | 'at' | 'isFirst'> {
  const touch: (GestureResponderEvent['nativeEvent'] & { detail?: unknown }) | undefined = event?.nativeEvent;
  const spot = touch?.pageX && touch.pageY ? { x: touch.pageX, y: touch.pageY } : undefined;
  return { spot, at: touch?.timestamp ?? Date.now(), isFirst: touch?.detail === 1 };
}

/** Either way, for a clock that was set back or is another's. */
const isSoon = (since: number, now: number) => Math.abs(now - since) < DOUBLE_TAP_MS;

const isNear = (one: Press['spot'], other: Press['spot']) =>
  !!one && !!other && Math.hypot(one.x - other.x, one.y - other.y) < FINGER;
