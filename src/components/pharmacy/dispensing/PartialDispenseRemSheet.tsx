import { useState } from 'react';

import type { PartialDispenseRequest } from '@/core/api/endpoints/pharmacy';
import type { Prescription, PrescriptionLine } from '@/core/rules/clinical/prescription';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { PartnerPharmacy } from '../partners';
import { ChangedNotice } from '../prescription/notices';
import { isUnanswered } from './dispense';
import {
  buildPartialDispensePayload,
  buildProPartialRemLines,
  computeProPartialRemPreview,
  namesakeOf,
  type PartialDispenseLine,
  validateProPartialQty,
} from './partial';
import { OPEN_WALK_IN, RestOffer } from './RestOffer';
import { isCounted } from './selection';
import { Stepper } from './Stepper';
import { useLineEdits } from './useSelection';

interface PartialDispenseRemSheetProps {
  prescription: Pick<Prescription, 'id' | 'number' | 'patientName' | 'workflowStatus' | 'medications'>;
  initialMedications: (PrescriptionLine & { subNote?: string })[];
  initialQtyOverrides?: number[];
  pharmacies: PartnerPharmacy[];
  submitting: boolean;
  /** Given while a try has had no answer: it may have been recorded, and can only go out again as it was. */
  onSendAgain?: () => void;
  /** The owner sends it, tells the outcome, and takes the sheet away. */
  onSubmitPartialDispense: (request: PartialDispenseRequest) => void;
  onClose: () => void;
}

type Line = PartialDispenseLine & { error?: string };

/** What goes out now, then what that leaves, of the prescription as it is now. Mounted for each opening. */
export function PartialDispenseRemSheet(props: PartialDispenseRemSheetProps) {
  const { prescription: rx, pharmacies, submitting, onSendAgain, onSubmitPartialDispense, onClose } = props;
  const { of, edits, edit, isOutdated } = useLineEdits<Partial<Line>>(props.initialMedications);
  const lines: Line[] = buildProPartialRemLines(props.initialMedications, props.initialQtyOverrides).map(
    (line, place) => ({ ...line, ...edits[place] }),
  );
  // A preview holds for the quantities that it was made of.
  const [previewed, setPreviewed] = useState<string>();
  const step = previewed === of ? 2 : 1;
  const namesake = namesakeOf(lines);
  const [typed, setRest] = useState(OPEN_WALK_IN);
  // Without a workflow the prescription closes with its first part: the rest could not be had any more.
  const closesWithPart = !rx.workflowStatus;
  const target = pharmacies.find(({ transferId }) => transferId === typed.targetPharmacyId);
  const rest = { ...typed, targetPharmacyId: target?.transferId ?? '' };
  const preview = computeProPartialRemPreview(rx, lines, rest.transferRemainder);
  const confirm = () => onSubmitPartialDispense(buildPartialDispensePayload(lines, rest));

  return (
    <Sheet visible title="Partial Dispense (-REM)" locked={submitting} page={String(step)} onClose={onClose}>
      <Stack>
        <Text variant="label" muted>
          {dots(`Rx ${rx.number ?? `#${rx.id.slice(0, 8)}`}`, rx.patientName ?? 'Patient')}
        </Text>
        <Row wrap>
          <StatusBadge
            label="Step 1 of 2 · Qty Dispensed Now"
            tone={step === 1 ? 'info' : 'neutral'}
            dot={step === 1}
          />
          <StatusBadge
            label="Step 2 of 2 · -REM Preview & Confirm"
            tone={step === 2 ? 'info' : 'neutral'}
            dot={step === 2}
          />
        </Row>
        {onSendAgain && (
          <>
            <Notice
              tone="warning"
              text="No answer came: this may have been recorded"
              note="Send it again as it is, and it is recorded once. To hand over something else, close this and look at the quantities first."
            />
            <Button label="Confirm -REM Dispense" loading={submitting} onPress={onSendAgain} />
          </>
        )}
        {!onSendAgain && step === 1 && (
          <>
            {isUnanswered(rx) && (
              <Notice
                tone="warning"
                text="A dispense got no answer, and isn't on this prescription so far"
                note="Enter what you hand over now. It is sent only if nothing else has been recorded by then."
              />
            )}
            {(isOutdated || previewed !== undefined) && <ChangedNotice />}
            <Caption text="Enter the quantity dispensed now for each medication line (validated against remaining prescribed quantity)." />
            {lines.map((line, place) => (
              // With its quantities, what is half typed of them starts over, too.
              <QuantityCard key={`${place} ${of}`} line={line} onChange={(to) => edit(place, to)} />
            ))}
            {!!namesake && (
              <Notice
                tone="danger"
                text={`“${namesake}” stands here more than once`}
                note="A part can't say which of them was handed over. Leave them at 0, or dispense the whole prescription."
              />
            )}
            <Button
              label="Next: Preview -REM Balance →"
              disabled={!preview.canAdvance || !!namesake || lines.some(({ error }) => error)}
              onPress={() => setPreviewed(of)}
            />
          </>
        )}
        {!onSendAgain && step === 2 && (
          <>
            <RestOffer
              preview={preview}
              pharmacies={pharmacies}
              isLast={closesWithPart}
              rest={rest}
              onChange={(to) => setRest((now) => ({ ...now, ...to }))}
            />
            <Button label="Confirm -REM Dispense" loading={submitting} onPress={confirm} />
            <Button label="← Back" variant="ghost" disabled={submitting} onPress={() => setPreviewed(undefined)} />
          </>
        )}
      </Stack>
    </Sheet>
  );
}

function QuantityCard({ line, onChange }: { line: Line; onChange: (change: Partial<Line>) => void }) {
  const { name, dosage, prescribedQty, priorDispensedQty, maxQuantity, qty, error, subNote } = line;
  const hasLimit = isCounted(maxQuantity);
  // Shown as typed until the field is left: with its point swallowed key by key, "1.5" would become 15.
  const [draft, setDraft] = useState<string>();
  const enter = (typed: string | number) => {
    const checked = validateProPartialQty(typed, maxQuantity);
    const isCutDown = checked.error && checked.clamped > 0;
    setDraft(typeof typed === 'string' && !isCutDown ? typed : undefined);
    onChange({ qty: checked.clamped, error: checked.error });
  };
  return (
    <Card gap="sm" elevation="none">
      <CardHead
        title={name}
        caption={[
          dosage,
          hasLimit
            ? `Prescribed: ${prescribedQty} · Prior: ${priorDispensedQty} · Remaining: ${maxQuantity}`
            : `No quantity was prescribed: count it by the course · Prior: ${priorDispensedQty}`,
        ]}
      />
      <Row gap="md">
        <Stepper name={name} value={qty} max={maxQuantity} onChange={enter}>
          <Stack grow>
            <Input
              aria-label={`Quantity of ${name}`}
              keyboardType="number-pad"
              selectTextOnFocus
              value={draft ?? String(qty)}
              onChangeText={enter}
              onBlur={() => setDraft(undefined)}
            />
          </Stack>
        </Stepper>
        {hasLimit && <Text variant="label" muted>{`of ${maxQuantity}`}</Text>}
      </Row>
      <Caption tone="danger" role="alert" text={error} />
      <Input
        label="Substitution note (optional)"
        value={subNote}
        onChangeText={(typed) => onChange({ subNote: typed })}
      />
    </Card>
  );
}
