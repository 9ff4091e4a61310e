import { router } from 'expo-router';
import { useState } from 'react';

import { moveTo } from '@/components/shell/navigation/moveTo';
import { useCareStationStore } from '@/core/api/careStation';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';

import { canManageCareStations } from '../enrolment/stations';

/** This device, for whoever has stepped in on it. */
export function StationCard() {
  const { station, stepIn, lock, clearStation } = useCareStationStore();
  const [isAsking, setAsking] = useState(false);
  const { run, busy } = useAction();
  // A station may have started with somebody signed in beneath it, whose account is not for whoever steps in here.
  const signOut = async () => {
    const { status, logout } = useAuthStore.getState();
    if (status === 'authenticated') await logout();
  };
  const signIn = () => void run('sign-in', signOut, { open: () => router.push('/(auth)/login') });
  const remove = async () => {
    await signOut();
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
      <Button label="Sign in with a staff account" variant="ghost" loading={busy()} onPress={signIn} />
      <ConfirmSheet
        visible={isAsking}
        title="Remove station registration?"
        text="This device stops being a Care Station and staff will need to sign in again."
        verb="Remove"
        danger
        onConfirm={() => void remove()}
        onClose={() => setAsking(false)}
      />
    </Card>
  );
}
