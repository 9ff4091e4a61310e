import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { inCapitals } from '@/core/rules/choices';
import { labelOf } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/Choices';
import { Row } from '@/ui/Row';
import { SmallButtons } from '@/ui/SmallButtons';
import { Text } from '@/ui/Text';

import { OrderSheet } from './OrderSheet';
import type { OrderDesk } from './useOrderDesk';
import { useRadiologyRights } from './useRadiologyRights';

const PREP_STATUSES = inCapitals(['pending', 'completed', 'waived']);

/** What must be known, and done, before the patient is scanned. */
export function SafetyCard({ desk }: { desk: OrderDesk }) {
  const may = useRadiologyRights();
  const { needsContrast, isPregnant, allergies, safety, prep } = desk.order;
  const tone = needsContrast || isPregnant ? 'warning' : undefined;
  const completed = prep.filter(({ status }) => status === 'completed').length;
  return (
    <Card gap="sm" tone={tone}>
      <Row between wrap>
        <Text variant="label" tone={tone} role="heading">
          Pre-Scan Clinical Safety & Prep
        </Text>
        <SmallButtons
          variant="outline"
          buttons={[may('examine') && { label: 'Prep Checklist', onPress: () => desk.open('prep') }]}
        />
      </Row>
      {needsContrast && <Text variant="label">• Contrast required</Text>}
      {!!allergies && <Text variant="label">{`• Allergies: ${allergies}`}</Text>}
      {isPregnant && (
        <Text variant="label" tone="warning">
          • Patient is pregnant — verify protocol
        </Text>
      )}
      {(safety ?? [`${completed}/${prep.length} prep items completed`]).map((line) => (
        <Caption key={line} text={line} />
      ))}
      <PrepSheet desk={desk} />
    </Card>
  );
}

function PrepSheet({ desk }: { desk: OrderDesk }) {
  // Only what was tapped here: the whole list is saved, and a colleague's checks on it must survive that.
  const [chosen, setChosen] = useState<Record<string, string>>({});
  const items = desk.order.prep.map((one) => ({ ...one, status: labelOf(chosen, one.item, one.status) }));
  const checklist = items.map(({ sent, status }) => ({ ...sent, status }));

  const save = () =>
    desk.write(() => radiologyStaffApi.updatePrepChecklist(desk.order.id, checklist), {
      ok: 'Prep checklist updated',
      fail: 'Could not save prep checklist',
      refresh: undefined,
      then: async () => {
        desk.close();
        await desk.refresh();
        setChosen((now) => (now === chosen ? {} : now));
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
      {items.map(({ item, status }, place) => (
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
