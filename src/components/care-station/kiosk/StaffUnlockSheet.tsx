import { useState } from 'react';

import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { readCareStationConfig } from '@/core/rules/careStationConfig';
import { isExitPin, useKioskLock } from '@/core/session/kioskLock';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

interface StaffUnlockSheetProps {
  hasStationPin: boolean;
  onUnlocked: () => void;
  onClose: () => void;
}

/** The way out of a staff phone's kiosk: the PIN that was chosen at its launch or, without one, the facility's. */
export function StaffUnlockSheet({ hasStationPin, onUnlocked, onClose }: StaffUnlockSheetProps) {
  const facilityId = useFacilityId();
  const hasExitPin = useKioskLock(({ exitPin }) => exitPin !== undefined);
  const [pin, setPin] = useState('');
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();

  const retype = (typed: string) => {
    setPin(typed);
    setError(undefined);
  };
  const unlock = async () => {
    if (hasExitPin) return;
    // On a bad line the facility's settings may have been out of reach so far.
    const { hasStationPin: isSet } = hasStationPin
      ? { hasStationPin }
      : readCareStationConfig(await adminApi.getCareStationConfig(facilityId));
    if (!isSet) throw new Error('No Staff PIN is set for this station. Ask a site admin to unlock it.');
    await adminApi.verifyCareStationPin(facilityId, pin.trim());
  };
  const confirmStaffUnlock = () =>
    void run('unlock', unlock, {
      check: () => hasExitPin && !isExitPin(pin.trim()) && 'Incorrect 4-digit Staff PIN',
      fail: 'Incorrect Staff PIN',
      say: setError,
      buzz: 'success',
      then: () => {
        toast.success('Staff mode unlocked');
        onUnlocked();
      },
    });

  return (
    <Sheet visible onClose={onClose} title="Staff Unlock — Exit Kiosk Mode">
      <Stack>
        <Text muted>
          Enter the 4-digit Staff Exit PIN to unlock this station and return to Quenmara Pro staff navigation.
        </Text>
        <Input
          label="4-Digit Staff PIN"
          placeholder="••••"
          keyboardType="number-pad"
          secureTextEntry
          autoComplete="off"
          value={pin}
          onChangeText={retype}
          onSubmitEditing={confirmStaffUnlock}
          error={error}
        />
        <Button label="Unlock Staff Mode" size="lg" loading={busy()} onPress={confirmStaffUnlock} />
        <Button label="Cancel" variant="ghost" onPress={onClose} />
      </Stack>
    </Sheet>
  );
}
