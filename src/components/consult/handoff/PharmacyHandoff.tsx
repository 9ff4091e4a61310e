import { dots } from '@/core/rules/words';
import type { Choice } from '@/ui/fields/Choices';
import { RadioRows } from '@/ui/fields/RadioRows';

import { type PartnerRoutingOption, type RoutingChannel, takesDirect } from '../prescribing/partners';
import type { PharmacyChoice } from './handoff';

interface PharmacyHandoffProps {
  choice: PharmacyChoice;
  partners: PartnerRoutingOption[];
  onChange: (change: PharmacyChoice) => void;
}

/** A second tap takes a channel or a pharmacy back: the patient's saved pharmacy then counts. */
export function PharmacyHandoff({ choice: { channel, pharmacyId }, partners, onChange }: PharmacyHandoffProps) {
  const eligible = partners.filter(takesDirect);
  const listed = channel === 'direct_to_pharmacy' ? eligible : partners;

  const chooseChannel = (chosen: string) => {
    const [first] = eligible;
    const isEligible = eligible.some(({ facilityId }) => facilityId === pharmacyId);
    if (chosen === channel) onChange({ channel: null });
    else if (chosen === 'open_partner_network') onChange({ channel: chosen, pharmacyId: null });
    else if (chosen === 'direct_to_pharmacy' && first && !isEligible)
      onChange({ channel: chosen, pharmacyId: first.facilityId });
    else onChange({ channel: chosen });
  };

  return (
    <>
      <RadioRows<string>
        label="Prescription Channeling (optional)"
        ticks
        options={channelsFor(partners)}
        value={channel ?? null}
        onChange={chooseChannel}
      />
      {channel !== 'open_partner_network' && listed.length > 0 && (
        <RadioRows
          label="Partner Pharmacy / Store"
          ticks
          options={listed.map(({ facilityId, name, isPatientPreferred, isPpmv }) => ({
            value: facilityId,
            label: dots(name, isPatientPreferred && '⭐ Preferred', isPpmv && 'PPMV'),
          }))}
          value={pharmacyId ?? null}
          onChange={(chosen) => onChange({ pharmacyId: chosen === pharmacyId ? null : chosen })}
        />
      )}
    </>
  );
}

const channelsFor = (partners: PartnerRoutingOption[]): Choice<RoutingChannel>[] => [
  {
    value: 'onboard_pharmacist_first',
    label: 'Onboard Pharmacist First',
    hint: 'Platform pharmacist reviews before checkout & Claim Code unlock',
  },
  {
    value: 'direct_to_pharmacy',
    label: 'Direct to Pharmacy',
    hint: partners.some(takesDirect)
      ? 'Skips platform review for A2-eligible partner pharmacy'
      : 'Requires A2-eligible Pharmacist + Admin or Superintendent pharmacy',
    disabled: partners.length > 0 && !partners.some(takesDirect),
  },
  {
    value: 'open_partner_network',
    label: 'Open Partner Network',
    hint: 'Patient gets Claim Code (RXC-...) after clearance to redeem anywhere',
  },
];
