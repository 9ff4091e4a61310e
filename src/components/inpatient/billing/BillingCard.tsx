import { router } from 'expo-router';
import { useState } from 'react';

import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { naira } from '@/core/rules/money';
import type { PayLaterAdjustment } from '@/core/rules/pricing/payLater';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { FailedPart } from '@/ui/readNotices';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { StatusBadge } from '@/ui/StatusBadge';

import type { Chart } from '../admission/useChart';
import type { AdmissionClearance } from './bill';
import { DeferCreditSheet } from './DeferCreditSheet';
import { PaymentSheet } from './PaymentSheet';
import { type Deferral, describeFee, FEE_TERMS } from './useDeferral';

export function BillingCard({ chart, deferral }: { chart: Chart; deferral: Deferral }) {
  const { hospitalId, admissionId, bill, depositCount = '—', clearance, allows } = chart;
  const { error, refresh } = chart.reads.bill;
  const [sheet, setSheet] = useState<'deposit' | 'payment' | 'credit'>();
  const { run, busy } = useAction();
  const close = () => setSheet(undefined);
  /** Another desk may have taken money since the chart was read. */
  const open = (kind: typeof sheet) => {
    setSheet(kind);
    void refresh();
  };

  const isSettled = Boolean(clearance?.accounts || clearance?.creditDeferred);
  // A switch that went out of sight with the debt defers nothing.
  const defers = deferral.isOn && !isSettled;
  const handleFinalizeClearance = () =>
    run('finalize', () => inpatientApi.finalizeClearance(hospitalId, admissionId, defers ? deferral.terms : {}), {
      ok: defers
        ? 'Discharge clearance finalized with remaining balance deferred to Credit Book'
        : 'Discharge clearance finalized',
      fail: 'Could not finalize clearance',
      then: deferral.clear,
      refresh: chart.reload,
    });
  return (
    <Card title="Billing, Deposits & Clearance" gap="md">
      <Facts
        facts={[
          ['Total bill', bill ? naira(bill.totalBill) : '—'],
          [`Deposits / paid (${depositCount})`, bill ? naira(bill.totalPaid) : '—'],
          ['Balance due', bill ? naira(bill.netDue) : '—'],
        ]}
      />
      {error && <FailedPart title="The bill could not be read" note={error.message} onRetry={refresh} />}
      {clearance && <Gates clearance={clearance} />}
      <SmallButtons
        variant="outline"
        buttons={[
          !!(bill?.debtorId ?? clearance?.debtorId) && {
            label: 'Open Credit Book (AR)',
            onPress: () => router.push('/facility/credit-book'),
          },
        ]}
      />
      {allows('finalizeClearance') && !isSettled && <DeferOnFinalize deferral={deferral} name={chart.patientName} />}
      {deferral.policy.retry && (allows('finalizeClearance') || allows('settleBill')) && (
        <Notice
          tone="warning"
          text="The hospital's billing policy could not be read."
          button={{ label: 'Try again', onPress: deferral.policy.retry }}
        />
      )}
      <SmallButtons
        variant="outline"
        buttons={[
          allows('takeDeposit') && { label: '+ Deposit', onPress: () => open('deposit') },
          allows('settleBill') && { label: 'Pay Bill', onPress: () => open('payment') },
          allows('settleBill') && {
            label: 'Defer to Credit',
            disabled: !deferral.policy.credit,
            onPress: () => open('credit'),
          },
          allows('finalizeClearance') && {
            label: 'Finalize Clearance',
            variant: 'primary',
            loading: busy(),
            onPress: handleFinalizeClearance,
          },
        ]}
      />
      {(sheet === 'deposit' || sheet === 'payment') && (
        <PaymentSheet key={sheet} kind={sheet} chart={chart} onClose={close} />
      )}
      <DeferCreditSheet chart={chart} policy={deferral.policy} visible={sheet === 'credit'} onClose={close} />
    </Card>
  );
}

const Gates = ({ clearance: { clinical, pharmacy, accounts, creditDeferred } }: { clearance: AdmissionClearance }) => (
  <Row wrap>
    <Gate name="Clinical" passed={clinical && 'Cleared'} />
    <Gate name="Pharmacy" passed={pharmacy && 'Cleared'} />
    <Gate name="Accounts" passed={creditDeferred ? 'Credit Deferred' : accounts && 'Cleared'} />
  </Row>
);

const Gate = ({ name, passed }: { name: string; passed: string | false }) => (
  <StatusBadge label={`${name}: ${passed || 'Pending'}`} status={passed ? 'cleared' : 'pending'} />
);

const DeferOnFinalize = ({ deferral, name }: { deferral: Deferral; name: string }) => (
  <>
    <SwitchRow
      title="Defer balance to Credit on Finalize"
      note="Clears Accounts gate via Central Credit Book when finalizing discharge clearance."
      {...deferral.toggle}
    />
    {deferral.policy.isKnown && !deferral.policy.credit && (
      <Caption tone="warning" text="Credit / Pay-Later deferral is disabled in hospital billing policy." />
    )}
    {deferral.isOn && (
      <>
        <DebtorFields
          debtor={deferral.debtor}
          words={{ name: 'Debtor / Guarantor Name', nameHint: name, phone: 'Debtor Phone (optional)' }}
        />
        {deferral.fee && <DeferredFee {...deferral.fee} describe={describeTotal} />}
      </>
    )}
  </>
);

const describeTotal = (fee: PayLaterAdjustment) =>
  `Deferred Principal: ${naira(fee.principalNgn)} · ${describeFee(fee)} → Total ${naira(fee.totalWithFeeNgn)} · ${FEE_TERMS}`;
