import type { FinalWords } from './handoff';
import type { HandoffResult } from './handoffResult';

/** What the workspace lends the wrap-up: its texts are edited in place. */
export interface WrapUpProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  consultation?: { diagnosis?: string; note?: string; status?: string; isDone?: boolean } | null;
  patientName: string;
  canDx: boolean;
  canRx: boolean;
  isNurseView: boolean;
  diagnosis: string;
  setDiagnosis: (diagnosis: string) => void;
  clinicalNote: string;
  setClinicalNote: (note: string) => void;
  savingDx: boolean;
  /** Tells its own outcome, and gives false when it did not work. */
  onSaveDiagnosis: (diagnosis?: string, note?: string) => Promise<boolean | void>;
  ddxData?: { differentials: { diagnosis: string }[] } | null;
  rxCount: number;
  labCount: number;
  poctCount: number;
  radCount?: number;
  hasPrescription: boolean;
  hasLabOrders: boolean;
  /** Given while an order for another centre waits for the full handoff. */
  onSettleImaging?: () => void;
  /** Given while a prescription is written or proposed, and not sent. */
  onSettlePrescription?: () => void;
  /** The two texts, over the record as it is by then. */
  finalWords: (isDiagnosisSaved?: boolean) => Promise<FinalWords>;
  /** There is a prescription, but not yet where it was sent: that is left alone. */
  isRoutingUnknown?: boolean;
  /** What a colleague has changed under the two texts. */
  news?: string[];
  defaultRoutingChannel?: string;
  defaultPharmacyId?: string;
  onOpenPrescribe: () => void;
  onOpenLabOrder: () => void;
  onOpenPoctOrder: () => void;
  onOpenRadiologyOrder?: () => void;
  onOpenFullHandoff: () => void;
  onCompleted: (result: HandoffResult) => void;
  /** Reads the consultation again: after no answer it tells whether that has ended. */
  refresh?: () => unknown;
  onProceedNextCase: () => void;
}

/** What the wrap-up holds itself. */
export interface Checklist {
  icdCode: string;
  isSoapConfirmed: boolean;
  hasFollowUp: boolean;
  timeframe: string;
  purpose: string;
}

export interface StepProps {
  visit: WrapUpProps;
  checklist: Checklist;
  tick: (change: Partial<Checklist>) => void;
  /** What is typed now would miss the completion that is on its way. */
  isLocked: boolean;
}

/** Saves diagnosis and note, where there is something to save and the right to. False when that failed. */
export async function saveWritten(visit: WrapUpProps, unnamed?: string): Promise<boolean> {
  const diagnosis = visit.diagnosis.trim();
  const note = visit.clinicalNote.trim();
  if (!visit.canDx || !(diagnosis || note)) return true;
  return (await visit.onSaveDiagnosis(diagnosis || unnamed, note || undefined).catch(() => false)) !== false;
}
