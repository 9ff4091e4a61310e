import { formatDateTime } from '@/core/rules/time';
import { Button, type ButtonProps } from '@/ui/Button';
import { Caption } from '@/ui/Caption';

import { EntryCard } from '../admission/EntryCard';
import type { AttentionFlag } from './flags';

interface FlagCardProps {
  flag: AttentionFlag;
  /** The button of an open flag, where flags can be resolved. */
  resolve: Pick<ButtonProps, 'loading' | 'onPress'> | false;
}

export const FlagCard = ({ flag, resolve }: FlagCardProps) => (
  <EntryCard title={flag.reason} entry={flag}>
    {flag.status === 'active' && resolve ? (
      <Button label="Resolve" variant="outline" size="sm" {...resolve} />
    ) : (
      !!flag.resolvedAt && <Caption text={`Resolved ${formatDateTime(flag.resolvedAt)}`} />
    )}
  </EntryCard>
);
