import type { GestureResponderEvent } from 'react-native';

/** How soon the second half of a double tap follows the first. */
const DOUBLE_TAP_MS = 400;
/** How far from the first it may land, in points. Two rows are 44 apart, and who ticks both quickly hits neither in the middle. */
const FINGER = 24;

interface Press {
  control: string;
  /** What the control is called, which tells one step from the next. */
  words?: string;
  /** Pressed again and again on purpose. */
  repeats?: boolean;
  /** Nothing for a key or a screen reader. */
  spot?: { x: number; y: number };
  at: number;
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
  const isSameStep = isSame && former.words === press.words;
  const isHere = isNear(former.spot, press.spot);
  if (isSoon(former.at, press.at)) {
    // A key stays where it is: it may go on to the next page or step, but sends none twice.
    if (!press.spot) return isSameStep && !!former.hasSent;
    return isSame ? !press.repeats : isHere;
  }
  // A late answer has changed what lies under a finger that goes on tapping for impatience.
  return isHere && isSoon(answeredAt, Date.now()) && !isSameStep;
}

/** By the device's clock: where it is slow, the second tap is handed on only once the first is done with. */
function whereAndWhen(event?: GestureResponderEvent): Pick<Press, 'spot' | 'at'> {
  const touch = event?.nativeEvent;
  const spot = touch?.pageX && touch.pageY ? { x: touch.pageX, y: touch.pageY } : undefined;
  return { spot, at: touch?.timestamp ?? event?.timeStamp ?? Date.now() };
}

/** Either way, for a clock that was set back or is another's. */
const isSoon = (since: number, now: number) => Math.abs(now - since) < DOUBLE_TAP_MS;

const isNear = (one: Press['spot'], other: Press['spot']) =>
  !!one && !!other && Math.hypot(one.x - other.x, one.y - other.y) < FINGER;
