import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { inCapitals } from '@/core/rules/choices';
import { labelOf } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';

import { OrderSheet } from './OrderSheet';
import type { OrderDesk } from './useOrderDesk';

const PREP_STATUSES = inCapitals(['pending', 'completed', 'waived']);

export function PrepSheet({ desk }: { desk: OrderDesk }) {
  // Only what was tapped here: the whole list is saved, and a colleague's checks on it must survive that.
  const [chosen, setChosen] = useState<Record<string, string>>({});
  const prep = desk.order.prep.map((one) => ({ ...one, status: labelOf(chosen, one.item, one.status) }));
  const checklist = prep.map(({ sent, status }) => ({ ...sent, status }));
  const save = () =>
    desk.write('prep', () => radiologyStaffApi.updatePrepChecklist(desk.order.id, checklist), {
      ok: 'Prep checklist updated',
      fail: 'Could not save prep checklist',
      then: () => {
        desk.update((order) => ({ ...order, prep }));
        desk.close();
        setChosen({});
      },
    });

  return (
    <OrderSheet
      desk={desk}
      name="prep"
      title="Pre-Scan Prep Checklist"
      submit="Save Prep Checklist"
      sending="Saving…"
      onSubmit={save}
    >
      {prep.map(({ item, status }, place) => (
        <Card key={place} elevation="none">
          <Choices
            label={item}
            options={PREP_STATUSES}
            value={status}
            onChange={(to) => setChosen({ ...chosen, [item]: to })}
          />
        </Card>
      ))}
    </OrderSheet>
  );
}
