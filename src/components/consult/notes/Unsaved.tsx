import { useStore } from 'zustand';

import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { below, type Draft, unsavedIn } from '../workspace/draft';

interface UnsavedProps {
  title: string;
  draft: Draft;
  field: 'diagnosis' | 'inference' | 'note';
  /** For who may add one. */
  onOpenAddendum?: () => void;
}

/** What was typed before the record was locked, and never reached it. */
export function Unsaved({ title, draft, field, onOpenAddendum }: UnsavedProps) {
  const text = useStore(draft, (now) => unsavedIn(now, field));
  const add = () => {
    draft.setState(({ addendum }) => ({ addendum: below(addendum, text) }));
    onOpenAddendum?.();
  };
  return (
    !!text && (
      <Card gap="md">
        <CardHead title={title}>
          <StatusBadge label="Not saved" tone="warning" />
        </CardHead>
        <Text selectable>{text}</Text>
        {onOpenAddendum && <Button label="Put into an addendum" variant="outline" size="sm" onPress={add} />}
      </Card>
    )
  );
}
