import type { ReactNode } from 'react';

import { Row } from '../Row';
import { Stack } from '../Stack';
import { useIsWide } from '../useCentred';
import { useSeen } from '../useSeen';
import { ListScreen, type ListScreenProps } from './ListScreen';

type PairedListProps<Item> = Omit<ListScreenProps<Item>, 'itemHeight' | 'nearby' | 'page'> & {
  keyExtractor: (item: Item, index: number) => string;
  /** Has a line to itself, as a heading does. */
  spans?: (item: Item) => boolean;
};

/** A `ListScreen` of cards: one in a line on a phone, two on a tablet. */
export function PairedList<Item>({ spans = never, ...list }: PairedListProps<Item>) {
  const { data, keyExtractor, renderItem } = list;
  // A card that moves into another line is mounted anew: only the list knows who stood in its place.
  const names = data.map(keyExtractor);
  const seen = useSeen(names.join(BREAK)).split(BREAK);
  const isSeen = (place: number) => !seen[place] || seen[place] === names[place];
  // A turn from one column to two starts at the top: where the list had found its rows, there are now others.
  if (!useIsWide()) return <ListScreen {...list} page="single" />;
  return (
    <ListScreen
      {...list}
      data={linesOf(data, spans)}
      initialNumToRender={Math.ceil((list.initialNumToRender ?? 4) / 2)}
      nearby={8}
      page="paired"
      keyExtractor={({ first, place }) => keyExtractor(first, place)}
      renderItem={({ item: { place, first, second } }) =>
        spans(first) ? (
          renderItem({ item: first })
        ) : (
          <Row gap="md" align="start">
            <Half item={first} draw={renderItem} isSeen={isSeen(place)} />
            <Half item={second} draw={renderItem} isSeen={isSeen(place + 1)} />
          </Row>
        )
      }
    />
  );
}

const BREAK = '\n';
const never = () => false;

function linesOf<Item>(items: readonly Item[], spans: (item: Item) => boolean) {
  const lines: { place: number; first: Item; second?: Item }[] = [];
  items.forEach((item, place) => {
    const last = lines.at(-1);
    if (last && last.second === undefined && !spans(last.first) && !spans(item)) last.second = item;
    else lines.push({ place, first: item });
  });
  return lines;
}

interface HalfProps<Item> {
  item?: Item;
  draw: (row: { item: Item }) => ReactNode;
  isSeen: boolean;
}

const Half = <Item,>({ item, draw, isSeen }: HalfProps<Item>) => (
  <Stack grow pointerEvents={isSeen ? 'auto' : 'none'}>
    {item !== undefined && draw({ item })}
  </Stack>
);
