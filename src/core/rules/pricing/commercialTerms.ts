/**
 * Holds the default terms and reduces the words for collecting the margin to two modes. Both
 * functions go through one table, so the older fee model follows from the mode.
 */
export const DEFAULT_VAT_RATE_PERCENT = 7.5;
export const DEFAULT_E_PRESCRIPTION_MARGIN_PERCENT = 10;
export const DEFAULT_GENERAL_RATE_PERCENT = 0;
export const DEFAULT_COLLECTION_MODE = 'markup_on_top';

/** The platform's margin goes on top of the pharmacy's price, or comes out of its proceeds. */
export type CollectionMode = 'markup_on_top' | 'commission_deducted';
/** The older words for the two. */
export type FeeModel = 'add_on' | 'deducted';

/** The platform's terms with a facility. */
export interface FacilityCommercialTerms {
  facilityTier: string;
  ePrescriptionMarginPercent: number;
  generalRatePercent: number;
  /**
   * Any word may stand here, so it has to pass through normalizeCollectionMode before it is
   * compared.
   */
  collectionMode: string;
  feeModel: string;
  vatRatePercent: number;
  source: string;
  serviceChargePercent?: number | null;
  serviceChargeMinNgn?: number | null;
}

export const DEFAULT_FACILITY_COMMERCIAL_TERMS: Readonly<FacilityCommercialTerms> = {
  facilityTier: 'standard',
  ePrescriptionMarginPercent: DEFAULT_E_PRESCRIPTION_MARGIN_PERCENT,
  generalRatePercent: DEFAULT_GENERAL_RATE_PERCENT,
  collectionMode: DEFAULT_COLLECTION_MODE,
  feeModel: 'add_on',
  vatRatePercent: DEFAULT_VAT_RATE_PERCENT,
  source: 'default',
};

/**
 * Keys are trimmed lower-case words, because the lookup brings its input to that form: " AddOn" is
 * found as "addon".
 */
const COLLECTION_MODES = new Map<string, CollectionMode>([
  ['markup_on_top', 'markup_on_top'],
  ['add_on', 'markup_on_top'],
  ['addon', 'markup_on_top'],
  ['commission_deducted', 'commission_deducted'],
  ['deducted', 'commission_deducted'],
]);

/**
 * A value that is not text gives false and an unknown word undefined, and both fall through to the
 * fallback.
 */
export const normalizeCollectionMode = (
  word: unknown,
  fallback: CollectionMode = DEFAULT_COLLECTION_MODE,
): CollectionMode => (typeof word === 'string' && COLLECTION_MODES.get(word.trim().toLowerCase())) || fallback;

export const toLegacyFeeModel = (word: unknown): FeeModel =>
  normalizeCollectionMode(word) === 'commission_deducted' ? 'deducted' : 'add_on';
