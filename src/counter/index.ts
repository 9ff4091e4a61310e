/** The counter client's entry. Nothing in this app imports it: its screens would load all that it names. */
export { COUNTER_NAV_TABS, SUPPORTED_BARCODE_SYMBOLOGIES } from './constants';

export {
  DEFAULT_COLLECTION_MODE,
  DEFAULT_E_PRESCRIPTION_MARGIN_PERCENT,
  DEFAULT_FACILITY_COMMERCIAL_TERMS,
  DEFAULT_GENERAL_RATE_PERCENT,
  DEFAULT_VAT_RATE_PERCENT,
  normalizeCollectionMode,
  toLegacyFeeModel,
} from '@/core/rules/pricing/commercialTerms';
export { resolveLineUnitPrice } from '@/core/rules/pricing/linePrice';
export { round2 } from '@/core/rules/numbers';
export { calculateCommercialOrderBreakdown } from '@/core/rules/pricing/orderBreakdown';
export { sanitizePublicCommercialBreakdown } from '@/core/rules/pricing/orderReceipt';
export {
  computePayLaterAdjustment,
  computeUpfrontDiscountAdjustment,
  DEFAULT_PAY_LATER_FEE_LABEL,
  DEFAULT_UPFRONT_DISCOUNT_LABEL,
  normalizePayLaterFeeConfig,
  normalizeUpfrontDiscountConfig,
} from '@/core/rules/pricing/payLater';
export { DEFAULT_POS_PRICING_POLICY, evaluateAttendantPriceBounds } from '@/core/rules/pricing/priceBounds';
export { resolveWholesaleSignalAdjustment } from '@/core/rules/pricing/wholesalePrice';

export { type AuditChainReport, computeDispenseAuditHash, computeSha256, type DispenseAuditEntry } from './store/audit';
export { CounterOfflineDb } from './store/CounterOfflineDb';
export type { CounterDatabase } from './store/database';
export { type Debtor, type DebtorLineItem, type DebtorPayment, normalizeDebtorPhoneKey } from './store/debtor';
export type { OfflineLease } from './store/lease';
export type { CounterQueueRow } from './store/queue';
export type { OfflineSale, OfflineSaleLine } from './store/sale';
export type { InventoryBatch, LocalInventoryItem, RestockRequest, ShelfItem } from './store/shelf';
export { normalizeCounterFacilityId } from './store/values';

export {
  BarcodeScannerDebouncer,
  BarcodeScannerDebouncer as CameraScanDebouncer,
  type ScanDebouncerOptions,
} from './scanner/BarcodeScannerDebouncer';
export {
  type ScannedBarcodeEvent,
  type WirelessPairing,
  WirelessScannerBridge,
  WirelessScannerBridge as WirelessPairingUriParser,
} from './scanner/WirelessScannerBridge';

export {
  canAccessCounter,
  canAccessCounter as isAllowedCounterRole,
  CounterRbacPolicy,
  CounterRbacPolicy as MobileRbacGuard,
  isAttendantStoreRole,
  isManagerStoreRole,
  isOwnerStoreRole,
  type MoneyTabFigures,
  type MoneyTabViewModel,
} from './CounterRbacPolicy';

export { CounterSyncQueueEngine, CounterSyncQueueEngine as SyncQueueProcessor } from './sync/CounterSyncQueueEngine';
export { TerminalSyncError } from './sync/run';

export { type CounterPackaging, type PackagingTier, PackagingUnitConverter } from './PackagingUnitConverter';
