import { Children, type ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';

import { layoutOf, type LayoutProps } from './Stack';

interface RowProps extends LayoutProps {
  /** What doesn't fit goes on in the next line. */
  wrap?: boolean;
  /** The first child at the start, the last at the end. */
  between?: boolean;
  /** In the middle of the line. */
  center?: boolean;
  /** At the end of the line. */
  end?: boolean;
  /** In another row: gives way, and so wraps, where it is longer than the line. */
  shrink?: boolean;
  /** The children share the width equally, as a pair of buttons or fields does, and wrap below this many points each. */
  equal?: boolean | number;
}

/** Side by side. A `Text` or `Stack` that may be long gets `grow`, so that it wraps instead of pushing the rest out. */
export function Row(props: RowProps) {
  const { gap = 'sm', align, grow, top, bottom, wrap, between, center, end, shrink, equal, children, ...view } = props;
  return (
    <View
      {...view}
      style={[
        layoutOf({ gap, align: align ?? (equal ? 'start' : 'center'), grow, top, bottom }),
        { flexDirection: 'row', flexWrap: wrap || equal ? 'wrap' : 'nowrap' },
        { justifyContent: between ? 'space-between' : center ? 'center' : end ? 'flex-end' : 'flex-start' },
        shrink && { flexShrink: 1 },
      ]}
    >
      {equal ? <Shares least={equal === true ? 128 : equal}>{children}</Shares> : children}
    </View>
  );
}

/** Enlarged text needs more room, so they wrap sooner. */
function Shares({ least, children }: { least: number; children: ReactNode }) {
  const { fontScale } = useWindowDimensions();
  const share = { flexGrow: 1, flexShrink: 1, flexBasis: least * fontScale, minWidth: 0 };
  return Children.map(
    children,
    (child, place) => child && <View style={[share, { zIndex: Children.count(children) - place }]}>{child}</View>,
  );
}
