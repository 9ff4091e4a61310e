import { consultHandoffApi, type Handoff } from '@/core/api/endpoints/queueControl';
import { compact } from '@/ui/sending/useFields';

import type { ReferralUrgency } from '../referrals/network';
import { type HandoffResult, readHandoffResult } from './handoffResult';
import { type ImagingChoice, imagingPart } from './imagingPart';

export const FOLLOW_UP_TIMEFRAMES = ['3 days', '1 week', '2 weeks', '1 month', '6 weeks', '3 months'].map((time) => ({
  value: time,
  label: time,
}));

export const USUAL_TIMEFRAME = '1 week';

export interface PharmacyChoice {
  channel?: string | null;
  pharmacyId?: string | null;
}

export interface ReferralChoice {
  specialty: string;
  reason: string;
  facilityId: string | null;
  urgency: ReferralUrgency;
}

export interface FollowUpChoice {
  timeframe: string;
  reason?: string;
}

/** Where the patient goes next: false or absent for what the clinician did not choose. */
export interface HandoffChoices {
  pharmacy?: PharmacyChoice | false;
  /** Without names, the orders that the consultation already has are routed. */
  lab?: { testNames: string[] } | false;
  radiology?: ImagingChoice | false;
  referral?: ReferralChoice | false;
  followUp?: FollowUpChoice | false;
}

export function buildHandoff({ pharmacy, lab, radiology, referral, followUp }: HandoffChoices): Handoff {
  if (!(pharmacy || lab || radiology || referral || followUp)) return { endOnly: true };
  return compact<Handoff>({
    pharmacy: pharmacy ? pharmacyPart(pharmacy) : undefined,
    lab: lab ? labPart(lab.testNames) : undefined,
    radiology: radiology ? imagingPart(radiology) : undefined,
    referral: referral ? referralPart(referral) : undefined,
    followUp: followUp ? compact<FollowUpChoice>(followUp) : undefined,
  });
}

/** It may be empty: the server then takes the patient's saved pharmacy, or lets them choose. */
const pharmacyPart = ({ channel, pharmacyId }: PharmacyChoice) =>
  compact<NonNullable<Handoff['pharmacy']>>({
    routingChannel: channel,
    pharmacyId: channel === 'open_partner_network' ? undefined : pharmacyId,
  });

const labPart = (names: string[]) => ({
  tests: names.length ? names.map((name) => ({ name })) : undefined,
  priority: 'routine',
});

/** An urgency alone is no referral. */
export function referralPart({ specialty, reason, facilityId, urgency }: ReferralChoice) {
  const told = compact<Omit<NonNullable<Handoff['referral']>, 'urgency'>>({ specialty, reason, facilityId });
  return Object.keys(told).length ? { ...told, urgency } : undefined;
}

export const COMPLETION_FAILED = 'Could not complete consultation';

/** With which the visit ends. */
export interface FinalWords {
  diagnosis?: string;
  note?: string;
}

export async function completeConsultation(
  consultationId: string,
  words: FinalWords,
  choices: HandoffChoices,
): Promise<HandoffResult> {
  const request = { ...compact(words), handoff: buildHandoff(choices) };
  return readHandoffResult(await consultHandoffApi.complete(consultationId, request));
}
