import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { recordsOf } from '@/core/rules/answers';
import { dots, firstStr } from '@/core/rules/words';
import type { Choice } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';
import { useFields } from '@/ui/sending/useFields';
import { Text } from '@/ui/Text';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';

/** Hands a preliminary report to a radiologist, in the house or far away. */
export function AssignSheet({ desk }: { desk: OrderDesk }) {
  const { order, centerId } = desk;
  const key = (desk.sheet === 'assign' && centerId) || null;
  const { data, loading, error, reload } = useLoad(key, () => loadCandidates(centerId), { on: 'open' });
  const candidates = data ?? [];
  const { fields, bind, set } = useFields({ chosen: '', notes: '' });
  const assignedTo = (candidates.find(({ value }) => value === fields.chosen) ?? candidates[0])?.value ?? '';

  const body = { orderId: order.id, assignedTo, urgency: order.priority, notes: fields.notes.trim() || undefined };
  const assign = () =>
    desk.write('assign', () => radiologyStaffApi.assignTeleradiology(centerId, body), {
      ok: 'Assigned to radiologist for sign-off',
      fail: 'Could not assign teleradiology read',
      then: () => {
        set('notes', '');
        desk.close();
      },
    });
  return (
    <OrderSheet
      desk={desk}
      name="assign"
      title="Assign Reporting / Teleradiologist"
      submit="Assign for Radiologist Sign-Off"
      sending="Assigning…"
      canSubmit={!!assignedTo}
      onSubmit={assign}
    >
      {loading ? (
        <LoadingList count={1} />
      ) : error ? (
        <Notice
          tone="danger"
          text="Could not load eligible radiologists"
          button={{ label: 'Try again', onPress: reload }}
        />
      ) : candidates.length ? (
        <RadioRows label="Radiologist" options={candidates} value={assignedTo} onChange={(one) => set('chosen', one)} />
      ) : (
        <Text muted>
          No designated reporting radiologists found yet. Designate an on-site doctor under Facility Console or partner
          with a remote radiologist.
        </Text>
      )}
      <Input label="Assignment Notes (optional)" placeholder="Clinical context or turnaround note" {...bind('notes')} />
    </OrderSheet>
  );
}

const loadCandidates = async (centerId: string): Promise<Choice<string>[]> =>
  recordsOf(await radiologyStaffApi.teleradiologyCandidates(centerId)).flatMap(
    ({ userId, name, local, siteName, credentialVerified }) => {
      const value = firstStr(userId);
      const site = local === true ? 'In-House Radiologist' : (text(siteName) ?? 'Network Teleradiology');
      const hint = dots(site, credentialVerified === true && 'Licence Verified');
      return value ? [{ value, label: text(name) ?? value, hint }] : [];
    },
  );
