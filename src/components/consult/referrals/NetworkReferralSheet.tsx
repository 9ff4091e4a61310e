import { useState } from 'react';

import { referralMarketplaceApi } from '@/core/api/endpoints/referrals';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { useClosed } from '@/ui/sending/useClosed';
import { useDraft, withoutSent } from '@/ui/sending/useDraft';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Text } from '@/ui/Text';

import {
  NETWORK_TARGET_TYPES,
  type NetworkFacility,
  REFERRAL_SPECIALTIES,
  REFERRAL_URGENCIES,
  type ReferralUrgency,
} from './network';
import { PartnerList } from './PartnerList';
import {
  type KnownPatient,
  type NamedPatient,
  namedPatient,
  PatientEntry,
  patientFault,
  patientFields,
} from './PatientEntry';

interface NetworkReferralSheetProps extends KnownPatient {
  visible: boolean;
  onClose: () => void;
  /** The referring facility or practice. */
  facilityId?: string;
  onCreated?: (referral: unknown) => void;
}

interface Destination {
  target: (typeof NETWORK_TARGET_TYPES)[number];
  partnerText: string;
  partner: NetworkFacility | null;
  specialty: string;
  urgency: ReferralUrgency;
}

const [LABORATORY] = NETWORK_TARGET_TYPES;
const FIRST_DESTINATION: Destination = {
  target: LABORATORY,
  partnerText: '',
  partner: null,
  specialty: LABORATORY.specialty,
  urgency: 'routine',
};

/** What is written of a patient stays with them. */
interface Written {
  /** Where the screen behind names nobody. */
  patient?: NamedPatient;
  reason: string;
  clinicalSummary: string;
}

const NOTHING_WRITTEN: Written = { reason: '', clinicalSummary: '' };

/** Refers a patient to a partner facility or, with none chosen, to whichever takes it up. */
export function NetworkReferralSheet(props: NetworkReferralSheetProps) {
  // It outlives an opening: the next patient often goes to the same place.
  const [destination, setDestination] = useState(FIRST_DESTINATION);
  const change = (changed: Partial<Destination>) => setDestination((now) => ({ ...now, ...changed }));
  return props.visible && <Referral key={props.patientId} {...props} destination={destination} change={change} />;
}

interface ReferralProps extends NetworkReferralSheetProps {
  destination: Destination;
  change: (changed: Partial<Destination>) => void;
}

function Referral(props: ReferralProps) {
  const { onClose, facilityId, patientId = '', onCreated, destination, change } = props;
  const { target, partner, specialty, urgency } = destination;
  const subject = `network referral ${patientId}`;
  const [written, setWritten, send, { lost, isOpen }] = useDraft(subject, NOTHING_WRITTEN);
  // Who is only chosen in here is another one the next time.
  useClosed(patientId ? undefined : subject, () => setWritten((isOpen() && lost) || NOTHING_WRITTEN));
  const write = (changed: Partial<Written>) => setWritten((now) => ({ ...now, ...changed }));
  const { patient = namedPatient(props), reason, clinicalSummary } = written;
  /** What may have arrived for one patient is there again, but doesn't go along with another. */
  const choose = (chosen: NamedPatient) => {
    const isAnother = chosen.id !== patient.id || chosen.name !== patient.name;
    write({ ...(isAnother && lost && withoutSent(written, lost, NOTHING_WRITTEN)), patient: chosen });
  };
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
      specialty: specialty.trim() || undefined,
      urgency,
      reason: reason.trim(),
      clinicalSummary: clinicalSummary.trim() || undefined,
    };
    void run('refer', () => send(() => referralMarketplaceApi.create(referral)), {
      check: () => (referral.reason ? patientFault(patient) : 'Enter the clinical reason for this referral'),
      ok: partner ? `Referral sent to ${partner.name}` : 'Network referral sent',
      fail: 'Could not create network referral',
      buzz: 'success',
      then: (created) => {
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
      {!patientId && (
        <Text variant="label" muted>
          Patient
        </Text>
      )}
      <PatientEntry
        patient={patient}
        onChange={choose}
        isKnown={!!patientId}
        search={
          hasRegister && { facilityId, label: 'Find registered patient', placeholder: 'Search by name, phone or MRN' }
        }
        unregistered={{ name: 'Patient full name', phone: 'Patient phone' }}
      />
      <Input
        label={`Select network ${target.label} (optional)`}
        placeholder="Search partner facilities by name or city"
        autoCorrect={false}
        value={destination.partnerText}
        onChangeText={(partnerText) => change({ partnerText })}
      />
      <PartnerList
        type={target.value}
        wanted={destination.partnerText}
        chosen={partner}
        onChoose={(chosen) => change({ partner: chosen })}
      />
      <Input
        label="Specialty / Service focus"
        placeholder="e.g. Diagnostic Laboratory"
        value={specialty}
        onChangeText={(text) => change({ specialty: text })}
      />
      <Choices
        label="Common specialties"
        hideLabel
        oneLine
        options={REFERRAL_SPECIALTIES.map((name) => ({ value: name, label: name }))}
        value={specialty}
        onChange={(name: string) => change({ specialty: name })}
      />
      <Choices
        label="Urgency"
        options={REFERRAL_URGENCIES}
        value={urgency}
        onChange={(chosen: ReferralUrgency) => change({ urgency: chosen })}
      />
      <Input
        label="Reason for referral"
        placeholder="e.g. Fasting lipid panel + malaria microscopy, or cardiology evaluation"
        multiline
        value={reason}
        onChangeText={(text) => write({ reason: text })}
      />
      <Input
        label="Clinical summary (optional)"
        placeholder="Relevant vitals, allergies or examination findings"
        multiline
        value={clinicalSummary}
        onChangeText={(text) => write({ clinicalSummary: text })}
      />
    </ConfirmSheet>
  );
}
