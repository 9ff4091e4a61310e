import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';

import { REFERRAL_URGENCIES, type ReferralUrgency, useNetworkFacilities } from '../referrals/network';
import type { ReferralChoice } from './handoff';

/** Type and text only steer the search. */
interface ReferralForm extends ReferralChoice {
  type: string;
  wanted: string;
  facilityName: string;
}

export const NO_REFERRAL: ReferralForm = {
  type: 'hospital',
  wanted: '',
  facilityId: null,
  facilityName: '',
  specialty: '',
  reason: '',
  urgency: 'routine',
};

const TYPES = [
  { value: 'hospital', label: 'Hospital' },
  { value: 'clinic', label: 'Clinic' },
  { value: 'laboratory', label: 'Diagnostic Lab' },
  { value: 'pharmacy', label: 'Pharmacy' },
];

export function ReferralHandoff({ form, onChange }: { form: ReferralForm; onChange: (form: ReferralForm) => void }) {
  const { facilities } = useNetworkFacilities(form.type, form.wanted, 8);
  const change = (changed: Partial<ReferralForm>) => onChange({ ...form, ...changed });
  const hits = facilities.slice(0, 4).map(({ facilityId, name }) => ({ value: facilityId, label: name }));
  // The referral goes to the chosen facility whatever is searched for since: so it stays in sight.
  const lost = hits.some(({ value }) => value === form.facilityId) ? null : form.facilityId;
  const offered = lost ? [{ value: lost, label: form.facilityName }, ...hits] : hits;
  const choose = (facilityId: string | null) =>
    change({ facilityId, facilityName: offered.find(({ value }) => value === facilityId)?.label ?? '' });

  return (
    <>
      <Choices
        label="Facility type"
        hideLabel
        options={TYPES}
        value={form.type}
        onChange={(type: string) => change({ type, facilityId: null })}
      />
      <Input
        label="Search network facility (optional)"
        placeholder="Search partner facilities"
        autoCorrect={false}
        value={form.wanted}
        onChangeText={(wanted) => change({ wanted })}
      />
      {offered.length > 0 && (
        <Choices
          label="Partner facility"
          hideLabel
          clearable
          options={offered}
          value={form.facilityId}
          onChange={choose}
        />
      )}
      <Input
        label="Specialty / Focus"
        placeholder="Cardiology / Diagnostic Lab"
        value={form.specialty}
        onChangeText={(specialty) => change({ specialty })}
      />
      <Choices
        label="Urgency"
        options={REFERRAL_URGENCIES}
        value={form.urgency}
        onChange={(urgency: ReferralUrgency) => change({ urgency })}
      />
      <Input label="Reason (optional)" multiline value={form.reason} onChangeText={(reason) => change({ reason })} />
    </>
  );
}
