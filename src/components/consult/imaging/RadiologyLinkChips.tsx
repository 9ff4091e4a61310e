import { SeveralChoices } from '@/ui/fields/Choices';

import type { RadiologyResult } from './radiologyResult';

interface RadiologyLinkChipsProps {
  results: RadiologyResult[];
  selectedIds: readonly string[];
  onChange: (resultIds: string[]) => void;
}

/** The reports that a diagnosis rests on. */
export function RadiologyLinkChips({ results, selectedIds, onChange }: RadiologyLinkChipsProps) {
  const options = results.filter(({ id }) => id).map(({ id, title }) => ({ value: id, label: title }));
  if (!options.length) return null;
  return (
    <SeveralChoices
      label="Link Radiology Reports to Diagnosis"
      options={options}
      value={selectedIds}
      onChange={onChange}
    />
  );
}
