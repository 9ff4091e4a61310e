import { Caption } from '@/ui/Caption';
import { Chip } from '@/ui/Chip';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';

import type { RadiologyResult } from './radiologyResult';

interface RadiologyLinkChipsProps {
  results: RadiologyResult[];
  selectedIds: readonly string[];
  onToggle: (resultId: string) => void;
}

/** The reports that a diagnosis rests on. */
export function RadiologyLinkChips({ results, selectedIds, onToggle }: RadiologyLinkChipsProps) {
  const linkable = results.filter(({ id }) => id);
  if (!linkable.length) return null;
  return (
    <Stack gap="sm">
      <Caption text="Link Radiology Reports to Diagnosis" />
      <Row wrap>
        {linkable.map(({ id, title }) => (
          <Chip key={id} label={title} selected={selectedIds.includes(id)} onPress={() => onToggle(id)} />
        ))}
      </Row>
    </Stack>
  );
}
