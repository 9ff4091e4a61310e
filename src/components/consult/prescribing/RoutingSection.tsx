import type { Choice } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Notice } from '@/ui/Notice';
import { Stack } from '@/ui/Stack';

import { type PartnerRoutingOption, type RoutingChannel, takesDirect } from './partners';
import { firstEligible, goesThroughSite, PATIENTS_OWN, type Routing, withChannel, withSite } from './routing';

interface RoutingSectionProps {
  routing: Routing;
  options: PartnerRoutingOption[];
  onChange: (routing: Routing) => void;
}

/** Where a new prescription goes, and who reviews it on the way. */
export const RoutingSection = ({ routing, options, onChange }: RoutingSectionProps) => (
  <Stack>
    <RadioRows
      label="Prescription Channeling"
      ticks
      options={channelsFor(options).map((channel) => ({ ...channel, testID: `rx-channel-${channel.value}` }))}
      value={routing.channel}
      onChange={(channel) => onChange(withChannel(routing, channel, options))}
    />
    {routing.channel === 'open_partner_network' ? (
      <Notice
        tone="success"
        text="Closed-Loop Walk-In Claim Code: Once cleared by an onboard pharmacist, the patient receives a single RXC-XXXX-XXXX code usable at any partner pharmacy (drug names stay hidden until dispensed & paid)."
      />
    ) : (
      <Sites routing={routing} options={options} onChange={onChange} />
    )}
  </Stack>
);

function Sites({ routing, options, onChange }: RoutingSectionProps) {
  const isDirect = routing.channel === 'direct_to_pharmacy';
  const builtIn = isDirect ? [DIRECT_TO_PATIENT, OWN_PHARMACY] : [DIRECT_TO_PATIENT, OWN_STORE, OWN_PHARMACY, ANY_SITE];
  const sites = options.length ? (isDirect ? options.filter(takesDirect) : options).map(siteOf) : builtIn;
  return (
    <>
      <RadioRows
        label={isDirect ? 'A2-Eligible Partner Pharmacy' : 'Dispensing site (PPMV or Licensed Pharmacy)'}
        ticks
        options={sites}
        value={routing.siteId}
        onChange={(siteId) => onChange(withSite(routing, siteId))}
      />
      {!sites.length && (
        <Notice
          tone="danger"
          text="No A2-eligible licensed pharmacy found for Direct-to-Pharmacy. Switch to Onboard Pharmacist Review First or Open Partner Network."
        />
      )}
      {goesThroughSite(routing) && (
        <Input
          label="Route to pharmacy (optional ID)"
          autoCapitalize="none"
          autoCorrect={false}
          value={routing.siteId}
          onChangeText={(siteId) => onChange({ ...routing, siteId })}
        />
      )}
    </>
  );
}

function channelsFor(options: PartnerRoutingOption[]): Choice<RoutingChannel>[] {
  const eligible = firstEligible(options);
  const staff = eligible?.isSuperintendent ? 'Superintendent Pharmacist Owner' : 'Pharmacist + Admin';
  const lacking =
    options[0]?.refusalReason ?? 'Requires active Pharmacist + Admin OR verified PCN Superintendent Pharmacist';
  return [
    {
      value: 'onboard_pharmacist_first',
      label: '1. Onboard Pharmacist Review First',
      hint: 'Quenmara Pharmacist performs safety review before patient checkout & Partner Pharmacy Claim Code unlock.',
    },
    {
      value: 'direct_to_pharmacy',
      label: "2. Direct to Patient's Partner Pharmacy",
      hint: eligible ? `Eligible: ${eligible.name} (${staff})` : lacking,
      disabled: options.length > 0 && !eligible,
    },
    {
      value: 'open_partner_network',
      label: '3. Open Partner Network (Walk-In Claim Code)',
      hint: 'Issues a closed-loop RXC Claim Code after pharmacist clearance; patient buys at any partner pharmacy (drugs hidden until dispensed & paid).',
    },
  ];
}

const STORE_BADGE = 'PPMV · Central Pharmacist Review';

function siteOf(option: PartnerRoutingOption): Choice<string> {
  const eligible = `${option.isSuperintendent ? 'Superintendent Pharmacist' : 'Pharmacist + Admin'} · Direct Eligible`;
  const reviewed = option.refusalReason ?? (option.isPpmv ? STORE_BADGE : 'Onboard Pharmacist Review Required');
  return { value: option.facilityId, label: option.name, hint: option.isDirectEligible ? eligible : reviewed };
}

// Offered when the server names no partner.
const DIRECT_TO_PATIENT = {
  value: PATIENTS_OWN,
  label: "Direct to Patient (Patient's Pharmacy Has a Pharmacist)",
  hint: 'Skips Quenmara Pharmacist Review · Immediate QR & 6-Digit PIN',
};
const OWN_STORE = { value: 'quenmara_ppmv', label: 'Quenmara PPMV Medicine Store', hint: STORE_BADGE };
const OWN_PHARMACY = {
  value: 'quenmara_pharmacy',
  label: 'Quenmara Pharmacy',
  hint: 'Licensed Pharmacist on Site · Direct',
};
const ANY_SITE = {
  value: '',
  label: 'Any Site (Central Pharmacist Coordinates)',
  hint: 'Central Review & Site Routing',
};
