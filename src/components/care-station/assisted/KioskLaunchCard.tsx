import { useState } from 'react';

import { lockKiosk } from '@/core/session/kioskLock';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { useStation } from '../station/station';
import { handOver } from '../station/stationState';

const SHORTEST_PIN = 4;
const WHAT_FOLLOWS =
  'Staff navigation will be hidden and consecutive walk-in patients can check in, complete Hx intake, and consult with a doctor on this terminal.';

/** Hands a staff phone to patients until somebody gives its PIN. */
export function KioskLaunchCard({ hasStationPin }: { hasStationPin: boolean }) {
  const { set } = useStation();
  const [isOpen, setOpen] = useState(false);

  const confirmLaunchKiosk = (pin: string) => {
    lockKiosk(pin);
    set((state) => ({
      ...handOver(state),
      stage: !state.session ? 'welcome' : state.isTerminalOpen ? 'terminal' : 'intake',
    }));
  };

  return (
    <Card title="🖥️ Shared Care Station Kiosk Mode" gap="md">
      <Caption text="Lock this tablet/phone at a nursing bay or pharmacy counter so walk-in patients can check in by phone number, complete Hx intake, and consult with a doctor." />
      <Button label="Launch Kiosk Mode" size="sm" onPress={() => setOpen(true)} />
      <FormSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        title="Launch Shared Care Station Kiosk"
        intro={
          hasStationPin
            ? `Choose a Staff Exit PIN for this session, or leave it blank to use your facility's saved Station PIN. ${WHAT_FOLLOWS}`
            : `Choose a 4-digit Staff Exit PIN. ${WHAT_FOLLOWS}`
        }
        fields={[
          {
            name: 'pin',
            label: '4-Digit Staff Exit PIN',
            placeholder: hasStationPin ? 'Blank = facility Station PIN' : 'Choose a PIN',
            keyboardType: 'number-pad',
            secureTextEntry: true,
            autoComplete: 'off',
            maxLength: 8,
          },
        ]}
        check={({ pin }) =>
          pin.trim().length < SHORTEST_PIN &&
          !(hasStationPin && !pin.trim()) &&
          'Enter a 4-digit Staff Exit PIN to lock the kiosk'
        }
        send={async ({ pin }) => pin.trim()}
        submit="Lock & Launch Kiosk Mode"
        ok="Shared Care Station Kiosk Mode locked"
        // Last of all: once patients have the phone, nothing more is said to whoever pressed.
        then={confirmLaunchKiosk}
        buzz="success"
      />
    </Card>
  );
}
