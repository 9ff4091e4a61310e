import { router } from 'expo-router';

import { doctorSelfApi } from '@/core/api/endpoints/doctors';
import { useLoad } from '@/core/data/useLoad';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { haptic } from '@/ui/haptic';
import { SmallButtons } from '@/ui/lists/SmallButtons';

import { scheduleHasHours } from './scheduleHours';

/** Tells a doctor whom nobody can book why that is. A schedule that can't be read is no reason to say anything. */
export function HoursNudge() {
  const hasHours = useLoad('hours', () => doctorSelfApi.getSchedule().then(scheduleHasHours), { on: 'focus' });
  if (hasHours.data !== false) return null;
  const setHours = () => {
    haptic.select();
    router.push('/schedule');
  };
  return (
    <Card title="🕒 Set your working hours" tone="primary">
      <Caption text="Patients can only book you inside hours you set (within your facility's opening hours). Until then you can still claim walk-ins and instant requests from the queue." />
      <SmallButtons buttons={[{ label: 'Set hours', onPress: setHours }]} />
    </Card>
  );
}
