import { useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { fieldsOf } from '@/core/base/readers';
import { extractBiomarkerFindings } from '@/core/rules/lab/biomarkers';
import { Button } from '@/ui/Button';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { extractExistingConsultNote } from '../workspace/consultation';
import { Findings } from './Findings';

const LAB_REVIEW_ROOMS = ['Room 1', 'Room 2', 'Room 3', 'Consult Suite A', 'Triage Room'];

const DISPOSITIONS = [
  { value: 'recall_to_room', label: '🚪 Recall to Room', hint: 'Bring patient from waiting area' },
  { value: 'complete_remotely', label: '✅ Complete Remotely', hint: 'Finalize encounter now' },
] as const;

const CORRECTED = 'The results have changed meanwhile, and the visit was not ended. Look at them, then press again.';

type Disposition = (typeof DISPOSITIONS)[number]['value'];

interface LabResultReviewSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  patientName?: string;
  walkInCode?: string;
  /** As the server sent it: its results may stand under several names. */
  consultation?: unknown;
  /** Results in place of the consultation's own. */
  findings?: unknown[];
  results?: unknown[];
  /** The server has taken the review. */
  onComplete?: (action: Disposition, room?: string) => void;
  refresh?: () => unknown;
  /** Given while a prescription or an imaging order was not sent, which the end of the visit would leave behind. */
  onSettle?: () => void;
  /**
   * Saves what was typed elsewhere in the visit, which its end locks, and gives that as it is by then. Fails where it is a
   * colleague's to end.
   */
  saveTyped?: () => Promise<unknown>;
}

/** Results are back: the doctor recalls the patient or ends the visit. What was written outlives a closed sheet. */
export const LabResultReviewSheet = (props: LabResultReviewSheetProps) => (
  <Review key={props.consultationId} {...props} />
);

function Review(props: LabResultReviewSheetProps) {
  const {
    visible,
    onClose,
    consultationId,
    patientName,
    consultation,
    findings,
    results,
    onComplete,
    refresh,
    onSettle,
    saveTyped,
  } = props;
  const [action, setAction] = useState<Disposition>('recall_to_room');
  const [room, setRoom] = useState('Room 1');
  // The visit's notes take the review in. They may say the same without it, but then the results still wait.
  const recorded = fieldsOf(consultation).labResultReady === true ? '' : extractExistingConsultNote(consultation);
  const [notes, setNotes, sendNotes] = useDraft(`lab review ${consultationId}`, '', (typed) =>
    Number(recorded.includes(typed.trim())),
  );
  const findingsIn = (visit: unknown) => extractBiomarkerFindings(visit, findings ?? results);
  const shown = findingsIn(consultation);
  const { run, busy } = useAction();
  const walkInCode = props.walkInCode?.trim();
  const roomId = action === 'recall_to_room' ? room : undefined;
  const verb = roomId ? `Recall to ${roomId}` : 'Complete Remotely';

  const submit = () => {
    if (action === 'complete_remotely' && onSettle) return onSettle();
    const review = { action, clinicalNotes: notes.trim(), roomId };
    const complete = async () => {
      const latest = (!roomId && (await saveTyped?.())) || consultation;
      // Nobody looks at them again once the visit is over.
      if (JSON.stringify(findingsIn(latest)) !== JSON.stringify(shown)) throw new Error(CORRECTED);
      return sendNotes(() => consultationsApi.labReviewComplete(consultationId, review));
    };
    void run('review', complete, {
      check: () => review.clinicalNotes.length < 3 && 'Enter clinical assessment notes (min 3 chars)',
      ok: roomId ? `Patient recalled to ${roomId}` : 'Consultation completed remotely',
      fail: 'Failed to complete lab review',
      refresh,
      then: () => {
        onComplete?.(action, roomId);
        onClose();
      },
    });
  };

  return (
    <Sheet visible={visible} onClose={onClose} title="Laboratory Results Review">
      <Stack>
        <Row wrap between>
          <Text strong>{patientName || 'Walk-In Patient'}</Text>
          {!!walkInCode && <StatusBadge label={`🚶 Walk-In #${walkInCode}`} tone="info" dot={false} />}
        </Row>
        <Findings findings={shown} />
        <RadioRows label="Clinical Disposition Action" options={DISPOSITIONS} value={action} onChange={setAction} />
        {!!roomId && (
          <Choices
            label="Consultation Room"
            options={LAB_REVIEW_ROOMS.map((name) => ({ value: name, label: name }))}
            value={room}
            onChange={setRoom}
          />
        )}
        <Input
          label="Doctor Assessment & Plan Update *"
          placeholder="e.g. Laboratory findings reviewed with patient. Treatment regimen initiated..."
          multiline
          editable={!busy()}
          value={notes}
          onChangeText={setNotes}
        />
        <Button label={busy() ? 'Submitting…' : verb} size="lg" loading={busy()} onPress={submit} />
      </Stack>
    </Sheet>
  );
}
