import { EmptyState } from '@/ui/EmptyState';
import { Notice } from '@/ui/Notice';

import { StatusCard } from '../StatusCard';
import type { ResidentTabProps } from './resident';

/** To be read only: no dose is recorded where the resident can't be identified by a scan. */
export function ResidentMeds({ resident: { medications } }: ResidentTabProps) {
  if (!medications.length) {
    return (
      <EmptyState emoji="💊" title="No medications" description="This resident's medication schedule appears here." />
    );
  }
  return medications.map(({ name, order, status }, place) => (
    <StatusCard
      key={place}
      title={name}
      caption={order || '—'}
      badge={{ status: status === 'administered' ? 'completed' : status }}
    >
      {status !== 'administered' && (
        <Notice
          tone="warning"
          text="Administration is safety-blocked until resident PPID scanning is enabled. Do not record a dose from this chart."
        />
      )}
    </StatusCard>
  ));
}
