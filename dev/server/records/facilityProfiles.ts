/** Every facility's record and its settings: what administrators edit, and what the payment desks read of credit. */
import { foundIn } from '../api';
import { FACILITIES } from '../people';
import { kept, type World } from '../world';

export interface FacilityProfile {
  facilityId: string;
  name: string;
  type: string;
  supportHandlingMode?: string;
  deliveryEnabled?: boolean;
  creditEnabled: boolean;
  payLaterAllowed: boolean;
  /**
   * In kobo, so the 20,000,000 below is 200,000 naira.
   */
  defaultCreditLimitKobo: number;
  creditReportReleaseMode: string;
  /**
   * The unit of `value` follows `mode`: kobo for "flat_kobo", nothing for "none", and a percentage
   * otherwise, as `deferOnTerms` reads it.
   */
  payLaterFee: { mode: string; value: number; allowPerInvoiceWaiver: boolean; label: string };
  upfrontDiscount: { mode: string; value: number; label: string };
  radiologyModalities?: string[];
  radiologySlaTargets?: { routineHours: number; urgentHours: number; statMinutes: number };
}

/** Credit is closed at these until their administrator opens it. */
const CASH_ONLY = ['clinic', 'ppmv', 'care_home', 'quenmara_central'];

export const facilityProfiles = kept(() =>
  Object.values(FACILITIES).map(({ id, name, type }): FacilityProfile => {
    // Decides all the credit settings at once. They are separate afterwards: if an administrator
    // switches on `creditEnabled` alone at a clinic, the fee's mode is still "none" and paying
    // later costs nothing extra.
    const givesCredit = !CASH_ONLY.includes(type);
    return {
      facilityId: id,
      name,
      type,
      deliveryEnabled: type === 'pharmacy',
      creditEnabled: givesCredit,
      payLaterAllowed: givesCredit,
      defaultCreditLimitKobo: givesCredit ? 20_000_000 : 0,
      creditReportReleaseMode: 'require_override_or_settlement',
      payLaterFee: {
        mode: givesCredit ? 'flat_kobo' : 'none',
        value: givesCredit ? 50_000 : 0,
        allowPerInvoiceWaiver: givesCredit,
        label: 'Deferred Billing Admin Fee',
      },
      upfrontDiscount: { mode: 'none', value: 0, label: 'Upfront Payment Discount' },
      radiologyModalities: type === 'radiology_center' ? ['ultrasound', 'xray', 'ct'] : undefined,
    };
  }),
);

/**
 * Gives the stored profile, so what a caller changes on it is what the payment desks read next.
 */
export const profileOf = (world: World, id: unknown): FacilityProfile =>
  foundIn(facilityProfiles(world), ({ facilityId }) => facilityId === id, 'Facility');

/**
 * For labels: an unknown id gives `undefined`, and the caller chooses what to show.
 */
export const facilityNameOf = (world: World, id: unknown): string | undefined =>
  facilityProfiles(world).find(({ facilityId }) => facilityId === id)?.name;

interface Cover {
  siteType: string;
  enabled: boolean;
  defaultEnabled: boolean;
  source: string;
}

/**
 * Filled as sites are asked about, so a site has no entry until the first call of `coverOf`.
 */
const covers = kept(() => new Map<string, Cover>());

/** Whether the hub's doctors may stand in at a site. The clinic has an agreement with it. */
export function coverOf(world: World, id: string): Cover {
  // An unknown site gets an empty type, and so no cover by default.
  const siteType = facilityProfiles(world).find(({ facilityId }) => facilityId === id)?.type ?? '';
  const defaultEnabled = ['pharmacy', 'ppmv'].includes(siteType);
  const isAgreed = siteType === 'clinic';
  // A stored cover wins over the defaults. A pharmacy starts enabled by "default"; a clinic starts
  // enabled by "agreement" though its `defaultEnabled` is false; a hospital starts disabled.
  const cover = covers(world).get(id) ?? {
    siteType,
    defaultEnabled,
    enabled: defaultEnabled || isAgreed,
    source: isAgreed ? 'agreement' : 'default',
  };
  // Storing it on the first read means that a later change to the returned object is kept.
  covers(world).set(id, cover);
  return cover;
}
