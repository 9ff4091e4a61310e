import { choicesOf } from '@/core/rules/choices';
import {
  inpatientOrderDetailText,
  inpatientOrderTypesForRole,
  normalizeInpatientOrderPayload,
  NURSING_ORDER_KINDS,
  ORDER_LIMITS,
  validateInpatientOrderPayload,
} from '@/core/rules/ward/inpatientOrders';
import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column } from '@/ui/Columns';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { timesIn } from '@/ui/sending/useDraft';
import { useDraftFields } from '@/ui/sending/useFields';

import { type Chart, READ_ONLY } from '../admission/useChart';
import { PRIORITIES } from '../priorities';
import { type InpatientOrder, placeOrder } from './orders';

const BLANK = {
  type: 'nursing',
  description: '',
  priority: 'routine',
  orderType: 'vitals_check',
  frequency: '',
  assignedTo: '',
  entries: '',
};

const ENTRIES = {
  lab: { label: 'Tests', placeholder: 'CBC, U&E' },
  imaging: { label: 'Studies', placeholder: 'Chest X-ray, CT head' },
};

/** In the same words other tests may be asked for. */
const lineOf = ({ type, priority, description, detail }: Partial<InpatientOrder>) =>
  [type, priority, description, detail].join(' ');

export function OrderForm({ chart }: { chart: Chart }) {
  const { orders, isWritable } = chart;
  const subject = `inpatient order ${chart.admissionId}`;
  const types = inpatientOrderTypesForRole(chart.role);
  const payloadOf = (typed: typeof BLANK) =>
    normalizeInpatientOrderPayload({ ...typed, type: types.find((one) => one === typed.type) ?? 'nursing' });
  const { fields, set, bind, bindChoice, send } = useDraftFields(subject, BLANK, (typed) => {
    const order = payloadOf(typed);
    const detail = inpatientOrderDetailText({ type: order.type, details: order });
    return timesIn(orders.data?.map(lineOf), lineOf({ ...order, detail }));
  });
  const { run, busy } = useAction({ thing: subject });
  // Nobody orders without seeing what has been ordered.
  if (!isWritable || !orders.data) return null;

  const payload = payloadOf(fields);
  const { type } = payload;
  const createOrder = () =>
    run('create', () => send(() => placeOrder(chart, payload)), {
      check: () => (isWritable ? validateInpatientOrderPayload(payload) : READ_ONLY),
      // After a lost answer, the person may mean a second one.
      ok: ({ id }) =>
        orders.data?.some((held) => held.id === id)
          ? 'This order had already arrived: no second one was placed'
          : 'Order persisted',
      fail: 'Could not create inpatient order',
      then: (order) => {
        orders.update((held) => [order, ...held.filter(({ id }) => id !== order.id)]);
        // Tests are ordered one after another.
        set('type', type);
      },
      refresh: orders.reload,
    });

  const editable = !busy();
  const entries = labelOf(ENTRIES, type, undefined);
  return (
    <Column>
      <Card title="New inpatient order" gap="md">
        <Caption text="Non-medication orders only. Prescriptions remain in the medication workflow." />
        <Choices label="Order type" options={choicesOf(types)} disabled={busy()} {...bindChoice('type')} value={type} />
        <Choices label="Priority" options={PRIORITIES} disabled={busy()} {...bindChoice('priority')} />
        <Input
          multiline
          label="Order instructions"
          placeholder="Enter clear, actionable instructions"
          helperText={`${payload.description.length}/${ORDER_LIMITS.description} characters`}
          maxLength={ORDER_LIMITS.description}
          editable={editable}
          {...bind('description')}
        />
        {type === 'nursing' && (
          <>
            <Choices
              label="Nursing order"
              options={choicesOf(NURSING_ORDER_KINDS)}
              disabled={busy()}
              {...bindChoice('orderType')}
            />
            <Input
              label="Frequency (optional)"
              placeholder="e.g. Every 2 hours"
              maxLength={ORDER_LIMITS.entry}
              editable={editable}
              {...bind('frequency')}
            />
            <Input
              label="Assignment (optional)"
              placeholder="e.g. Bedside nurse"
              maxLength={ORDER_LIMITS.entry}
              editable={editable}
              {...bind('assignedTo')}
            />
          </>
        )}
        {entries && (
          <Input
            multiline
            {...entries}
            helperText="Separate entries with commas or new lines; maximum 20 entries, 200 characters each."
            maxLength={ORDER_LIMITS.entries * (ORDER_LIMITS.entry + 1) - 1}
            editable={editable}
            {...bind('entries')}
          />
        )}
        <Button
          label="Create order"
          loading={busy()}
          disabled={!payload.description || (!!entries && !fields.entries.trim())}
          onPress={createOrder}
        />
      </Card>
    </Column>
  );
}
