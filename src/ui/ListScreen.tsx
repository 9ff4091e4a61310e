import type { ReactElement, ReactNode } from 'react';
import { FlatList, View } from 'react-native';
import { type ListStateOptions, listStateOf } from './ListState';
import { ScreenFrame, type ScreenFrameProps, useContentStyle, useScrolling } from './ScreenFrame';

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
  /** How many screens of items stay mounted: fewer where each is dear to draw. */
  windowSize?: number;
};

/** A screen that shows one long list, of which it draws only what is near the eye. */
export function ListScreen<Item>(props: ListScreenProps<Item>) {
  const { state, renderItem, gap = 12, itemHeight, initialNumToRender = 8 } = props;
  const { sides, end, limit } = useContentStyle(props);
  const scrolling = useScrolling({
    refreshing: props.refreshing ?? state?.of.isRefreshing,
    onRefresh: props.onRefresh ?? (state && (() => void state.of.refresh())),
  });
  const { above, instead } = state ? listStateOf(state, props.data.length === 0) : {};
  const data = instead ? [] : props.data;
  return (
    <ScreenFrame {...props}>
      <FlatList
        {...scrolling}
        data={data}
        renderItem={({ item }) => <Row item={item} draw={renderItem} />}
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
        windowSize={props.windowSize ?? 9}
        removeClippedSubviews
      />
    </ScreenFrame>
  );
}

/**
 * A row whose record stays the same isn't drawn again when the list is, nor when it moves: so it isn't told its place.
 * The fragment is what tells the compiler that this is a component to memoise.
 */
function Row<Item>({ item, draw }: { item: Item; draw: DrawRow<Item> }) {
  return <>{draw({ item })}</>;
}
