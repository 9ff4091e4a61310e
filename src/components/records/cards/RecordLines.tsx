import type { ReactNode } from 'react';

import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListRow } from '@/ui/lists/ListRow';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

/** One entry of a record's list, in the words in which it is shown. */
export interface RecordLine {
  id?: string;
  title: string;
  subtitle?: string;
  date?: string;
  status?: string;
  /** Said in a badge, such as how many notes were added. */
  mark?: string;
}

export interface RecordRowsProps {
  lines: readonly RecordLine[];
  /** Given, the lines that have an id lead on. */
  onOpen?: (id: string) => void;
}

export const RecordRows = ({ lines, onOpen }: RecordRowsProps) => (
  <Stack gap="none">
    {lines.map(({ id, title, subtitle, date, status, mark }, place) => (
      <ListRow
        key={place}
        title={title}
        subtitle={subtitle}
        meta={date}
        right={(!!status || !!mark) && <StatusBadge status={status ?? 'active'} label={mark} dot={!mark} />}
        onPress={id && onOpen ? () => onOpen(id) : undefined}
        showChevron={!!id && !!onOpen}
        divider={place < lines.length - 1}
      />
    ))}
  </Stack>
);

/** The same lines, each as a card of its own. */
export const RecordCards = ({ lines, onOpen }: RecordRowsProps) =>
  lines.map(({ id, ...line }, place) => (
    <RecordCard key={place} line={line} onPress={id && onOpen ? () => onOpen(id) : undefined} />
  ));

interface RecordCardProps {
  line: RecordLine;
  onPress?: () => void;
  children?: ReactNode;
}

/** An entry that stands by itself. */
export const RecordCard = ({ line: { title, subtitle, date, status }, onPress, children }: RecordCardProps) => (
  <Card gap="sm" onPress={onPress}>
    <CardHead title={title} caption={[subtitle, date]}>
      {!!status && <StatusBadge status={status} />}
    </CardHead>
    {children}
  </Card>
);
