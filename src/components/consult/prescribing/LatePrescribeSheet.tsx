import { consultationsApi } from '@/core/api/endpoints/consultations';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { Layers } from '@/ui/screens/Layers';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { compact } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';

import type { OrderRow } from '../orders/orders';
import { heedAllergies } from './heedAllergies';
import type { MedicationDraft } from './medicationDraft';
import { MedicationRows } from './MedicationRows';
import { medicationLine, medicationsFault, namedRows, straightToPatient, useSending } from './prescription';
import { Toggle } from './Toggle';
import { unlisted } from './useUnsentPrescription';
import { BLANK as NOTHING_WRITTEN, isTakenUp, useWritten, withDrafts, type Written } from './written';

interface LatePrescribeSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  /** A prescription was added, or found to exist. */
  onPrescribed: (order: OrderRow) => void;
  /** The patient's, as the prescriber has seen them. */
  allergies: string[];
  /** Reads the orders again. */
  refresh?: () => unknown;
  /** The visit's prescriptions as they are listed. */
  listed?: OrderRow[];
  /** Proposed while the visit was open; whoever offers them drops them once they were sent. */
  initialMedications?: MedicationDraft[];
  onClearDraft?: () => void;
}

const BLANK = { isDirect: false, reason: '', pharmacyId: '' };

type Typed = Partial<typeof BLANK & Pick<Written, 'rows' | 'instructions'>>;

const NOTHING_TYPED: Typed = {};

/** A prescription for a consultation that is over, which needs a reason. */
export function LatePrescribeSheet(props: LatePrescribeSheetProps) {
  return props.visible && <LatePrescription key={props.consultationId} {...props} />;
}

function LatePrescription(props: LatePrescribeSheetProps) {
  const { onClose, consultationId, onPrescribed, refresh, onClearDraft } = props;
  const { allergies, listed = [], initialMedications = [] } = props;
  // What was proposed or written before a colleague ended the visit goes on here.
  const [kept, keep] = useWritten(consultationId);
  const proposed = initialMedications.filter((draft) => !isTakenUp(kept, draft));
  const { rows: all, instructions: told } = proposed.length ? withDrafts(kept, proposed, '') : kept;
  const unsent = unlisted(all, listed);
  const begun = unsent.length ? unsent : NOTHING_WRITTEN.rows;
  const [typed, write, sendTyped] = useSheetDraft(`late prescription ${consultationId}`, NOTHING_TYPED);
  const { rows, isDirect, ...fields } = { ...BLANK, rows: begun, instructions: told, ...typed };
  const change = (changed: Typed) => write((now) => ({ ...now, ...changed }));
  const bind = (name: keyof typeof fields) => ({
    value: fields[name],
    onChangeText: (text: string) => change({ [name]: text }),
  });
  const send = useSending(consultationId);
  const { run, busy } = useAction();
  const isLocked = busy();

  const submit = () => {
    const { pharmacyId, instructions, reason = '' } = compact<typeof fields>(fields);
    const request = {
      medications: namedRows(rows).map(medicationLine),
      instructions,
      reason,
      ...(isDirect ? straightToPatient : { pharmacyId }),
    };
    const added = isDirect ? 'Late prescription sent straight to patient' : 'Late prescription added';
    const prescribe = () =>
      send(
        request,
        (body) => consultationsApi.latePrescribe(consultationId, body),
        () => added,
      );
    const sendAll = async () => {
      const sent = await sendTyped(prescribe);
      keep(NOTHING_WRITTEN);
      onClearDraft?.();
      return sent;
    };
    void run('prescribe', sendAll, {
      check: () => (reason ? medicationsFault(rows) : 'A reason for the late prescription is required'),
      ok: ({ told }) => told,
      fail: 'Could not add late prescription',
      step: heedAllergies(consultationId, allergies),
      refresh,
      then: ({ order }) => {
        onPrescribed(order);
        onClose();
      },
    });
  };

  return (
    <Sheet visible onClose={onClose} title="Add late prescription" locked={isLocked}>
      <Layers>
        <Input
          label="Reason for late prescription *"
          placeholder="e.g. Patient followed up with worsening symptoms"
          multiline
          {...bind('reason')}
        />
        <MedicationRows
          rows={rows}
          allergies={allergies}
          edit={(edited) => write((now) => ({ ...now, rows: edited(now.rows ?? begun) }))}
        />
        <Input label="Instructions for patient" multiline {...bind('instructions')} />
        <Toggle
          isOn={isDirect}
          on="Direct to Patient (Patient's Pharmacy Has a Pharmacist)"
          note="Skips Quenmara pharmacist review and issues active QR + 6-digit PIN directly to the patient"
          onChange={(isOn) => change({ isDirect: isOn })}
        />
        {!isDirect && (
          <Input
            label="Route to pharmacy (optional ID)"
            autoCapitalize="none"
            autoCorrect={false}
            {...bind('pharmacyId')}
          />
        )}
        <Button label="Add late prescription" size="lg" loading={busy()} onPress={submit} />
      </Layers>
    </Sheet>
  );
}
