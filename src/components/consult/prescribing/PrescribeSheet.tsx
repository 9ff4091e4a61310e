import { useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { fieldsOf } from '@/core/base/readers';
import { plural } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/Choices';
import { Input } from '@/ui/Input';
import { Layers } from '@/ui/Layers';
import { Notice } from '@/ui/Notice';
import { Sheet } from '@/ui/Sheet';
import { useAction } from '@/ui/useAction';

import type { OrderRow } from '../orders/orders';
import { FeePreview } from './FeePreview';
import type { MedicationDraft } from './medicationDraft';
import { blankRow, rowOfDraft } from './medicationRow';
import { MedicationRows } from './MedicationRows';
import { type PartnerRoutingOption, usePartners } from './partners';
import { useTerms } from './platformFee';
import {
  isOverTheCounter,
  medicationsFault,
  prescriptionRequest,
  type RefillPolicy,
  type RefillType,
  useSending,
} from './prescription';
import { type Destination, FIRST_ROUTING, resolveRouting, settled } from './routing';
import { RoutingSection } from './RoutingSection';
import { Toggle } from './Toggle';

interface PrescribeSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  patientId?: string;
  /** A prescription was created, or found to exist. */
  onPrescribed: (order: OrderRow) => void;
  /** Reads the orders again. */
  refresh?: () => unknown;
  initialMedications?: MedicationDraft[] | null;
  initialInstructions?: string;
  onClearDraft?: () => void;
}

/** The e-prescription of an open consultation. Every opening starts anew, from the drafts if there are any. */
export function PrescribeSheet(props: PrescribeSheetProps) {
  const { visible, consultationId, patientId } = props;
  const { options } = usePartners(consultationId, patientId, visible);
  return visible && <Prescription key={`${consultationId}::${patientId}`} {...props} options={options} />;
}

function Prescription(props: PrescribeSheetProps & { options: PartnerRoutingOption[] }) {
  const { onClose, consultationId, onPrescribed, refresh, initialInstructions, onClearDraft, options } = props;
  const drafts = props.initialMedications ?? [];
  const [rows, setRows] = useState([blankRow()]);
  const [instructions, setInstructions] = useState('');
  const [policy, setPolicy] = useState<RefillPolicy>({ type: 'one_time', count: '1' });
  const [chosen, setRouting] = useState(FIRST_ROUTING);
  const routing = settled(chosen, options);
  const terms = useTerms(routing);
  const send = useSending();
  const { run, busy } = useAction();
  const isLocked = busy();

  // New drafts replace the rows; drafts that are taken away leave them as they are.
  const offered = JSON.stringify([drafts, initialInstructions]);
  const [taken, setTaken] = useState('');
  if (offered !== taken) {
    setTaken(offered);
    if (drafts.length) {
      setRows(drafts.map(rowOfDraft));
      setInstructions(initialInstructions || instructions);
      setPolicy(policyOfDrafts(drafts, policy));
    }
  }

  const submit = () => {
    const destination = resolveRouting(routing, options);
    const request = prescriptionRequest({ rows, instructions, policy, channel: routing.channel, destination, terms });
    const prescribe = () =>
      send(
        request,
        (body) => consultationsApi.prescribe(consultationId, body),
        (answer) => whereTo(destination, answer),
      );
    void run('prescribe', prescribe, {
      check: () => medicationsFault(rows) ?? destination.refusal,
      ok: ({ told }) => told,
      fail: 'Could not prescribe',
      refresh,
      then: ({ order }) => {
        onPrescribed(order);
        onClose();
      },
    });
  };

  return (
    <Sheet visible onClose={onClose} title="New prescription" locked={isLocked}>
      <Layers gap="base">
        {drafts.length > 0 && (
          <Notice
            tone="info"
            text="✨ AI Draft Pre-fill Active"
            note={`${plural(drafts.length, 'drug')} auto-populated from management plan. Fully editable before sending.`}
            button={onClearDraft && { label: 'Clear', onPress: onClearDraft }}
          />
        )}
        <MedicationRows rows={rows} setRows={setRows} full />
        <Input label="Instructions for patient" multiline value={instructions} onChangeText={setInstructions} />
        <RoutingSection routing={routing} options={options} onChange={setRouting} />
        <Refills policy={policy} isOtc={isOverTheCounter(rows, policy)} onChange={setPolicy} />
        <FeePreview rows={rows} terms={terms} />
        <Button label="Send prescription" size="lg" loading={busy()} onPress={submit} />
      </Layers>
    </Sheet>
  );
}

/** The policy holds for every line, so endless refills are proposed only if each of them is taken as needed. */
function policyOfDrafts(drafts: MedicationDraft[], policy: RefillPolicy): RefillPolicy {
  const [type = policy.type, ...others] = new Set(drafts.map(({ refillType }) => refillType ?? policy.type));
  return { type: others.length ? 'one_time' : type, count: drafts[0]?.refillsAllowed ?? policy.count };
}

function whereTo({ isStraightToPatient }: Destination, answer: unknown): string {
  if (isStraightToPatient) return 'Prescription sent straight to patient — ready for their licensed pharmacist';
  return fieldsOf(answer).workflowStatus === 'sent_to_local_pharmacy'
    ? 'Prescription sent directly to licensed site pharmacy for dispensing'
    : 'Submitted to Quenmara Central Pharmacist to review & coordinate with PPMV';
}

const REFILL_TYPES = [
  { value: 'one_time', label: 'One-Time (0)' },
  { value: 'fixed', label: 'Fixed Refills' },
  { value: 'continuous_prn', label: 'Continuous PRN' },
] as const;

interface RefillsProps {
  policy: RefillPolicy;
  isOtc: boolean;
  onChange: (policy: RefillPolicy) => void;
}

const Refills = ({ policy, isOtc, onChange }: RefillsProps) => (
  <Card elevation="none" gap="md">
    <Choices
      label="Refill Policy"
      options={REFILL_TYPES}
      value={policy.type}
      onChange={(type: RefillType) => onChange({ ...policy, type })}
    />
    {policy.type === 'fixed' && (
      <Input
        label="Allowed Refill Count"
        placeholder="e.g. 2"
        keyboardType="numeric"
        value={policy.count}
        onChangeText={(count) => onChange({ ...policy, count })}
      />
    )}
    <Toggle
      isOn={isOtc}
      on="Entire Prescription is OTC (Bypass Review)"
      off="Standard Review (POM)"
      onChange={(pressed) => onChange({ ...policy, isOtc: pressed })}
    />
  </Card>
);
