import { useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { fieldsOf } from '@/core/base/readers';
import { plural } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Layers } from '@/ui/screens/Layers';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';

import type { OrderRow } from '../orders/orders';
import { FeePreview } from './FeePreview';
import { heedAllergies } from './heedAllergies';
import type { MedicationDraft } from './medicationDraft';
import { MedicationRows } from './MedicationRows';
import { type PartnerRoutingOption, usePartners } from './partners';
import { useTerms } from './platformFee';
import {
  isOverTheCounter,
  medicationsFault,
  namedRows,
  prescriptionRequest,
  type RefillPolicy,
  type RefillType,
  useSending,
} from './prescription';
import { withExampleDoses } from './regimens';
import { type Destination, resolveRouting, settled } from './routing';
import { RoutingSection } from './RoutingSection';
import { Toggle } from './Toggle';
import { BLANK, isTakenUp, useWritten, withDrafts, withRows, type Written } from './written';

interface PrescribeSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  patientId?: string;
  /** A prescription was created, or found to exist. */
  onPrescribed: (order: OrderRow) => void;
  /** The patient's, as the prescriber has seen them. */
  allergies: string[];
  /** Reads the orders again. */
  refresh?: () => unknown;
  initialMedications?: MedicationDraft[] | null;
  initialInstructions?: string;
  /** Whoever offers the drafts drops them: they were sent, or are not wanted. */
  onClearDraft?: () => void;
}

/** The e-prescription of an open consultation. What was written and not sent outlives a closed sheet. */
export function PrescribeSheet(props: PrescribeSheetProps) {
  const { visible, consultationId, patientId } = props;
  const { options } = usePartners(consultationId, patientId, visible);
  return visible && <Prescription key={`${consultationId}::${patientId}`} {...props} options={options} />;
}

function Prescription(props: PrescribeSheetProps & { options: PartnerRoutingOption[] }) {
  const { onClose, consultationId, onPrescribed, initialInstructions = '', onClearDraft, options } = props;
  const { allergies, refresh } = props;
  const drafts = props.initialMedications ?? [];
  const [kept, keep, sendKept] = useWritten(consultationId);
  const [begun, begin] = useState(kept);
  // Drafts that are taken away leave it as it is.
  const latest = (now: Written) => (now.drafts.length < begun.drafts.length ? begun : now);
  const offered = drafts.filter((draft) => !isTakenUp(begun, draft));
  if (offered.length) begin(withDrafts(latest(kept), offered, initialInstructions));
  const written = latest(kept);
  const { rows, instructions, policy } = written;
  const change = (changed: Partial<Written>) => keep((now) => ({ ...latest(now), ...changed }));
  const routing = settled(written.routing, options);
  const terms = useTerms(routing);
  const send = useSending(consultationId);
  const { run, busy } = useAction();
  const isLocked = busy();

  const [asked, setAsked] = useState('');
  /** The example may be what is meant: the next press sends it. */
  const askAboutExample = () => {
    const names = withExampleDoses(rows);
    setAsked(names);
    return names !== asked && names && `${names}: these are the example's doses. Write your own, or press again.`;
  };
  const submit = () => {
    const destination = resolveRouting(routing, options);
    const request = prescriptionRequest({ rows, instructions, policy, channel: routing.channel, destination, terms });
    const prescribe = async () => {
      const sent = await sendKept(() =>
        send(
          request,
          (body) => consultationsApi.prescribe(consultationId, body),
          (answer) => whereTo(destination, answer),
        ),
      );
      onClearDraft?.();
      return sent;
    };
    void run('prescribe', prescribe, {
      check: () => medicationsFault(rows) ?? destination.refusal ?? askAboutExample(),
      ok: ({ told }) => told,
      fail: 'Could not prescribe',
      step: heedAllergies(consultationId, allergies),
      refresh,
      then: ({ order }) => {
        onPrescribed(order);
        onClose();
      },
    });
  };

  const close = () => {
    // Choices alone are no draft: the next prescription would go where nobody has looked.
    if (!namedRows(rows).length && !instructions.trim()) keep(({ drafts: taken }) => ({ ...BLANK, drafts: taken }));
    onClose();
  };

  return (
    <Sheet visible onClose={close} title="New prescription" locked={isLocked}>
      <Layers gap="base">
        {drafts.length > 0 && (
          <Notice
            tone="info"
            text="✨ AI Draft Pre-fill Active"
            note={`${plural(drafts.length, 'drug')} auto-populated from management plan. Fully editable before sending.`}
            button={onClearDraft && { label: 'Clear', onPress: onClearDraft }}
          />
        )}
        <MedicationRows
          rows={rows}
          allergies={allergies}
          edit={(edited) => keep((now) => withRows(latest(now), edited(latest(now).rows)))}
          full
        />
        <Input
          label="Instructions for patient"
          multiline
          value={instructions}
          onChangeText={(text) => change({ instructions: text })}
        />
        <RoutingSection routing={routing} options={options} onChange={(chosen) => change({ routing: chosen })} />
        <Refills
          policy={policy}
          isOtc={isOverTheCounter(rows, policy)}
          onChange={(chosen) => change({ policy: chosen })}
        />
        <FeePreview rows={rows} terms={terms} />
        <Button label="Send prescription" size="lg" loading={busy()} onPress={submit} />
      </Layers>
    </Sheet>
  );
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
