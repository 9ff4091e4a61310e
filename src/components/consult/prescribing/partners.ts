import { rxChannelingApi } from '@/core/api/endpoints/prescriptionChannelling';
import { fieldsOf, listOf, present, text } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

import { useLoadOnShow } from '../useLoadOnShow';

export type RoutingChannel = 'onboard_pharmacist_first' | 'direct_to_pharmacy' | 'open_partner_network';

/** A pharmacy or medicine store that could dispense for this patient. */
export interface PartnerRoutingOption {
  facilityId: string;
  name: string;
  /** It has a pharmacist, so that the platform's review may be skipped. */
  isDirectEligible: boolean;
  isSuperintendent: boolean;
  /** Why it is not eligible. */
  refusalReason?: string;
  isPpmv: boolean;
  isPatientPreferred: boolean;
}

export interface Partners {
  options: PartnerRoutingOption[];
  /** The one that the patient has saved. */
  preferred?: PartnerRoutingOption;
}

const NONE: Partners = { options: [] };

/** When they can't be read there are none: a prescription can be routed without them. */
export function usePartners(consultationId: string, patientId: string | undefined, isShown: boolean): Partners {
  const { data, error } = useLoadOnShow(`${consultationId}::${patientId ?? ''}`, isShown, async () =>
    readPartners(await rxChannelingApi.getPartnerRoutingOptions(patientId, consultationId)),
  );
  return error || !data ? NONE : data;
}

/** A medicine store has no pharmacist, whatever else is said of it. */
export const takesDirect = ({ isDirectEligible, isPpmv }: PartnerRoutingOption) => isDirectEligible && !isPpmv;

function readPartners(answer: unknown): Partners {
  const { options: listed, preferredPharmacyId } = fieldsOf(answer);
  const options = listOf(listed).flatMap(readOption);
  const preferred =
    options.find(({ isPatientPreferred }) => isPatientPreferred) ??
    options.find(({ facilityId }) => facilityId === preferredPharmacyId);
  return { options, preferred };
}

function readOption(entry: unknown): PartnerRoutingOption[] {
  const option = fieldsOf(entry);
  const facilityId = firstStr(option.facilityId);
  const model = present(option.eligibilityMode, option.eligibleStaffModel);
  if (!facilityId) return [];
  return [
    {
      facilityId,
      name: text(option.name) ?? facilityId,
      isDirectEligible: present(option.directPharmacyEligible, option.directEligible) === true,
      isSuperintendent: model === 'verified_superintendent_owner' || model === 'superintendent_pharmacist_admin',
      refusalReason: text(option.eligibilityReason, option.directReason),
      isPpmv: option.isPpmv === true,
      isPatientPreferred: option.isPatientPreferred === true,
    },
  ];
}
