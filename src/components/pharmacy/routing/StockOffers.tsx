import { useState } from 'react';

import { pharmacyExtraApi } from '@/core/api/endpoints/pharmacyDesk';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { Button } from '@/ui/Button';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';

import type { DispenseSelectionLine } from '../dispensing/selection';
import type { Desk } from '../prescription/desk';
import { effectivePrescriptionStatus, isAwaitingClearance, isAwaitingPriceConfirmation } from '../status';
import { PriceSheet } from './PriceSheet';

interface StockOffersProps {
  prescription: Prescription;
  lines: DispenseSelectionLine[];
  facilityId: string;
  desk: Desk;
  onTransfer: () => void;
}

/** What a site does before it dispenses: prices, stock, and telling the patient. */
export function StockOffers({ prescription: rx, lines, facilityId, desk, onTransfer }: StockOffersProps) {
  const { run, busy, reload } = desk;
  const [isPricing, setPricing] = useState(false);
  const status = effectivePrescriptionStatus(rx);
  const isUnderReview = ['pending_pharmacist_review', 'changes_requested'].includes(status) || isAwaitingClearance(rx);
  const isPriceDue = isAwaitingPriceConfirmation(rx);
  // The rider has it: another price now would bill the whole of it once more.
  const isPriced = status === 'out_for_delivery' && !isPriceDue;

  const confirmAvailability = (available: boolean) => {
    const notes = available ? undefined : 'Stock unavailable at this dispensing site';
    const send = () =>
      pharmacyExtraApi.availability(facilityId, rx.id, { available, notes, fulfillmentMethod: 'pickup' });
    void run(available ? 'in stock' : 'no stock', send, {
      ok: available ? 'Stock confirmed — preparation started' : 'Review team notified to coordinate another pharmacy',
      fail: 'Could not update stock status',
      refresh: reload,
    });
  };
  const markReady = () =>
    run('ready', () => pharmacyExtraApi.ready(facilityId, rx.id), {
      ok: 'Patient notified that medication is ready',
      fail: 'Could not mark prescription ready',
      refresh: reload,
    });
  // All prices are sent: those of a colleague since this was read are to stand in the sheet.
  const openPrices = () => {
    setPricing(true);
    void reload();
  };
  const confirmStock = { loading: busy('in stock'), disabled: busy(), onPress: () => confirmAvailability(true) };

  return (
    <>
      {lines.length > 0 && !isUnderReview && !isPriced && (
        <Button
          label={isPriceDue ? '💰 Confirm Stock & Price for Checkout' : '💰 Update / Confirm Store Prices'}
          variant={isPriceDue ? 'primary' : 'outline'}
          disabled={busy()}
          onPress={openPrices}
        />
      )}
      {status === 'sent_to_local_pharmacy' && (
        <Row equal>
          <Button label="Confirm stock" {...confirmStock} />
          <Button
            label="Cannot fill"
            variant="danger"
            loading={busy('no stock')}
            disabled={busy()}
            onPress={() => confirmAvailability(false)}
          />
        </Row>
      )}
      {status === 'preparing' && (
        <Button label="Mark medication ready" loading={busy('ready')} disabled={busy()} onPress={markReady} />
      )}
      {status === 'stock_unavailable' && (
        <Notice
          tone="warning"
          text="Stock marked unavailable at your site"
          note="Confirm stock below if newly replenished, or transfer this prescription to another network pharmacy."
        >
          <Button label="Restocked — Confirm stock" {...confirmStock} />
          <Button label="↗️ Transfer Rx / Remainder" variant="outline" disabled={busy()} onPress={onTransfer} />
        </Notice>
      )}
      {isPricing && <PriceSheet prescription={rx} lines={lines} desk={desk} onClose={() => setPricing(false)} />}
    </>
  );
}
