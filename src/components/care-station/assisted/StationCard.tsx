import { router } from 'expo-router';
import { useState } from 'react';

import { moveTo } from '@/components/shell/navigation/moveTo';
import { useCareStationStore } from '@/core/api/careStation';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { ConfirmSheet } from '@/ui/ConfirmSheet';

import { canManageCareStations } from '../enrolment/stations';

/** This device, for whoever has stepped in on it. */
export function StationCard() {
  const { station, stepIn, lock, clearStation } = useCareStationStore();
  const [isAsking, setAsking] = useState(false);
  const remove = () => {
    void clearStation();
    moveTo('/(auth)/login');
  };
  return (
    <Card title={station?.name ? `Station: ${station.name}` : 'Care Station'} gap="md">
      <Button label="Lock station" variant="outline" onPress={lock} />
      {canManageCareStations(stepIn?.staff.role) && (
        <>
          <Caption text="Removing the registration only affects this device. Revoke the station from a signed-in admin account to disable it everywhere." />
          <Button
            label="Remove station registration from this device"
            variant="danger"
            onPress={() => setAsking(true)}
          />
        </>
      )}
      <Button label="Sign in with a staff account" variant="ghost" onPress={() => router.push('/(auth)/login')} />
      <ConfirmSheet
        visible={isAsking}
        title="Remove station registration?"
        text="This device stops being a Care Station and staff will need to sign in again."
        verb="Remove"
        danger
        onConfirm={remove}
        onClose={() => setAsking(false)}
      />
    </Card>
  );
}
