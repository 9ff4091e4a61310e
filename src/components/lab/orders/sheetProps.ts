import type { LabOrder } from '@/core/rules/lab/labOrder';

/** What every sheet about one order is given. */
export interface OrderSheetProps {
  order: LabOrder;
  labId: string;
  /** Reads the orders again, and so hands the sheet its own as it stands by then. */
  refresh: () => Promise<void>;
  onClose: () => void;
}
