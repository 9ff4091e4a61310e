import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, View } from 'react-native';

import type { Space } from '../Stack';
import { spacing } from '../tokens';
import { useHeldStill } from '../useHeldStill';
import { ScreenFrame, type ScreenFrameProps, useContentStyle, useScrolling } from './ScreenFrame';

export type ScreenProps = ScreenFrameProps & {
  children?: ReactNode;
  scroll?: boolean;
  /** Between its children, which then need no `Stack`. */
  gap?: Space;
  /** A new value scrolls to the top, where something new has come up. */
  page?: string;
  /** For a form that leaves with its answer: while it is sent, nothing is typed or ticked that wouldn't go along. */
  locked?: boolean;
};

export function Screen({ scroll = false, gap = 'none', page, locked, children, ...frame }: ScreenProps) {
  const { sides, end, limit } = useContentStyle(frame);
  const between = { gap: spacing[gap] };
  const scrolling = useScrolling(frame);
  const scroller = useRef<ScrollView>(null);
  useEffect(() => {
    if (page) scroller.current?.scrollTo({ y: 0, animated: false });
  }, [page]);
  const touches = useHeldStill(locked);
  const content =
    locked === undefined ? (
      children
    ) : (
      <View pointerEvents={touches} style={between}>
        {children}
      </View>
    );
  return (
    <ScreenFrame {...frame}>
      {scroll ? (
        <ScrollView
          ref={scroller}
          {...scrolling}
          contentContainerStyle={[sides, end, limit, between, frame.contentStyle]}
        >
          {content}
        </ScrollView>
      ) : (
        <View style={[{ flex: 1 }, sides, limit, between, frame.contentStyle]}>{content}</View>
      )}
    </ScreenFrame>
  );
}
