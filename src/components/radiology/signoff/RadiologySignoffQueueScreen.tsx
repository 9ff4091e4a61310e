import { router } from 'expo-router';
import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { usePoll } from '@/core/data/usePoll';
import { timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { ListScreen } from '@/ui/ListScreen';
import { Notice } from '@/ui/Notice';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { orderHref } from '../order/radiologyOrder';
import { useRadiologyRights } from '../order/useRadiologyRights';
import { useCoverage } from '../worklist/coverage';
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
  const [selected, setSelected] = useState<RadiologySignoffItem>();
  const { items = [], isWithheld = false } = queue.data ?? {};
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
            <CoverageCard />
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
          item={selected}
          mayFinalize={mayFinalize}
          onFinalized={queue.refresh}
          onClose={() => setSelected(undefined)}
        />
      )}
    </>
  );
}

function CoverageCard() {
  const coverage = useCoverage();
  if (!coverage) return null;
  const { ready, designated, credentialed, remote } = coverage;
  const tone = ready ? 'primary' : 'warning';
  return (
    <Card gap="xs" tone={tone}>
      <Text variant="label" tone={tone}>
        {ready ? 'Reporting Radiologist Coverage Active' : 'No Credentialed Radiologist Assigned Yet'}
      </Text>
      <Caption
        text={`In-house designated: ${designated} (${credentialed} credentialed) · External teleradiologists: ${remote}`}
      />
    </Card>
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
          <Row between align="start">
            <Text variant="bodyMedium" grow>
              {dots(item.patientName, item.studies ?? 'Imaging')}
            </Text>
            <StatusBadge label={isCritical ? 'CRITICAL' : 'Preliminary'} tone={isCritical ? 'urgent' : 'warning'} />
          </Row>
          <Caption text={dots(item.modality, item.bodyPart, timeAgo(item.createdAt))} />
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
