import { AccessibilityInfo, type View } from 'react-native';

/** Takes a screen reader to a view, for instance to the title of what has just opened. */
export const readFrom = (view: View | null): void => {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
};
