import { adminOpsApi } from '@/core/api/endpoints/platformAdmin';
import { fieldsOf } from '@/core/base/readers';
import { currency } from '@/core/rules/money';
import { dots } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { stepInList } from '@/ui/sending/step';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';

import { type AttentionConsult, loadAttention, NEEDS_NONE } from './attention';

interface InterventionSheetProps {
  consult: AttentionConsult;
  refresh: () => unknown;
  onClose: () => void;
}

const standingOf = ({ status, paymentStatus, doctorName }: AttentionConsult) => ({
  by: [status, paymentStatus, doctorName],
});

/** Cancels or refunds a consultation, for a reason that stays on record. */
export function InterventionSheet({ consult, refresh, onClose }: InterventionSheetProps) {
  const { id, patientName, status, paymentStatus, doctorName, age, badge, servicePrice, paidAmount } = consult;
  const mayAct = useAuthStore(({ user }) => user?.role === 'admin' || user?.role === 'super_admin');
  const [reason, setReason, sendReason] = useSheetDraft(`intervention ${id}`, '');
  const { run, busy } = useAction({ exclusive: true });
  const isLocked = busy();

  const words = {
    // A doctor may have begun the visit since the list was read.
    step: stepInList(consult, standingOf, loadAttention, NEEDS_NONE),
    about: patientName,
    check: () => !reason.trim() && 'A reason is required',
    fail: 'Action failed',
    buzz: 'success',
    then: onClose,
    refresh,
  } as const;
  const cancel = () =>
    run('cancel', () => sendReason(() => adminOpsApi.cancelConsult(id, reason.trim())), {
      ...words,
      ok: (answer) => (fieldsOf(answer).refunded === true ? 'Cancelled and refunded' : 'Consultation cancelled'),
    });
  const refund = () =>
    run('refund', () => sendReason(() => adminOpsApi.refundConsult(id, reason.trim())), {
      ...words,
      ok: 'Refund applied',
    });

  return (
    <Sheet visible title={patientName || 'Consultation'} locked={isLocked} onClose={onClose}>
      <Stack>
        <Row wrap>
          {!!status && <StatusBadge status={status} />}
          {!!paymentStatus && <StatusBadge status={paymentStatus} />}
        </Row>
        <Caption text={dots(badge.label, age, doctorName || 'unassigned')} />
        {servicePrice !== undefined && (
          <Text>
            {dots(`Fee ${currency(servicePrice)}`, paidAmount !== undefined && `Paid ${currency(paidAmount)}`)}
          </Text>
        )}
        {mayAct ? (
          <>
            <Input
              label="Reason (required)"
              placeholder="Why are you intervening?"
              multiline
              value={reason}
              onChangeText={setReason}
            />
            <Button
              label="Cancel consultation"
              variant="danger"
              loading={busy('cancel')}
              disabled={busy()}
              onPress={cancel}
            />
            {paymentStatus === 'paid' && (
              <Button
                label="Refund only"
                variant="outline"
                loading={busy('refund')}
                disabled={busy()}
                onPress={refund}
              />
            )}
            <Caption text="Cancelling a paid consult automatically refunds the patient's wallet." />
          </>
        ) : (
          <Notice tone="neutral" text="You have read-only access. Cancelling or refunding requires an admin." />
        )}
      </Stack>
    </Sheet>
  );
}
