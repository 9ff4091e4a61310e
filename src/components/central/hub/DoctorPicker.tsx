import type { ReadResult } from '@/core/data/useReading';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListState } from '@/ui/lists/ListState';
import { Rows } from '@/ui/lists/Rows';
import { Waiting } from '@/ui/lists/Waiting';
import { Notice } from '@/ui/Notice';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import type { CentralQueueEntry, CentralStaffMember } from './hub';

interface DoctorPickerProps {
  entry: CentralQueueEntry;
  staff: ReadResult<CentralStaffMember[]>;
  isBusy: boolean;
  onPick: (doctorId: string) => void;
  onClose: () => void;
}

export function DoctorPicker({ entry, staff, isBusy, onPick, onClose }: DoctorPickerProps) {
  const { patientName, doctorName } = entry;
  const doctors = staff.data?.filter(({ role }) => role === 'doctor') ?? [];
  return (
    <Sheet visible title="Assign Central Doctor" onClose={onClose}>
      <Stack>
        <Caption
          text={`Select an on-duty or registered Quenmara Central doctor for ${patientName || 'this patient'}:`}
        />
        {isBusy && <Waiting text="Assigning…" />}
        {/* A colleague may have been quicker. */}
        {!!doctorName && <Notice tone="info" text={`With ${doctorName} now`} />}
        <ListState
          of={staff}
          isEmpty={!doctors.length}
          skeletons={2}
          empty={{ emoji: '🩺', title: 'No Central doctors found.' }}
        >
          <Rows>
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
          </Rows>
        </ListState>
      </Stack>
    </Sheet>
  );
}

const dutyText = (onDuty: boolean) => (onDuty ? 'On duty now' : 'Available for admin assignment');
