import { useState } from 'react';

import type { HandoffResult } from '../handoff/handoffResult';
import type { RadiologyResult } from '../imaging/radiologyResult';

type SheetName =
  | 'prescribe'
  | 'latePrescribe'
  | 'labOrder'
  | 'labReview'
  | 'radiologyOrder'
  | 'doctorHx'
  | 'record'
  | 'handoff'
  | 'wrapUp'
  | 'addendum'
  | 'stagedImaging'
  | 'stagedPrescription';

/** What one sheet leaves for another, or for the workspace. */
interface Staged {
  /** Under review. */
  report?: RadiologyResult;
  handoff?: HandoffResult;
}

export type Sheets = ReturnType<typeof useSheets>;

/** Which of the workspace's sheets are open: one may open the next before it closes itself. */
export function useSheets() {
  const [opened, setOpened] = useState<SheetName[]>([]);
  const [staged, setStaged] = useState<Staged>({});
  const open = (name: SheetName) => setOpened((now) => [...now, name]);
  const close = (name: SheetName) => setOpened((now) => now.filter((other) => other !== name));
  return {
    open,
    close,
    bind: (name: SheetName) => ({ visible: opened.includes(name), onClose: () => close(name) }),
    staged,
    stage: (change: Staged) => setStaged((now) => ({ ...now, ...change })),
  };
}
