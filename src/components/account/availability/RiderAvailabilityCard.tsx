import { useState } from 'react';

import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/useAction';

import { AvailabilityCard } from './AvailabilityCard';

/** A rider's switch for new runs. The server doesn't tell where it stands: it starts as offline. */
export function RiderAvailabilityCard() {
  const [online, setOnline] = useState(false);
  const { run, busy } = useAction();
  const toggle = () => {
    if (busy()) return;
    setOnline(!online);
    void run('switch', () => deliveryApi.setAvailability(!online), {
      word: () => null,
      otherwise: () => setOnline(online),
    });
  };
  return (
    <Section title="Availability">
      <AvailabilityCard
        title={online ? 'You are online' : 'You are offline'}
        caption={online ? 'Dispatch can assign you deliveries' : 'Go online to receive new runs'}
        online={online}
        saving={busy()}
        onSwitch={toggle}
      />
    </Section>
  );
}
