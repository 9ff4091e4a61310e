import { SITE_ADMIN_ROLES } from '@/components/shell/facility-choice/financeCaps';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { WebHandoffCard } from '@/components/shell/home/WebHandoffCard';
import { usePoll } from '@/core/data/usePoll';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { PairedList } from '@/ui/lists/PairedList';
import { Stack } from '@/ui/Stack';

import { loadSiteStaff } from './people';
import { PersonCard } from './PersonCard';
import { PlatformHrTab } from './PlatformHrTab';

/** People, to be read: a site's for its administrators, the platform's for everybody else. */
export function HrTab() {
  const isSiteAdmin = useAuthStore(({ user }) => SITE_ADMIN_ROLES.includes(user?.role ?? ''));
  return isSiteAdmin ? <FacilityStaffTab /> : <PlatformHrTab />;
}

function FacilityStaffTab() {
  const facilityId = useFacilityId();
  const staff = usePoll(() => loadSiteStaff(facilityId), {
    interval: 60_000,
    enabled: !!facilityId,
    pollKey: facilityId,
  });
  const active = staff.data?.filter(({ status }) => !status || status.toLowerCase() === 'active');
  return (
    <PairedList
      ListHeaderComponent={
        <WorkHeader context="Facility staff" stats={{ Staff: staff.data?.length, Active: active?.length }} />
      }
      data={staff.data ?? []}
      state={{
        of: staff,
        noFacility: !facilityId && 'Ask a platform admin to link your account to a facility.',
        whenStale: 'nothing',
        empty: {
          emoji: '👥',
          title: 'No staff yet',
          description: 'Invite staff from the facility console or the web dashboard.',
        },
      }}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <PersonCard person={item} />}
      ListFooterComponent={
        <Stack top="md">
          <WebHandoffCard description="Inviting, suspending and changing permissions for staff are on the facility console and the web dashboard." />
        </Stack>
      }
    />
  );
}
