import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { fieldsOf, present } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import {
  type CollectionMode,
  DEFAULT_E_PRESCRIPTION_MARGIN_PERCENT,
  normalizeCollectionMode,
  toLegacyFeeModel,
} from '@/core/rules/pricing/commercialTerms';
import { finiteNumber, round2 } from '@/core/rules/numbers';

import { goesThroughSite, type Routing } from './routing';

export interface PharmacyCommercialTerms {
  percentage: number;
  collectionMode: CollectionMode;
}

export function readTerms(answer?: unknown): PharmacyCommercialTerms {
  const terms = fieldsOf(answer);
  return {
    percentage: finiteNumber(terms.ePrescriptionMarginPercent) ?? DEFAULT_E_PRESCRIPTION_MARGIN_PERCENT,
    collectionMode: normalizeCollectionMode(present(terms.collectionMode, terms.feeModel)),
  };
}

/** The terms of the chosen site; the platform's usual ones without a site, or when they can't be read. */
export function useTerms(routing: Routing): PharmacyCommercialTerms {
  const siteId = goesThroughSite(routing) ? routing.siteId.trim() : '';
  const { data, error } = useLoad(siteId || null, async () => readTerms(await pharmacyApi.commercialTerms(siteId)), {
    on: 'open',
    keep: true,
  });
  return error || !data ? readTerms() : data;
}

export function revenueShare(amount: number, { percentage, collectionMode }: PharmacyCommercialTerms) {
  const platformFeeAmount = round2((amount * percentage) / 100);
  return {
    percentage,
    platformFeeAmount,
    netPharmacyAmount: round2(collectionMode === 'commission_deducted' ? amount - platformFeeAmount : amount),
    feeModel: toLegacyFeeModel(collectionMode),
    collectionMode,
  };
}
