import { useState } from 'react';

import { loadStaff } from '@/components/account/permissions/staff';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { facilityAdminApi, facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { fieldsOf } from '@/core/base/readers';
import { useSlaBoard } from '@/core/data/slaBoard';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import { wordOf } from '@/core/rules/answers';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';

import { OpeningHoursEditor } from '../hours/OpeningHoursEditor';
import { CareStationCard } from '../settings/CareStationCard';
import { CentralCoverCard } from '../settings/CentralCoverCard';
import { ifStored, siteKindOf } from '../settings/facilitySettings';
import { SupportModeCard } from '../settings/SupportModeCard';
import { AnnouncementSheet } from './AnnouncementSheet';
import { InviteSheet } from './InviteSheet';
import { CareLinks, LaboratoryLinks, RadiologyLinks } from './quickLinks';
import { SiteEnvironmentCard } from './SiteEnvironmentCard';
import { StaffList } from './StaffList';

/** A site's administrators' first screen: its figures, its work, its settings and its staff. */
export function FacilityConsoleScreen() {
  const facilityId = useFacilityId();
  if (facilityId) return <Console key={facilityId} facilityId={facilityId} />;
  return (
    <Screen scroll>
      <WorkHeader context="Facility console" />
      <EmptyState
        emoji="🏥"
        title="No facility linked"
        description="Your account isn't attached to a facility yet. Contact your administrator."
      />
    </Screen>
  );
}

function Console({ facilityId }: { facilityId: string }) {
  const user = useAuthStore((session) => session.user);
  const serverType = useLoad(facilityId, () => loadFacilityType(facilityId)).data ?? '';
  const supportMode = useLoad(facilityId, () => loadSupportMode(facilityId));
  const staff = usePoll(() => loadStaff(facilityId), { interval: 120_000 });
  const sla = useSlaBoard(facilityId, { interval: 60_000 });
  const [sheet, setSheet] = useState<'invite' | 'announce'>();
  const close = () => setSheet(undefined);

  const { isLaboratory, isRadiology } = siteKindOf(serverType || user?.facilityType?.toLowerCase(), user?.role);
  const isAssistant = user?.adminTier === 'assistant';

  return (
    <Screen
      scroll
      refreshing={staff.isRefreshing || sla.isRefreshing}
      onRefresh={() => Promise.all([staff.refresh(), sla.refresh()])}
    >
      <WorkHeader
        context={isLaboratory ? 'Laboratory site console' : 'Facility console'}
        live={!!staff.data && !staff.stale}
        liveLabel={isLaboratory ? 'my laboratory' : 'my facility'}
      />
      <Stack bottom="lg">
        <Tiles
          tiles={[
            { label: 'Staff', value: staff.data?.length },
            {
              label: 'Active',
              value: staff.data?.filter(({ status }) => status === 'active').length,
              tone: 'accent',
            },
            { label: 'In queue', value: sla.data && (sla.data.total ?? 0), tone: 'secondary' },
            { label: 'SLA breaches', value: sla.data?.breached, alarm: 'danger' },
          ]}
        />
      </Stack>
      <Columns>
        <Column>
          <Row equal>
            <Button label="Invite staff" onPress={() => setSheet('invite')} />
            <Button label="Message staff" variant="outline" onPress={() => setSheet('announce')} />
          </Row>
          <SiteEnvironmentCard />
          {isLaboratory ? (
            <LaboratoryLinks />
          ) : isRadiology ? (
            <RadiologyLinks facilityId={facilityId} />
          ) : (
            <CareLinks facilityId={facilityId} />
          )}
        </Column>
        <Column>
          <CareStationCard
            facilityId={facilityId}
            face="console"
            isLaboratory={isLaboratory}
            startsAsLaboratory={user?.role === 'lab_admin' || user?.facilityType === 'laboratory'}
          />
          <SupportModeCard
            facilityId={facilityId}
            intro="Choose whether Quenmara Central Support manages all inquiries or forwards your site's patient requests into your team's queue."
            stored={supportMode.data}
            failure={supportMode.error?.message}
            onSaved={(mode) => supportMode.update(() => mode)}
            refresh={supportMode.refresh}
          />
          {!isLaboratory && <CentralCoverCard facilityId={facilityId} canEdit={!isAssistant} />}
          <OpeningHoursEditor facilityId={facilityId} />
        </Column>
      </Columns>
      <StaffList facilityId={facilityId} of={staff} isRadiology={isRadiology} canDesignate={!isAssistant} />
      <InviteSheet
        visible={sheet === 'invite'}
        facilityId={facilityId}
        facilityType={serverType}
        refresh={staff.refresh}
        onClose={close}
      />
      <AnnouncementSheet visible={sheet === 'announce'} facilityId={facilityId} onClose={close} />
    </Screen>
  );
}

const loadFacilityType = async (facilityId: string) =>
  wordOf(fieldsOf(await facilityAdminApi.permissionModules(facilityId)).facilityType).toLowerCase();

const loadSupportMode = async (facilityId: string) =>
  wordOf(fieldsOf(await ifStored(facilityProfileApi.get(facilityId))).supportHandlingMode);
