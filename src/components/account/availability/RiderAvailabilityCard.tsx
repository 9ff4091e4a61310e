import { Section } from '@/ui/Section';

import { AvailabilityCard } from './AvailabilityCard';
import { useRiderAvailability } from './useRiderAvailability';

/** A rider's switch for new runs. */
export function RiderAvailabilityCard() {
  const { isOnline, toggleOnline, saving } = useRiderAvailability();
  const look = isOnline === undefined ? UNKNOWN : isOnline ? ONLINE : OFFLINE;
  return (
    <Section title="Availability">
      <AvailabilityCard {...look} online={isOnline} saving={saving} onSwitch={toggleOnline} />
    </Section>
  );
}

const UNKNOWN = {
  title: 'Are you on duty?',
  caption: 'Dispatch goes by what you last chose. Choose again to be sure.',
};
const ONLINE = { title: 'You are online', caption: 'Dispatch can assign you deliveries' };
const OFFLINE = { title: 'You are offline', caption: 'Go online to receive new runs' };
