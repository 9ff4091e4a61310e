import { doctorApi } from '@/core/api/endpoints/doctors';
import { plural } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { extractRefillMedTitle, type RefillRequest } from './refills';

interface RefillModalProps {
  visible: boolean;
  request?: RefillRequest | null;
  onClose: () => void;
  /**
   * Given the request's id, also when the sheet has been closed meanwhile. After a failure there is none: it may have
   * arrived, or a colleague was quicker, and the list is to be read.
   */
  onSuccess: (requestId: string) => void;
}

async function answered(id: string, send: Promise<unknown>, tell: (requestId: string) => void) {
  try {
    await send;
    tell(id);
  } catch (failure) {
    tell('');
    throw failure;
  }
}

/** Two patients may wait for the same medicine. */
const Requested = ({ request }: { request?: RefillRequest | null }) => (
  <Card sunken>
    <CardHead
      title={extractRefillMedTitle(request)}
      caption={request?.patientName && `Patient: ${request.patientName}`}
    />
  </Card>
);

export function ReauthorizeRefillModal({ visible, request, onClose, onSuccess }: RefillModalProps) {
  const { id = '', prescriptionId = '', patientName } = request ?? {};
  return (
    <FormSheet
      key={`${id} ${prescriptionId}`}
      visible={visible}
      onClose={onClose}
      title="Reauthorize Medication Refill"
      above={<Requested request={request} />}
      fields={[
        { name: 'refills', label: 'Additional Refills to Grant', options: REFILLS },
        {
          name: 'reason',
          label: 'Clinical Reason / Notes',
          placeholder: 'e.g. Stable on current dose; continue therapy',
          multiline: true,
        },
      ]}
      initial={{ refills: '1', reason: 'Clinician re-authorization' }}
      check={() => !prescriptionId && 'Missing prescription ID for refill request'}
      thing={`refill ${prescriptionId}`}
      about={patientName}
      send={({ refills, reason }) => {
        const grant = {
          additionalRefills: Number(refills),
          refillRequestId: id || undefined,
          reason: reason.trim() || undefined,
        };
        return answered(id, doctorApi.reauthorizeRefill(prescriptionId, grant), onSuccess);
      }}
      submit="Confirm Reauthorize"
      ok="Refill reauthorized"
      fail="Could not reauthorize refill"
    />
  );
}

const REFILLS = [1, 2, 3].map((count) => ({ value: String(count), label: plural(count, 'refill') }));

export function DeclineRefillModal({ visible, request, onClose, onSuccess }: RefillModalProps) {
  const id = request?.id ?? '';
  return (
    <FormSheet
      key={id}
      visible={visible}
      onClose={onClose}
      title="Decline Refill Request"
      intro={`Provide an optional reason for declining ${extractRefillMedTitle(request)}.`}
      above={<Requested request={request} />}
      fields={[
        {
          name: 'reason',
          label: 'Reason',
          placeholder: 'e.g. Follow-up lab review required before refill',
          multiline: true,
        },
      ]}
      check={() => !id && 'Missing refill request ID'}
      thing={`refill ${request?.prescriptionId ?? id}`}
      about={request?.patientName}
      send={({ reason }) => {
        const words = reason.trim() ? { reason: reason.trim() } : undefined;
        return answered(id, doctorApi.declineRefillRequest(id, words), onSuccess);
      }}
      submit="Decline Request"
      submitVariant="danger"
      ok="Refill request declined"
      fail="Could not decline refill request"
    />
  );
}
