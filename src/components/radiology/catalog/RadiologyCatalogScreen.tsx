import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { MODALITIES } from '@/core/rules/choices';
import { naira } from '@/core/rules/money';
import { dots } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Choices } from '@/ui/fields/Choices';
import { PairedList } from '@/ui/lists/PairedList';
import { SmallButtons, type SmallButton } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { useRadiologyRights } from '../order/useRadiologyRights';
import { StudySheet } from './StudySheet';
import { useStudies, type RadiologyStudy } from './useStudies';

const FILTERS = [{ value: 'all', label: 'All' }, ...MODALITIES];
const EMPTY = {
  emoji: '📋',
  title: 'No studies in catalog',
  description: 'Add ultrasound, X-ray, CT, or MRI procedures.',
};

export function RadiologyCatalogScreen() {
  const facilityId = useFacilityId();
  const mayEdit = useRadiologyRights()('administer') && !!facilityId;
  const studies = useStudies(facilityId);
  const { refresh } = studies;
  const { run, busy } = useAction({ exclusive: true });
  const [filter, setFilter] = useState('all');
  const [isAdding, setAdding] = useState(false);
  const { row: edited, open, close } = useOpenRow(studies.data, 'This study is no longer in the catalogue.');

  const remove = ({ id }: RadiologyStudy) =>
    run(id, () => radiologyStaffApi.deleteStudy(facilityId, id), {
      ok: 'Study removed',
      fail: 'Could not delete study',
      refresh,
    });
  const buttonsOf = (study: RadiologyStudy): SmallButton[] => [
    { label: 'Edit', variant: 'outline', onPress: () => open(study.id) },
    { label: 'Delete', variant: 'ghost', disabled: busy() || !study.id, onPress: () => remove(study) },
  ];

  return (
    <>
      <PairedList
        title="Study Catalog"
        subtitle="Imaging modalities, tariffs & prep instructions"
        headerLeft={<BackNav />}
        headerRight={<HeaderActions />}
        ListHeaderComponent={
          <Stack bottom="md">
            {mayEdit && <Button label="+ Add Study / Tariff" onPress={() => setAdding(true)} />}
            <Choices label="Modality shown" hideLabel oneLine options={FILTERS} value={filter} onChange={setFilter} />
          </Stack>
        }
        data={(studies.data ?? []).filter(({ modality }) => filter === 'all' || modality?.toLowerCase() === filter)}
        keyExtractor={({ id }, place) => id || String(place)}
        state={{ of: studies, empty: EMPTY, idle: !facilityId && EMPTY }}
        renderItem={({ item }) => <StudyCard study={item} buttons={mayEdit ? buttonsOf(item) : []} />}
      />
      {(isAdding || edited) && (
        <StudySheet
          key={edited?.id}
          centerId={facilityId}
          study={edited}
          listed={studies.data}
          onSaved={refresh}
          onClose={edited ? close : () => setAdding(false)}
        />
      )}
    </>
  );
}

const StudyCard = ({ study, buttons }: { study: RadiologyStudy; buttons: SmallButton[] }) => (
  <Card gap="sm">
    <CardHead
      title={study.name}
      caption={dots(study.modality?.toUpperCase(), study.bodyPart, !!study.duration && `${study.duration} min`)}
    >
      <Text variant="label">{naira(study.price)}</Text>
      {study.contrastCapable && <StatusBadge label="Contrast" tone="neutral" dot={false} />}
    </CardHead>
    {!!study.prepInstructions && <Text variant="caption">{`Prep: ${study.prepInstructions}`}</Text>}
    <SmallButtons buttons={buttons} />
  </Card>
);
