import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { ScreenFrame, type ScreenFrameProps, useContentStyle, useScrolling } from './ScreenFrame';

export type ScreenProps = ScreenFrameProps & { children?: ReactNode; scroll?: boolean };

export function Screen({ scroll = false, children, ...frame }: ScreenProps) {
  const { sides, end, limit } = useContentStyle(frame);
  const scrolling = useScrolling(frame);
  return (
    <ScreenFrame {...frame}>
      {scroll ? (
        <ScrollView {...scrolling} contentContainerStyle={[sides, end, limit, frame.contentStyle]}>
          {children}
        </ScrollView>
      ) : (
        <View style={[{ flex: 1 }, sides, limit, frame.contentStyle]}>{children}</View>
      )}
    </ScreenFrame>
  );
}
