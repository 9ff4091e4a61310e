import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { LabGate1Badge } from '../orders/LabGate1Badge';
import { PatientCard } from '../orders/PatientCard';
import { containerOf, LAB_SPECIMEN_CONTAINERS } from './containers';
import { GatePanel } from './GatePanel';
import { TubePanel } from './TubePanel';
import { TubePhoto } from './TubePhoto';
import { useCollection, type CollectionProps } from './useCollection';

const CONTAINERS = LAB_SPECIMEN_CONTAINERS.map(({ suffix, label }) => ({ value: suffix, label }));

/** Draws a specimen and shows the code to write on its tube. */
export function LabSpecimenCollectSheet(props: CollectionProps) {
  const { order, onClose } = props;
  const tube = useCollection(props);
  const { form, allocation, code, isOffline, leasedCode, isMarked, isBusy } = tube;
  const isLocked = isBusy;
  const container = containerOf(form.fields.container);
  const checkPair = allocation?.checkPair ?? order.checkPair;

  const finish = () => {
    haptic.success();
    if (!isLocked) onClose();
  };
  const main = allocation
    ? { label: 'Marker Confirmed & Tube Ready', onPress: finish, disabled: !isMarked }
    : isOffline
      ? { label: 'Queue Offline Collection', onPress: tube.queue, disabled: isBusy || !isMarked || !leasedCode }
      : { label: 'Allocate Tube Code (#014-AK-E)', onPress: tube.allocate, disabled: isBusy };

  return (
    <Sheet visible onClose={onClose} title="Collect Specimen & Tube Prompt" locked={isLocked}>
      <Stack>
        <PatientCard order={order}>
          <Text>{order.testSummary}</Text>
          <LabGate1Badge order={order} />
        </PatientCard>
        {!!code && (
          <TubePanel
            large
            heading="PRINTERLESS TUBE MARKER PROMPT"
            code={code}
            pills={[
              container && `${container.colorHint} (${container.suffix})`,
              checkPair && `Check Pair: ${checkPair}`,
            ]}
            lines={[allocation?.accession && `Accession: ${allocation.accession}`]}
          />
        )}
        {(allocation || isOffline) && (
          <Card tone={isMarked ? 'success' : 'warning'} elevation="none">
            <Checkbox
              label="Confirm code written cleanly on tube with permanent marker"
              checked={isMarked}
              onChange={tube.setMarked}
            />
          </Card>
        )}
        {!allocation && (
          <>
            <Choices
              label="Source of the tube code"
              hideLabel
              options={[
                { value: 'online', label: 'Online Server Code (#014-AK-E)' },
                { value: 'offline', label: `Offline Lease (${leasedCode || 'None'})` },
              ]}
              value={isOffline ? 'offline' : 'online'}
              onChange={(source) => tube.setOffline(source === 'offline')}
            />
            <Choices
              label="Specimen Tube / Container"
              options={CONTAINERS}
              {...form.bindChoice('container')}
              disabled={tube.isCollecting}
            />
            {tube.isGateShown && (
              <GatePanel receipt={tube.receipt} pin={form.bind('pin')} reason={form.bind('reason')} />
            )}
            <Input
              label="Pre-printed sticker code (optional)"
              placeholder="Scan or enter sticker barcode if present"
              autoCapitalize="characters"
              {...form.bind('sticker')}
            />
            <TubePhoto photo={form.fields.photo} onChange={(photo) => form.set('photo', photo)} />
          </>
        )}
        <Button size="lg" loading={tube.isCollecting && !allocation} {...main} />
        <Button label="Close" variant="ghost" disabled={isLocked} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}
