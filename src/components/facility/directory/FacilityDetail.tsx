import { router } from 'expo-router';
import { useState } from 'react';

import { SITE_ADMIN_ROLES } from '@/components/shell/facility-choice/financeCaps';
import { useLoad, type LoadResult } from '@/core/data/useLoad';
import { wordOf } from '@/core/rules/answers';
import { titleCase } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { RecordState } from '@/ui/lists/RecordState';
import { Marks } from '@/ui/Marks';
import { FailedPart } from '@/ui/readNotices';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Subject } from '@/ui/Subject';

import { AnnouncementSheet } from '../console/AnnouncementSheet';
import { CareStationCard } from '../settings/CareStationCard';
import { CentralCoverCard } from '../settings/CentralCoverCard';
import { CreditPolicyCard } from '../settings/CreditPolicyCard';
import { DeliveryCard } from '../settings/DeliveryCard';
import { loadFacilitySettings, siteKindOf, type FacilitySettings } from '../settings/facilitySettings';
import { ModulesCard } from '../settings/ModulesCard';
import { RadiologyCard } from '../settings/RadiologyCard';
import { SupportModeCard } from '../settings/SupportModeCard';
import { FacilityDashboard } from './FacilityDashboard';

const MODULE_EDITORS = ['admin', 'super_admin', 'platform_pharmacist'];
const PLATFORM_ADMINS = ['admin', 'super_admin'];
const SETTINGS_EDITORS = [...PLATFORM_ADMINS, ...SITE_ADMIN_ROLES];
const DELIVERING_TYPES = ['pharmacy', 'ppmv', 'clinic', 'hospital', 'radiology_center', ''];

/** One facility: its figures and, for those who may, its settings. */
export function FacilityDetail() {
  const { id, name } = useRouteParams();
  return (
    <Subject name={wordOf(name)}>
      <Detail key={wordOf(id)} id={wordOf(id)} openingName={wordOf(name, 'Facility')} />
    </Subject>
  );
}

function Detail({ id, openingName }: { id: string; openingName: string }) {
  const user = useAuthStore((session) => session.user);
  const role = user?.role ?? '';
  const load = async (): Promise<FacilitySettings> => {
    const settings = await loadFacilitySettings(id, role);
    // Without the profile its cards would go, and what was typed into them: what is held stays on show instead.
    if (settings.profileFailure && read.data && !read.data.profileFailure) throw new Error(settings.profileFailure);
    return settings;
  };
  const read: LoadResult<FacilitySettings> = useLoad(id, load, { fail: 'Could not load facility' });
  const { name, type = '', status } = read.data?.facility ?? {};
  const isOwn = user?.facilityId === id;
  const { isLaboratory, isRadiology } = siteKindOf(type, role);
  const [isMessaging, setMessaging] = useState(false);
  // The platform's broadcast reaches everybody on it, patients included.
  const messageStaff = () => (PLATFORM_ADMINS.includes(role) ? router.push('/admin/broadcast') : setMessaging(true));
  const mayEdit = isOwn || SETTINGS_EDITORS.includes(role);

  return (
    <Screen
      scroll
      title={name || openingName}
      subtitle={`${titleCase(type) || 'Facility'} dashboard`}
      headerLeft={<BackNav />}
      headerRight={!!status && <StatusBadge status={status} />}
    >
      <RecordState of={{ ...read, accessError: null }} skeletons={3}>
        {(settings) => (
          <Stack gap="lg">
            <FacilityDashboard settings={settings} isOwn={isOwn} />
            <Columns>
              {mayEdit && <ProfileEditors id={id} read={read} settings={settings} isLaboratory={isLaboratory} />}
              <Column>
                {mayEdit && isRadiology && <Radiology id={id} read={read} settings={settings} />}
                {mayEdit && <CareStationCard facilityId={id} face="record" isLaboratory={isLaboratory} />}
                <Modules id={id} read={read} settings={settings} canEdit={MODULE_EDITORS.includes(role)} />
                {isOwn && !isLaboratory && (
                  <CentralCoverCard facilityId={id} canEdit={user?.adminTier !== 'assistant'} />
                )}
              </Column>
            </Columns>
            {isOwn && (
              <Row equal={200}>
                <Button label="Manage Staff" onPress={() => router.push('/staff-permissions')} />
                <Button
                  label="Invite Staff"
                  variant="outline"
                  onPress={() => router.push('/(tabs)/facility-console')}
                />
                <Button label="Message Staff" variant="outline" onPress={messageStaff} />
              </Row>
            )}
          </Stack>
        )}
      </RecordState>
      <AnnouncementSheet visible={isMessaging} facilityId={id} onClose={() => setMessaging(false)} />
    </Screen>
  );
}

/** What every group of editors needs: the settings, and the read that keeps what they save. */
interface PartProps {
  id: string;
  read: LoadResult<FacilitySettings>;
  settings: FacilitySettings;
}

function ProfileEditors({ id, read, settings, isLaboratory }: PartProps & { isLaboratory: boolean }) {
  const { facility, credit, profileFailure } = settings;
  const keep = (saved: Partial<FacilitySettings>) => read.update((held) => ({ ...held, ...saved }));
  return (
    <Column>
      {profileFailure !== undefined && (
        <FailedPart title="Could not load delivery and support settings" note={profileFailure} onRetry={read.refresh} />
      )}
      {!profileFailure && !isLaboratory && DELIVERING_TYPES.includes(facility.type) && (
        <DeliveryCard
          facilityId={id}
          stored={settings.deliveryEnabled}
          onSaved={(deliveryEnabled) => keep({ deliveryEnabled })}
          refresh={read.refresh}
        />
      )}
      {!profileFailure && (
        <SupportModeCard
          facilityId={id}
          intro="Quenmara Central Support can handle everything by default, or forward patient inquiries directly to your site while retaining tracking oversight."
          fail="Could not update support handling mode"
          stored={settings.supportMode}
          onSaved={(supportMode) => keep({ supportMode })}
          refresh={read.refresh}
        />
      )}
      {'failure' in credit ? (
        <FailedPart title="Could not load the credit policy" note={credit.failure} onRetry={read.refresh} />
      ) : (
        <CreditPolicyCard
          facilityId={id}
          name={facility.name}
          stored={credit}
          onSaved={(saved) => keep({ credit: saved })}
          refresh={read.refresh}
        />
      )}
    </Column>
  );
}

const Radiology = ({ id, read, settings: { radiology } }: PartProps) =>
  'failure' in radiology ? (
    <FailedPart title="Could not load the radiology settings" note={radiology.failure} onRetry={read.refresh} />
  ) : (
    <RadiologyCard
      facilityId={id}
      stored={radiology}
      onSaved={(saved) => read.update((held) => ({ ...held, radiology: saved }))}
      refresh={read.refresh}
    />
  );

function Modules({ id, read, settings: { facility, recordFailure }, canEdit }: PartProps & { canEdit: boolean }) {
  const { modules = [] } = facility;
  if (canEdit && recordFailure) {
    return <FailedPart title="Could not load the facility's modules" note={recordFailure} onRetry={read.refresh} />;
  }
  if (canEdit) {
    const keep = (saved: string[]) =>
      read.update((held) => ({ ...held, facility: { ...held.facility, modules: saved } }));
    return <ModulesCard facilityId={id} stored={modules} onSaved={keep} refresh={read.refresh} />;
  }
  return (
    modules.length > 0 && (
      <Card title="Enabled modules">
        <Marks marks={modules.map((key) => [titleCase(key), 'success'])} />
      </Card>
    )
  );
}
