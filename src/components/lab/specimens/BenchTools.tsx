import type { LabOrder } from '@/core/rules/lab/labOrder';
import { Row } from '@/ui/Row';

import { useLabRole } from '../orders/useLabRole';
import { LabLookupBar } from './LabLookupBar';
import { LabOfflineLeaseBanner } from './LabOfflineLeaseBanner';

interface BenchToolsProps {
  labId: string;
  orders: LabOrder[] | undefined;
  /** How many specimens were collected here; each may have used up a leased code. */
  collections: number;
  onOpenOrder: (order: LabOrder) => void;
}

/** What stands above a laboratory's orders: the bench's offline codes, and the way from a tube to its order. */
export function BenchTools({ labId, orders, collections, onOpenOrder }: BenchToolsProps) {
  const { isBench } = useLabRole();
  return (
    <Row equal={340}>
      {isBench && <LabOfflineLeaseBanner labId={labId} refreshTrigger={collections} />}
      <LabLookupBar labId={labId} orders={orders} onSelectMatchedOrder={onOpenOrder} />
    </Row>
  );
}
