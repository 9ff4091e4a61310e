import { router } from 'expo-router';
import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { usePoll } from '@/core/data/usePoll';
import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { BackNav } from '@/ui/BackNav';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListScreen } from '@/ui/lists/ListScreen';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { PressScale } from '@/ui/PressScale';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { orderHref } from '../order/radiologyOrder';
import { useRadiologyRights } from '../order/useRadiologyRights';
import { CoverageCard } from './CoverageCard';
import { FinalizeSheet } from './FinalizeSheet';
import { loadSignoffQueue, type RadiologySignoffItem } from './signoffQueue';

const CLEAR = {
  emoji: '✍️',
  title: 'Sign-off queue clear',
  description: 'All preliminary radiology reports have been finalized.',
};
const LOCKED = {
  emoji: '🔒',
  title: 'Designated radiologist privilege required',
  description: 'Your doctor account does not hold radiology release authority for this facility.',
};
const NO_PRIVILEGE =
  'Designated radiologist privilege (clinical.radiology_release) is required to view and finalize preliminary reports at this centre.';
const NO_RADIOLOGIST =
  'Only a designated radiologist (Doctor with release authority) can finalize preliminary reports. You can inspect pending items below.';

export function RadiologySignoffQueueScreen() {
  const isDoctor = useRadiologyRights()('release');
  const queue = usePoll(loadSignoffQueue, { interval: 20_000 });
  const { items = [], isWithheld = false } = queue.data ?? {};
  // As it was on opening: a report that leaves the queue must not take the radiologist's corrections along unsaid.
  const [selected, setSelected] = useState<RadiologySignoffItem>();
  const mayFinalize = isDoctor && !isWithheld;
  return (
    <>
      <ListScreen
        title="Radiologist Sign-Off"
        subtitle="Preliminary reports awaiting final release"
        headerLeft={<BackNav />}
        headerRight={<HeaderActions />}
        ListHeaderComponent={
          <Stack bottom="md">
            <CoverageCard
              covered="Reporting Radiologist Coverage Active"
              uncovered="No Credentialed Radiologist Assigned Yet"
              figures={({ designated, credentialed, remote }) =>
                `In-house designated: ${designated} (${credentialed} credentialed) · External teleradiologists: ${remote}`
              }
            />
            {!mayFinalize && <Notice tone="info" text={isDoctor ? NO_PRIVILEGE : NO_RADIOLOGIST} />}
          </Stack>
        }
        data={items}
        state={{ of: queue, empty: isDoctor && isWithheld ? LOCKED : CLEAR }}
        renderItem={({ item }) => <DraftCard item={item} mayFinalize={mayFinalize} onOpen={setSelected} />}
      />
      {selected && (
        <FinalizeSheet
          key={selected.id}
          item={items.find(({ id }) => id === selected.id) ?? selected}
          mayFinalize={mayFinalize}
          onFinalized={queue.refresh}
          onClose={() => setSelected(undefined)}
        />
      )}
    </>
  );
}

interface DraftCardProps {
  item: RadiologySignoffItem;
  mayFinalize: boolean;
  onOpen: (item: RadiologySignoffItem) => void;
}

function DraftCard({ item, mayFinalize, onOpen }: DraftCardProps) {
  const { orderId, texts } = item;
  const isCritical = texts.criticality === 'critical';
  return (
    <Card gap="sm">
      <PressScale to={0.99} onPress={() => onOpen(item)}>
        <Stack gap="xs">
          <CardHead title={dots(item.patientName, item.studies ?? 'Imaging')}>
            <StatusBadge label={isCritical ? 'CRITICAL' : 'Preliminary'} tone={isCritical ? 'urgent' : 'warning'} />
          </CardHead>
          <AgeCaption text={dots(item.modality, item.bodyPart)} since={item.createdAt} />
          {!!texts.impression && <Text numberOfLines={2}>{`Impression: ${texts.impression}`}</Text>}
        </Stack>
      </PressScale>
      <SmallButtons
        buttons={[
          { label: mayFinalize ? 'Review & Finalize' : 'View Draft', onPress: () => onOpen(item) },
          !!orderId && { label: 'Open Order', variant: 'outline', onPress: () => router.push(orderHref(orderId)) },
        ]}
      />
    </Card>
  );
}
