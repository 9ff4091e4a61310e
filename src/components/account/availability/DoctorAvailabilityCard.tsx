import { Section } from '@/ui/Section';

import { CredentialRequiredCard } from '../credentials/CredentialRequiredCard';
import { useCredentialGate } from '../credentials/useCredentialGate';
import { AvailabilityCard } from './AvailabilityCard';
import { useDoctorAvailability } from './useDoctorAvailability';

/** A doctor's switch for new consults, and what keeps it off. */
export function DoctorAvailabilityCard() {
  const gate = useCredentialGate();
  const { online, saving, blocked, toggle, trouble } = useDoctorAvailability({ blocked: gate.blocked });
  return (
    <Section title="Availability">
      <CredentialRequiredCard state={gate} />
      <AvailabilityCard
        {...LOOKS[blocked ? 'blocked' : online ? 'online' : 'offline']}
        {...(trouble && { caption: trouble, isWarning: true })}
        online={online}
        saving={saving}
        disabled={blocked}
        onSwitch={toggle}
      />
    </Section>
  );
}

const LOOKS = {
  blocked: {
    title: 'Offline — credentials required',
    caption: 'Verify your professional licence to start receiving consults',
  },
  online: { title: 'Online — accepting patients', caption: 'New consults are routed to you' },
  offline: { title: 'You are offline', caption: 'Go online to start receiving consults' },
};
