import { useState } from 'react';

import type { PollResult } from '@/core/data/usePoll';
import type { LabOrder } from '@/core/rules/lab/labOrder';

import { LabFrontDeskPaymentSheet } from '../front-desk/LabFrontDeskPaymentSheet';
import { LabResultHandoutSheet } from '../front-desk/LabResultHandoutSheet';
import { LabCriticalReadBackSheet, type CriticalValue } from '../results/LabCriticalReadBackSheet';
import { LabMlscnReleaseSheet } from '../results/LabMlscnReleaseSheet';
import { QcReviewSheet } from '../results/QcReviewSheet';
import { ResultEntrySheet } from '../results/ResultEntrySheet';
import { LabRejectSampleSheet } from '../specimens/LabRejectSampleSheet';
import { LabSpecimenCollectSheet } from '../specimens/LabSpecimenCollectSheet';
import { useTill } from '../specimens/useQuickReceipt';
import { LabTransferPinSheet } from './LabTransferPinSheet';

export type LabStep = 'payment' | 'specimen' | 'rejection' | 'results' | 'qc' | 'release' | 'critical' | 'handout';
export type OpenStep = (step: LabStep, order: LabOrder) => void;

interface Opened {
  step: LabStep;
  /** As it was on opening, so that the version sent with a specimen catches a colleague's change. */
  order: LabOrder;
  critical?: CriticalValue;
  /** The sheet has changed the order itself, and goes on with it as it is now listed. */
  isOutdated?: boolean;
}

/** The steps of an order, each in its sheet, for the tab and the console alike. */
export function useLabSheets(labId: string, { data: orders, refresh }: PollResult<LabOrder[]>) {
  const [opened, setOpened] = useState<Opened>();
  const [isClaiming, setClaiming] = useState(false);
  const [collections, setCollections] = useState(0);
  const till = useTill();

  if (opened?.isOutdated) {
    setOpened({ step: opened.step, order: orders?.find(({ id }) => id === opened.order.id) ?? opened.order });
  }

  const sheetOf = ({ step, order, critical }: Opened) => {
    // A late answer must not touch the sheet that was opened since.
    const change = (to: (now: Opened) => Opened | undefined) =>
      setOpened((now) => (now?.step === step && now.order.id === order.id ? to(now) : now));
    const onOrderChanged = () => refresh().then(() => change((now) => ({ ...now, isOutdated: true })));
    const onCollected = () => {
      setCollections((count) => count + 1);
      return refresh();
    };
    const onCritical = (value: CriticalValue, resultId: string) =>
      change(() => ({ step: 'critical', order: { ...order, resultId }, critical: value }));
    const sheet = { order, labId, onClose: () => change(() => undefined) };
    const key = `${labId} ${order.id}`;
    switch (step) {
      case 'payment':
        return <LabFrontDeskPaymentSheet key={key} {...sheet} onPaid={refresh} />;
      case 'specimen':
        return (
          <LabSpecimenCollectSheet key={key} {...sheet} till={till} onPaid={onOrderChanged} onCollected={onCollected} />
        );
      case 'rejection':
        return <LabRejectSampleSheet key={key} {...sheet} onRejected={refresh} />;
      case 'results':
        return <ResultEntrySheet key={key} {...sheet} onSubmitted={refresh} onCritical={onCritical} />;
      case 'qc':
        return <QcReviewSheet key={key} {...sheet} onApproved={refresh} />;
      case 'release':
        return <LabMlscnReleaseSheet key={key} {...sheet} onValidated={refresh} />;
      case 'critical':
        return <LabCriticalReadBackSheet key={key} {...sheet} defaults={critical} onLogged={refresh} />;
      case 'handout':
        return <LabResultHandoutSheet key={key} {...sheet} onPrinted={onOrderChanged} onCompleted={refresh} />;
    }
  };

  const open: OpenStep = (step, order) => setOpened(order.id ? { step, order } : undefined);
  const sheets = (
    <>
      {opened && sheetOf(opened)}
      {isClaiming && <LabTransferPinSheet onClaimed={refresh} onClose={() => setClaiming(false)} />}
    </>
  );
  return { open, openClaim: () => setClaiming(true), collections, sheets };
}
