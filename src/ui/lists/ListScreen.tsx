import { type ReactElement, type ReactNode, useEffect, useRef, useState } from 'react';
import { FlatList, type LayoutChangeEvent, useWindowDimensions, View } from 'react-native';
import { type ListStateOptions, listStateOf } from './ListState';
import { Place, Places } from './Place';
import { ScreenFrame, type ScreenFrameProps, useContentStyle, useScrolling } from '../screens/ScreenFrame';

type DrawRow<Item> = (row: { item: Item }) => ReactNode;

export type ListScreenProps<Item> = ScreenFrameProps & {
  data: readonly Item[];
  /** The read that the items come from, and what stands in for them; a pull reads it again. */
  state?: ListStateOptions;
  renderItem: DrawRow<Item>;
  keyExtractor?: (item: Item, index: number) => string;
  ListHeaderComponent?: ReactElement | null;
  ListEmptyComponent?: ReactElement | null;
  ListFooterComponent?: ReactElement | null;
  /** Blank space between two items. */
  gap?: number;
  /** When all items are equally tall, the list can jump to any of them at once. */
  itemHeight?: number;
  initialNumToRender?: number;
  /** About how many items around the eye stay mounted. */
  nearby?: number;
  /** A new value scrolls to the top. */
  page?: string;
};

/** A screen that shows one long list, of which it draws only what is near the eye. */
export function ListScreen<Item>(props: ListScreenProps<Item>) {
  const { state, renderItem, gap = 12, itemHeight, initialNumToRender = 6, nearby = 20, page } = props;
  const { sides, end, limit } = useContentStyle(props);
  const scrolling = useScrolling({
    refreshing: props.refreshing ?? state?.of.isRefreshing,
    onRefresh: props.onRefresh ?? (state && (() => void state.of.refresh())),
  });
  const { above, instead } = state ? listStateOf(state, props.data.length === 0) : {};
  const data = instead ? [] : props.data;
  const { windowSize, measure } = useWindowOf(nearby, gap);
  const list = useRef<FlatList<Item>>(null);
  useEffect(() => {
    if (page) list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [page]);
  return (
    <ScreenFrame {...props}>
      <Places names={data.map((item, place) => props.keyExtractor?.(item, place) ?? place)}>
        <FlatList
          ref={list}
          {...scrolling}
          style={UNANCHORED}
          data={data}
          renderItem={({ item, index }) => (
            <Place at={index} onLayout={(event) => measure(index, event)}>
              <Row item={item} draw={renderItem} />
            </Place>
          )}
          keyExtractor={props.keyExtractor}
          ListHeaderComponent={
            <>
              {props.ListHeaderComponent}
              {above && <View style={{ paddingBottom: gap }}>{above}</View>}
            </>
          }
          ListEmptyComponent={instead ? <View style={{ flexGrow: 1 }}>{instead}</View> : props.ListEmptyComponent}
          ListFooterComponent={props.ListFooterComponent}
          ItemSeparatorComponent={gap ? <View style={{ height: gap }} /> : undefined}
          getItemLayout={
            itemHeight ? (_, index) => ({ index, length: itemHeight, offset: index * (itemHeight + gap) }) : undefined
          }
          contentContainerStyle={[sides, end, limit, data.length === 0 && { flexGrow: 1 }, props.contentStyle]}
          initialNumToRender={initialNumToRender}
          maxToRenderPerBatch={8}
          windowSize={windowSize}
          removeClippedSubviews
        />
      </Places>
    </ScreenFrame>
  );
}

/** A browser that holds a row in place fights the list's own reckoning: after a turn of the device it would shake. */
const UNANCHORED = { flex: 1, overflowAnchor: 'none' };

/** A list counts what it keeps mounted in screenfuls. How many rows make one depends on the rows, the device and the type. */
function useWindowOf(rows: number, gap: number) {
  const screenful = useWindowDimensions().height;
  const [sample, setSample] = useState<Record<number, number>>({});
  const heights = Object.values(sample);
  const usual = heights.reduce((sum, height) => sum + height + gap, 0) / (heights.length || 1);
  const measure = (place: number, event: LayoutChangeEvent) => {
    const { height } = event.nativeEvent.layout;
    // A screen that lies under another is laid out without a height.
    if (place < SAMPLED_ROWS && height) setSample((known) => ({ ...known, [place]: height }));
  };
  return { windowSize: Math.min(Math.max((rows * usual) / screenful, FEWEST_SCREENFULS), MOST_SCREENFULS), measure };
}

const SAMPLED_ROWS = 4;
const FEWEST_SCREENFULS = 1.3;
const MOST_SCREENFULS = 9;

/**
 * A row whose record stays the same isn't drawn again when the list is, nor when it moves: so it isn't told its place.
 * The fragment is what tells the compiler that this is a component to memoise.
 */
function Row<Item>({ item, draw }: { item: Item; draw: DrawRow<Item> }) {
  return <>{draw({ item })}</>;
}
