import { useState } from 'react';

import type { PollResult } from '@/core/data/usePoll';
import { type LabOrder, patientNameOf } from '@/core/rules/lab/labOrder';
import { Subject } from '@/ui/Subject';

import { LabFrontDeskPaymentSheet } from '../front-desk/LabFrontDeskPaymentSheet';
import { LabResultHandoutSheet } from '../front-desk/LabResultHandoutSheet';
import { DueReadBacks } from '../results/DueReadBacks';
import { LabCriticalReadBackSheet } from '../results/LabCriticalReadBackSheet';
import { LabMlscnReleaseSheet } from '../results/LabMlscnReleaseSheet';
import { QcReviewSheet } from '../results/QcReviewSheet';
import { ResultEntrySheet } from '../results/ResultEntrySheet';
import { useDueReadBacks } from '../results/useDueReadBacks';
import { LabRejectSampleSheet } from '../specimens/LabRejectSampleSheet';
import { LabSpecimenCollectSheet } from '../specimens/LabSpecimenCollectSheet';
import { toDraw } from '../specimens/toDraw';
import { useLabelledTubes } from '../specimens/useLabelledTubes';
import { useTill } from '../specimens/useQuickReceipt';
import { LabTransferPinSheet } from './LabTransferPinSheet';

/** `due` reads back the critical values that are due, and `critical` one that is yet to be written down. */
export type LabStep =
  'payment' | 'specimen' | 'rejection' | 'results' | 'qc' | 'release' | 'due' | 'critical' | 'handout';
export type OpenStep = (step: LabStep, order: LabOrder) => void;

interface Opened {
  step: LabStep;
  /** As it was on opening. */
  order: LabOrder;
}

/** The steps of an order, each in its sheet, for the tab and the console alike. */
export function useLabSheets(labId: string, { data: orders, refresh }: PollResult<LabOrder[]>) {
  const [opened, setOpened] = useState<Opened>();
  const [isClaiming, setClaiming] = useState(false);
  const [collections, setCollections] = useState(0);
  const till = useTill();
  const tubes = useLabelledTubes(labId);
  const due = useDueReadBacks(labId, !!opened);

  const sheetOf = ({ step, order: former }: Opened) => {
    // A late answer must not touch the sheet that was opened since.
    const change = (to: (now: Opened) => Opened | undefined) =>
      setOpened((now) => (now?.step === step && now.order.id === former.id ? to(now) : now));
    const order = orders?.find(({ id }) => id === former.id) ?? former;
    const sheet = { order, labId, refresh, onClose: () => change(() => undefined) };
    const key = `${labId} ${order.id}`;
    switch (step) {
      case 'payment':
        return <LabFrontDeskPaymentSheet key={key} {...sheet} />;
      case 'specimen':
        return (
          <LabSpecimenCollectSheet
            key={key}
            {...sheet}
            order={toDraw(former, order)}
            till={till}
            tubes={tubes}
            onClose={() => {
              // A code is used up once it is on a tube, collected or not.
              setCollections((count) => count + 1);
              sheet.onClose();
            }}
          />
        );
      case 'rejection':
        // No doctor is called about what a haemolysed sample has shown.
        return <LabRejectSampleSheet key={key} {...sheet} onSent={() => due.set(order, [])} />;
      case 'results':
        return (
          <ResultEntrySheet
            key={key}
            {...sheet}
            onStored={(critical, resultId) => due.set(order, critical, resultId)}
            onClose={() => change(() => ({ step: 'due', order }))}
          />
        );
      case 'qc':
        return <QcReviewSheet key={key} {...sheet} />;
      case 'release':
        return <LabMlscnReleaseSheet key={key} {...sheet} />;
      case 'due':
        return <DueReadBacks key={key} {...sheet} due={due} />;
      case 'critical':
        return <LabCriticalReadBackSheet key={key} {...sheet} resultId={due.resultIdOf(order)} />;
      case 'handout':
        return <LabResultHandoutSheet key={key} {...sheet} />;
    }
  };

  const open: OpenStep = (step, order) => setOpened(order.id ? { step, order } : undefined);
  const sheets = (
    <>
      {opened && <Subject name={patientNameOf(opened.order)}>{sheetOf(opened)}</Subject>}
      {isClaiming && <LabTransferPinSheet onClaimed={refresh} onClose={() => setClaiming(false)} />}
    </>
  );
  /** How many critical values of an order are still to be read back. */
  const dueOf = (order: LabOrder) => due.of(order).length;
  return { open, openClaim: () => setClaiming(true), collections, sheets, dueOf, tubes };
}
