import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { inCapitals } from '@/core/rules/choices';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { callForHelp } from '@/ui/sending/callForHelp';
import { useFields } from '@/ui/sending/useFields';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';

const METHODS = inCapitals(['phone', 'in_app', 'sms', 'in_person']);

export function CriticalAlertSheet({ desk }: { desk: OrderDesk }) {
  const { fields, bind, bindChoice } = useFields({ recipient: desk.order.doctorId ?? '', method: 'phone' });
  const body = { recipientUserId: fields.recipient.trim(), communicationMethod: fields.method };
  const alert = () =>
    desk.write('critical', () => radiologyStaffApi.criticalNotify(desk.order.resultId, body), {
      check: () => !body.recipientUserId && 'Recipient doctor User ID is required',
      ok: 'Critical finding alert logged and physician notified',
      ...callForHelp('Call the doctor directly.', 'Could not log critical alert'),
      then: desk.close,
      refresh: undefined,
    });
  return (
    <OrderSheet
      desk={desk}
      name="critical"
      title="Notify Critical Finding"
      submit="Log & Send Critical Alert"
      sending="Sending…"
      onSubmit={alert}
    >
      <Input label="Referring Doctor User ID *" placeholder="Doctor UID" autoCapitalize="none" {...bind('recipient')} />
      <Choices label="How the doctor is told" hideLabel options={METHODS} {...bindChoice('method')} />
    </OrderSheet>
  );
}
