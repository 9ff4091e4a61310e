import { useState } from 'react';

import { referralMarketplaceApi } from '@/core/api/endpoints/referrals';
import { Choices } from '@/ui/Choices';
import { ConfirmSheet } from '@/ui/ConfirmSheet';
import { Input } from '@/ui/Input';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';

import {
  NETWORK_TARGET_TYPES,
  type NetworkFacility,
  REFERRAL_SPECIALTIES,
  REFERRAL_URGENCIES,
  type ReferralUrgency,
} from './network';
import { PartnerList } from './PartnerList';
import { type KnownPatient, namedPatient, PatientEntry, patientFault, patientFields } from './PatientEntry';

interface NetworkReferralSheetProps extends KnownPatient {
  visible: boolean;
  onClose: () => void;
  /** The referring facility or practice. */
  facilityId?: string;
  onCreated?: (referral: unknown) => void;
}

interface Draft {
  target: (typeof NETWORK_TARGET_TYPES)[number];
  partnerText: string;
  partner: NetworkFacility | null;
  specialty: string;
  urgency: ReferralUrgency;
  reason: string;
  clinicalSummary: string;
}

const [LABORATORY] = NETWORK_TARGET_TYPES;
const NOTHING_CLINICAL = { reason: '', clinicalSummary: '' };
const FIRST_DRAFT: Draft = {
  target: LABORATORY,
  partnerText: '',
  partner: null,
  specialty: LABORATORY.specialty,
  urgency: 'routine',
  ...NOTHING_CLINICAL,
};

/** Refers a patient to a partner facility or, with none chosen, to whichever takes it up. */
export function NetworkReferralSheet(props: NetworkReferralSheetProps) {
  const { visible, patientId = '', patientName, patientPhone } = props;
  const [draft, setDraft] = useState(FIRST_DRAFT);
  const change = (changed: Partial<Draft>) => setDraft((now) => ({ ...now, ...changed }));

  // The destination outlives an opening; what was written of a patient only when the same one is named again.
  const [last, setLast] = useState({ visible: false, patientId: '' });
  if (visible !== last.visible || (visible && patientId !== last.patientId)) {
    setLast({ visible, patientId: visible ? patientId : last.patientId });
    if (visible && (!patientId || patientId !== last.patientId)) change(NOTHING_CLINICAL);
  }

  const scope = JSON.stringify([patientId, patientName, patientPhone]);
  return visible && <Referral key={scope} {...props} draft={draft} change={change} />;
}

function Referral(props: NetworkReferralSheetProps & { draft: Draft; change: (changed: Partial<Draft>) => void }) {
  const { onClose, facilityId, onCreated, draft, change } = props;
  const { target, partner } = draft;
  const [patient, setPatient] = useState(namedPatient(props));
  const { run, busy } = useAction();
  // A private practice has no register to search.
  const hasRegister = !!facilityId && !facilityId.startsWith('pp_');

  const chooseTarget = (type: string) => {
    const chosen = NETWORK_TARGET_TYPES.find(({ value }) => value === type) ?? target;
    change({ target: chosen, partner: null, specialty: chosen.specialty });
  };

  const submit = () => {
    const referral = {
      fromFacilityId: facilityId || undefined,
      ...patientFields(patient),
      toFacilityId: partner?.facilityId ?? null,
      toFacilityName: partner?.name ?? null,
      targetType: target.value,
      specialty: draft.specialty.trim() || undefined,
      urgency: draft.urgency,
      reason: draft.reason.trim(),
      clinicalSummary: draft.clinicalSummary.trim() || undefined,
    };
    void run('refer', () => referralMarketplaceApi.create(referral), {
      on: referral,
      check: () => (referral.reason ? patientFault(patient) : 'Enter the clinical reason for this referral'),
      ok: partner ? `Referral sent to ${partner.name}` : 'Network referral sent',
      fail: 'Could not create network referral',
      buzz: 'success',
      then: (created) => {
        change(NOTHING_CLINICAL);
        onCreated?.(created);
        onClose();
      },
    });
  };

  return (
    <ConfirmSheet
      visible
      title="Refer to Quenmara Network"
      text="Send a direct clinical referral to any verified laboratory, pharmacy, clinic, or hospital on Quenmara."
      verb="Send Network Referral"
      busy={busy()}
      onConfirm={submit}
      onClose={onClose}
    >
      <Choices<string>
        label="Destination type"
        options={NETWORK_TARGET_TYPES}
        value={target.value}
        onChange={chooseTarget}
      />
      {!props.patientId && (
        <Text variant="label" muted>
          Patient
        </Text>
      )}
      <PatientEntry
        patient={patient}
        onChange={setPatient}
        isKnown={!!props.patientId}
        search={
          hasRegister && { facilityId, label: 'Find registered patient', placeholder: 'Search by name, phone or MRN' }
        }
        unregistered={{ name: 'Patient full name', phone: 'Patient phone' }}
      />
      <Input
        label={`Select network ${target.label} (optional)`}
        placeholder="Search partner facilities by name or city"
        autoCorrect={false}
        value={draft.partnerText}
        onChangeText={(partnerText) => change({ partnerText })}
      />
      <PartnerList
        type={target.value}
        wanted={draft.partnerText}
        chosen={partner}
        onChoose={(chosen) => change({ partner: chosen })}
      />
      <Input
        label="Specialty / Service focus"
        placeholder="e.g. Diagnostic Laboratory"
        value={draft.specialty}
        onChangeText={(specialty) => change({ specialty })}
      />
      <Choices
        label="Common specialties"
        hideLabel
        oneLine
        options={REFERRAL_SPECIALTIES.map((name) => ({ value: name, label: name }))}
        value={draft.specialty}
        onChange={(specialty: string) => change({ specialty })}
      />
      <Choices
        label="Urgency"
        options={REFERRAL_URGENCIES}
        value={draft.urgency}
        onChange={(urgency: ReferralUrgency) => change({ urgency })}
      />
      <Input
        label="Reason for referral"
        placeholder="e.g. Fasting lipid panel + malaria microscopy, or cardiology evaluation"
        multiline
        value={draft.reason}
        onChangeText={(reason) => change({ reason })}
      />
      <Input
        label="Clinical summary (optional)"
        placeholder="Relevant vitals, allergies or examination findings"
        multiline
        value={draft.clinicalSummary}
        onChangeText={(clinicalSummary) => change({ clinicalSummary })}
      />
    </ConfirmSheet>
  );
}
