import { AccessibilityInfo } from 'react-native';

let reduced = false;
const note = (now: boolean) => void (reduced = now);
AccessibilityInfo.isReduceMotionEnabled().then(note, () => {});
AccessibilityInfo.addEventListener('reduceMotionChanged', note);

export const motion = {
  /** Whether animations can run off the script thread. */
  nativeDriver: true,
  /** Whether the person asked the device for less movement. */
  reduced: () => reduced,
};
