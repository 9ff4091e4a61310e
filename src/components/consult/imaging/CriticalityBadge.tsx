import { titleCase } from '@/core/rules/words';
import { StatusBadge } from '@/ui/StatusBadge';

import { isCritical, type RadiologyResult } from './radiologyResult';

/** How soon the radiologist wants a report to be read, unless it can wait. */
export const CriticalityBadge = ({ result }: { result: RadiologyResult }) =>
  !!result.criticality &&
  result.criticality.toLowerCase() !== 'routine' && (
    <StatusBadge label={titleCase(result.criticality)} tone={isCritical(result) ? 'urgent' : 'warning'} />
  );
