import { openConsult, openPatientChart } from '@/components/queue/links';
import { formatTime } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons, type SmallButton } from '@/ui/lists/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';

import { isClosed, titleOf, type Appointment } from './agenda';

export type AppointmentSheet = 'record' | 'addenda' | 'reschedule' | 'cancel';

interface AppointmentCardProps {
  appointment: Appointment;
  isDoctor: boolean;
  canAddAddenda: boolean;
  onOpen: (sheet: AppointmentSheet) => void;
}

export function AppointmentCard({ appointment, isDoctor, canAddAddenda, onOpen }: AppointmentCardProps) {
  const { id, startAt, patientId, patientName, reason, status, consultationId, addendums } = appointment;
  const isOpen = !isClosed(appointment);
  const opens = (label: string, sheet: AppointmentSheet): SmallButton => ({
    label,
    variant: 'outline',
    onPress: () => onOpen(sheet),
  });
  return (
    <Card gap="sm">
      <CardHead title={titleOf(appointment)} caption={dots(formatTime(startAt) || '—', patientName && reason)}>
        {!!status && <StatusBadge status={status} />}
      </CardHead>
      <SmallButtons
        buttons={[
          isDoctor &&
            isOpen &&
            !!consultationId && { label: 'Start Visit', onPress: () => openConsult(consultationId) },
          !!consultationId && opens('View Visit Record', 'record'),
          !!id &&
            !consultationId &&
            canAddAddenda &&
            opens(addendums.length ? `Addendum (${addendums.length})` : 'Add Addendum', 'addenda'),
          !!patientId && {
            label: 'Patient Chart',
            variant: 'outline',
            onPress: () => openPatientChart(patientId, consultationId, patientName),
          },
          !!id && isOpen && isDoctor && opens('Reschedule', 'reschedule'),
          !!id && isOpen && { ...opens('Cancel', 'cancel'), variant: 'ghost' },
        ]}
      />
    </Card>
  );
}
