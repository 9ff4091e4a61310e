import { openConsult, openPrescription } from '@/components/queue/links';
import type { RefillActions } from '@/components/queue/refills/PendingRefillItemCard';
import { AdherenceHistoryCard } from '@/components/records/cards/AdherenceHistoryCard';
import { PendingRefillsCard } from '@/components/records/cards/PendingRefillsCard';
import { RecordCards } from '@/components/records/cards/RecordLines';
import { EmptyState } from '@/ui/EmptyState';

import type { PracticeFolder } from './folder';
import type { FolderReads } from './useFolder';

export const VisitsTab = ({ folder: { consults } }: { folder: PracticeFolder }) => (
  <>
    <RecordCards lines={consults} onOpen={openConsult} />
    {!consults.length && (
      <EmptyState
        emoji="🩺"
        title="No visits in this practice"
        description="Consultations you run appear here."
        fill={false}
      />
    )}
  </>
);

interface MedsTabProps {
  folder: PracticeFolder;
  reads: FolderReads;
  actions: RefillActions;
}

export const MedsTab = ({
  folder: { prescriptions, orders },
  reads: { adherence, refills },
  actions,
}: MedsTabProps) => (
  <>
    {adherence.data && <AdherenceHistoryCard adherence={adherence.data} variant="chart" />}
    <PendingRefillsCard
      title="Pending Refill Renewals"
      requests={refills.data ?? []}
      prescriptions={prescriptions}
      {...actions}
    />
    <RecordCards lines={prescriptions} onOpen={openPrescription} />
    <RecordCards lines={orders} />
    {!prescriptions.length && !orders.length && (
      <EmptyState
        emoji="℞"
        title="No prescriptions or orders"
        description="Prescriptions and lab requests you write appear here."
        fill={false}
      />
    )}
  </>
);
