/*
 * Draws the status entries in the order given, with the last one as the current step and those
 * before it as ticked and muted.
 */
import type { PrescriptionStatusEntry } from '@/core/rules/clinical/prescription';
import { dots, inWords, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

export const WorkflowCard = ({ entries }: { entries: PrescriptionStatusEntry[] }) => (
  <Card title="Care workflow" gap="md">
    {entries.map(({ status, when, note, actorRole = 'care team' }, place) => {
      // Position alone decides: of three entries, place 2 is current. The list must therefore come
      // oldest first, as nothing here sorts it.
      const isCurrent = place === entries.length - 1;
      return (
        <Stack key={place} gap="xs">
          {isCurrent ? (
            <StatusBadge status={status} />
          ) : (
            <StatusBadge label={`✓ ${titleCase(status)}`} tone="neutral" dot={false} />
          )}
          {!!note && <Text muted={!isCurrent}>{note}</Text>}
          <Caption tone={isCurrent ? 'primary' : undefined} text={dots(when, inWords(actorRole))} />
        </Stack>
      );
    })}
  </Card>
);
