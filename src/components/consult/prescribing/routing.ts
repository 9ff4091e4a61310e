import { type PartnerRoutingOption, type RoutingChannel, takesDirect } from './partners';

/** Not a site: the patient takes the prescription to a pharmacy of their own that has a pharmacist. */
export const PATIENTS_OWN = '__direct_patient__';

export interface Routing {
  channel: RoutingChannel;
  /** Empty for any site. */
  siteId: string;
  /** Straight to a pharmacist, without the platform's review. */
  isDirect: boolean;
}

export const FIRST_ROUTING: Routing = { channel: 'onboard_pharmacist_first', siteId: 'quenmara_ppmv', isDirect: false };

export const firstEligible = (options: PartnerRoutingOption[]) => options.find(takesDirect);

export function withChannel(routing: Routing, channel: RoutingChannel, options: PartnerRoutingOption[]): Routing {
  const eligible = channel === 'direct_to_pharmacy' && firstEligible(options);
  if (eligible) return { channel, siteId: eligible.facilityId, isDirect: true };
  return { channel, siteId: channel === 'open_partner_network' ? '' : routing.siteId, isDirect: false };
}

/** Offered until the partners are known. */
const BUILT_IN = ['quenmara_ppmv', 'quenmara_pharmacy', PATIENTS_OWN, ''];

/** The choice over the list as it is now: a pharmacy that only stood in for the patient's own is chosen anew. */
export function settled(routing: Routing, options: PartnerRoutingOption[]): Routing {
  const { channel, siteId } = routing;
  if (!options.length || channel === 'open_partner_network') return routing;
  // Through the review it may go to any site: one that isn't on the list stands in the field below.
  if (channel !== 'direct_to_pharmacy') {
    return siteId === PATIENTS_OWN ? { channel, siteId: '', isDirect: false } : routing;
  }
  const site = options.find(({ facilityId }) => facilityId === siteId);
  const isChosen = site ? takesDirect(site) : !BUILT_IN.includes(siteId);
  return isChosen ? routing : withChannel({ ...routing, siteId: '' }, channel, options);
}

export const withSite = ({ channel }: Routing, siteId: string): Routing => ({
  channel,
  siteId,
  isDirect: siteId === PATIENTS_OWN || channel === 'direct_to_pharmacy',
});

/** Whether a site's id can be typed, and its terms count. */
export const goesThroughSite = ({ siteId, isDirect }: Routing): boolean => !isDirect && siteId.trim() !== PATIENTS_OWN;

export interface Destination {
  pharmacyId?: string;
  isStraightToPatient: boolean;
  refusal?: string;
}

export function resolveRouting(routing: Routing, options: PartnerRoutingOption[]): Destination {
  if (routing.channel === 'open_partner_network') return { isStraightToPatient: false };
  const isDirectChannel = routing.channel === 'direct_to_pharmacy';
  const isStraightToPatient = isDirectChannel || !goesThroughSite(routing);
  const eligibleId = firstEligible(options)?.facilityId;
  const siteId = routing.siteId.trim();
  const target = siteId === PATIENTS_OWN || (!siteId && isDirectChannel) ? eligibleId : siteId || undefined;
  const isPharmacy = !!target && !/ppmv/i.test(target);
  return {
    pharmacyId: isStraightToPatient && !isPharmacy ? undefined : target,
    isStraightToPatient,
    refusal: isDirectChannel && !eligibleId && !isPharmacy ? NEEDS_PHARMACIST : undefined,
  };
}

const NEEDS_PHARMACIST =
  'Direct-to-pharmacy requires an eligible licensed pharmacy (Pharmacist + Admin or verified Superintendent Pharmacist)';
