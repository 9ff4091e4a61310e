import { isWorn, resolveHatSwitcherState } from '@/components/shell/appointments/hats';
import { signOut } from '@/components/shell/gates/signOut';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { WebHandoffCard } from '@/components/shell/home/WebHandoffCard';
import { practitionerApi } from '@/core/api/endpoints/practitioners';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { Button } from '@/ui/Button';
import { Column, Columns } from '@/ui/Columns';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { type ThemePreference, useThemeController } from '@/ui/theme';

import { DoctorAvailabilityCard } from '../availability/DoctorAvailabilityCard';
import { RiderAvailabilityCard } from '../availability/RiderAvailabilityCard';
import { AccountCard } from './AccountCard';
import { CareModeSwitch } from './CareModeSwitch';
import { EnvironmentCard } from './EnvironmentCard';
import { formatFacilityLabel } from './facilityLabel';
import { HatSwitchCard } from './HatSwitchCard';
import { IdentityCard } from './IdentityCard';
import { PracticeOnboardingCard } from './PracticeOnboardingCard';

const THEMES: { value: ThemePreference; label: string }[] = [
  { value: 'system', label: 'System' },
  { value: 'light', label: 'Light' },
  { value: 'dark', label: 'Dark' },
];

/** Who the person is, where and how they work, and the way to everything about their account. */
export function ProProfile() {
  const user = useAuthStore((session) => session.user);
  const { preference, setPreference } = useThemeController();
  const who = [userIdOf(user), user?.role, user?.facilityId].join(':');
  const { data: record } = useLoad(who, practitionerApi.me, { keep: true });
  const { activeRoles, currentAppointment: likeliest } = resolveHatSwitcherState({ user, practitionerData: record });
  // The same role at another facility is one to switch to, however likely it looks.
  const currentAppointment = likeliest && isWorn(likeliest, user, record) ? likeliest : undefined;

  const facilityName = user?.facilityName || user?.facility || currentAppointment?.facilityName;
  const facilityLabel = formatFacilityLabel(facilityName, user?.facilityId);
  return (
    <Screen scroll title="Profile" headerRight={<HeaderActions />}>
      <Columns>
        <Column>
          <IdentityCard facilityLabel={facilityLabel} />
          {activeRoles.length > 1 && <HatSwitchCard hats={activeRoles} current={currentAppointment} />}
          {user?.role === 'delivery_agent' && <RiderAvailabilityCard />}
          {user?.role === 'doctor' && (
            <>
              <DoctorAvailabilityCard />
              <PracticeOnboardingCard />
            </>
          )}
          <CareModeSwitch />
          <EnvironmentCard />
          <Section title="Appearance">
            <SegmentedTabs options={THEMES} value={preference} onChange={setPreference} />
          </Section>
        </Column>
        <Column>
          <AccountCard facilityLabel={facilityLabel} />
          <WebHandoffCard
            title="Management tools on the web"
            description="Account administration, configuration and reporting run on the Quenmara web dashboard."
          />
          <Button label="Sign Out" variant="outline" onPress={() => void signOut()} />
        </Column>
      </Columns>
    </Screen>
  );
}
