import { type Href, router } from 'expo-router';

import { Card } from '@/ui/Card';
import { ListRow } from '@/ui/lists/ListRow';
import { Section } from '@/ui/Section';

export interface Shortcut {
  title: string;
  subtitle?: string;
  meta?: string;
  /** Without it the row only tells. */
  open?: Href | (() => unknown);
}

/** Rows that lead on from the profile, under a common name. */
export const Shortcuts = ({ title, rows }: { title: string; rows: readonly Shortcut[] }) => (
  <Section title={title}>
    <Card rows>
      {rows.map(({ open, ...row }, place) => (
        <ListRow
          key={row.title}
          {...row}
          showChevron={!!open}
          divider={place < rows.length - 1}
          onPress={open && (() => void (typeof open === 'function' ? open() : router.push(open)))}
        />
      ))}
    </Card>
  </Section>
);
