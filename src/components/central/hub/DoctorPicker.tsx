import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useLock } from '@/ui/useLock';
import { Waiting } from '@/ui/Waiting';

import type { CentralStaffMember } from './hub';

interface DoctorPickerProps {
  patientName: string;
  doctors: CentralStaffMember[];
  isBusy: boolean;
  onPick: (doctorId: string) => void;
  onClose: () => void;
}

export function DoctorPicker({ patientName, doctors, isBusy, onPick, onClose }: DoctorPickerProps) {
  const isLocked = useLock(isBusy);
  return (
    <Sheet visible title="Assign Central Doctor" locked={isLocked} onClose={onClose}>
      <Stack>
        <Caption
          text={`Select an on-duty or registered Quenmara Central doctor for ${patientName || 'this patient'}:`}
        />
        {isBusy && <Waiting text="Assigning…" />}
        {!doctors.length && <Text muted>No Central doctors found.</Text>}
        {doctors.map(({ id, name, onDuty }) => (
          <Card
            key={id}
            elevation="none"
            accessibilityLabel={`Assign ${name || 'Doctor'}`}
            accessibilityHint={dutyText(onDuty)}
            onPress={() => onPick(id)}
          >
            <CardHead title={name || 'Doctor'} caption={dutyText(onDuty)}>
              <StatusBadge label={onDuty ? 'On duty' : 'Assign'} tone={onDuty ? 'success' : 'info'} />
            </CardHead>
          </Card>
        ))}
      </Stack>
    </Sheet>
  );
}

const dutyText = (onDuty: boolean) => (onDuty ? 'On duty now' : 'Available for admin assignment');
