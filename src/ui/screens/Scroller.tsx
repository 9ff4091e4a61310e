import { ScrollView, type ScrollViewProps } from 'react-native';

import { keyboardScrollProps } from '../keyboard';

/** A keyboard can scroll it although it holds no button, and a tap on one isn't spent on hiding the soft keyboard. */
export const scrollerProps = { ...keyboardScrollProps, tabIndex: 0 } as const;

interface ScrollerProps extends Pick<ScrollViewProps, 'children'> {
  /** It is then as tall as its content up to this, and its scroll bar shows that there is more. */
  maxHeight?: number | `${number}%`;
  /** As tall as this whatever it holds, so that what stands around it stays in its place. */
  height?: number;
}

/** A part of a screen that scrolls by itself. */
export function Scroller({ maxHeight, height, children }: ScrollerProps) {
  const isCapped = (maxHeight ?? height) !== undefined;
  return (
    <ScrollView
      {...scrollerProps}
      nestedScrollEnabled
      persistentScrollbar={isCapped}
      style={isCapped && { flexGrow: 0, maxHeight, height }}
    >
      {children}
    </ScrollView>
  );
}
