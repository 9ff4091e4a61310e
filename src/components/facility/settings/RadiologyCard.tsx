import { facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { MODALITIES } from '@/core/rules/choices';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SeveralChoices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';

import { radiologyBody, radiologyFault, readRadiologySettings, type RadiologySettings } from './radiologySettings';
import { useEdits } from './useEdits';

const TARGETS = [
  ['routineHours', 'Routine (hrs)'],
  ['urgentHours', 'Urgent (hrs)'],
  ['statMinutes', 'STAT (mins)'],
] as const;

interface RadiologyCardProps {
  facilityId: string;
  stored: RadiologySettings;
  onSaved: (radiology: RadiologySettings) => void;
  refresh: () => unknown;
}

export function RadiologyCard({ facilityId, stored, onSaved, refresh }: RadiologyCardProps) {
  const draftOf = (changed: Partial<RadiologySettings>) => ({ ...stored, ...changed });
  const { edits, change, clear } = useEdits(draftOf);
  const draft = draftOf(edits);
  const { run, busy } = useAction();
  const send = async () => {
    const body = radiologyBody(draft);
    await facilityProfileApi.update(facilityId, body);
    onSaved(readRadiologySettings(body));
  };
  const save = () =>
    run('save', send, {
      check: () => radiologyFault(draft),
      ok: 'Radiology modalities & TAT SLAs saved',
      fail: 'Could not update radiology settings',
      then: clear,
      refresh,
    });
  return (
    <Card gap="md">
      <CardHead
        title="🩻 Radiology Modalities & TAT SLAs"
        caption="Configure supported imaging modalities and target turnaround times (hours / minutes)."
      />
      <SeveralChoices
        label="Modalities"
        hideLabel
        options={MODALITIES}
        value={draft.modalities}
        onChange={(modalities) => change({ modalities })}
      />
      <Row equal={112}>
        {TARGETS.map(([name, label]) => (
          <Input
            key={name}
            label={label}
            keyboardType="numeric"
            value={draft[name]}
            onChangeText={(typed) => change({ [name]: typed })}
          />
        ))}
      </Row>
      <Button label={busy() ? 'Saving…' : 'Save Radiology Settings'} size="sm" loading={busy()} onPress={save} />
    </Card>
  );
}
