import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { ScreenFrame, type ScreenFrameProps, useContentStyle, useScrolling } from './ScreenFrame';
import type { Space } from './Stack';
import { spacing } from './tokens';

export type ScreenProps = ScreenFrameProps & {
  children?: ReactNode;
  scroll?: boolean;
  /** Between its children, which then need no `Stack`. */
  gap?: Space;
};

export function Screen({ scroll = false, gap = 'none', children, ...frame }: ScreenProps) {
  const { sides, end, limit } = useContentStyle(frame);
  const between = { gap: spacing[gap] };
  const scrolling = useScrolling(frame);
  return (
    <ScreenFrame {...frame}>
      {scroll ? (
        <ScrollView {...scrolling} contentContainerStyle={[sides, end, limit, between, frame.contentStyle]}>
          {children}
        </ScrollView>
      ) : (
        <View style={[{ flex: 1 }, sides, limit, between, frame.contentStyle]}>{children}</View>
      )}
    </ScreenFrame>
  );
}
