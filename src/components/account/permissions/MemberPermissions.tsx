import { useState } from 'react';

import { sandboxControlApi } from '@/core/api/endpoints/environment';
import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { withChoice } from '@/core/rules/choices';
import { humanizeRole } from '@/core/rules/roles';
import { titleCase } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { isDedicatedDemoSandboxAccount } from '@/core/session/environment';
import type { SessionUser } from '@/core/session/sessionUser';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { EmptyState } from '@/ui/EmptyState';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { haptic } from '@/ui/haptic';
import { ErrorView } from '@/ui/lists/ErrorView';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Screen } from '@/ui/screens/Screen';
import { useBackButton } from '@/ui/screens/useBackButton';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import {
  allowSignOff,
  loadPermissions,
  RADIOLOGY_RELEASE,
  readSandboxAccess,
  type PermissionModule,
  type StaffMember,
  UNREAD_PERMISSIONS,
} from './staff';

interface MemberPermissionsProps {
  facilityId: string;
  member: StaffMember;
  modules: PermissionModule[];
  onClose: () => void;
  onChanged: () => Promise<void>;
  /** The server has said how the member stands now. */
  onUpdated: (change: Partial<StaffMember>) => void;
}

/** What one member may do. Mounted anew for each, so that nothing set for one is saved for another. */
export function MemberPermissions(props: MemberPermissionsProps) {
  const { facilityId, member, modules, onClose, onChanged, onUpdated } = props;
  const { userId, name, email, role } = member;
  const admin = useAuthStore((session) => session.user);
  const { run, busy } = useAction({ thing: `permissions of ${userId}` });
  const isSaving = busy('save');
  const isSigningOff = busy('sign-off');
  // Read while they are still being changed, the rights would stay on show as they were before.
  const [isSettled, settle] = useState(!busy());
  if (!isSettled && !busy()) settle(true);
  const held = useLoad(isSettled ? userId : null, () => loadPermissions(facilityId, userId), {
    fail: UNREAD_PERMISSIONS,
  });
  // Apart from what is held: that is read again whenever the administrator comes back to it.
  const [changes, setChanges] = useState<Record<string, boolean>>({});
  const keys = Object.entries(changes).reduce(
    (given, [key, isGiven]) => withChoice(given, key, isGiven),
    held.data ?? [],
  );
  const give = (key: string, isGiven: boolean) => setChanges((now) => ({ ...now, [key]: isGiven }));
  // A save and the switch of that right would undo each other.
  const isLocked = isSaving || isSigningOff || !held.data;
  useBackButton(onClose);

  const save = () =>
    run('save', () => facilityAdminApi.updateStaffPermissions(facilityId, userId, keys), {
      ok: 'Permissions updated',
      fail: 'Could not save permissions',
      buzz: 'both',
      then: onClose,
      refresh: onChanged,
    });
  const changeSignOff = (isAllowed: boolean) =>
    run('sign-off', () => allowSignOff(facilityId, userId, isAllowed), {
      ok: `Reporting radiologist ${isAllowed ? 'enabled' : 'revoked'}`,
      fail: 'Could not update radiologist authority',
      buzz: 'success',
      then: () => give(RADIOLOGY_RELEASE, isAllowed),
      refresh: onChanged,
    });

  return (
    <Screen
      scroll
      title={`Permissions — ${name}`}
      headerLeft={<Button label="Back" variant="ghost" size="sm" fullWidth={false} onPress={onClose} />}
      maxWidth={720}
      gap="base"
    >
      <Card>
        <CardHead title={name || email} caption={email}>
          <StatusBadge tone="neutral" dot={false} label={titleCase(humanizeRole(role))} />
        </CardHead>
      </Card>
      {role === 'doctor' && isRadiology(admin) && (
        <Card rows>
          <SwitchRow
            title="Reporting Radiologist Sign-Off Authority"
            note="Grants clinical.radiology_release so this physician can finalize preliminary imaging reports and trigger QR-verified PDFs."
            isOn={keys.includes(RADIOLOGY_RELEASE)}
            disabled={isLocked}
            onChange={(isAllowed) => void changeSignOff(isAllowed)}
          />
        </Card>
      )}
      {!member.isSandboxAccount && !isDedicatedDemoSandboxAccount({ userId, email, facilityId }) && (
        <SandboxAccess member={member} onUpdated={onUpdated} />
      )}
      {held.loading || !isSettled ? (
        <LoadingList count={2} />
      ) : held.data ? (
        <Modules modules={modules} given={keys} disabled={isSaving} onGive={give} />
      ) : (
        <ErrorView message={held.error?.message} onRetry={held.reload} />
      )}
      <Button
        label={isSaving ? 'Saving...' : 'Save Permissions'}
        size="lg"
        loading={isSaving}
        disabled={isLocked || !modules.length}
        onPress={() => void save()}
      />
    </Screen>
  );
}

const isRadiology = (admin: SessionUser | null) =>
  admin?.role === 'rad_admin' || admin?.facilityType?.toLowerCase() === 'radiology_center';

interface ModulesProps {
  modules: PermissionModule[];
  /** By their keys. */
  given: string[];
  disabled: boolean;
  onGive: (key: string, isGiven: boolean) => void;
}

/** A switch for each, by their categories. */
function Modules({ modules, given, disabled, onGive }: ModulesProps) {
  if (!modules.length) {
    return (
      <EmptyState
        emoji="🧩"
        title="No permission modules configured"
        description="Ask a platform administrator to configure modules for this facility before assigning permissions."
      />
    );
  }
  return [...new Set(modules.map(({ category }) => category))].map((category) => (
    <Section key={category} title={category}>
      <Card rows>
        {modules
          .filter((module) => module.category === category)
          .map(({ key, label, description }) => (
            <SwitchRow
              key={key}
              title={label}
              note={description}
              isOn={given.includes(key)}
              disabled={disabled}
              onChange={(isGiven) => {
                haptic.select();
                onGive(key, isGiven);
              }}
            />
          ))}
      </Card>
    </Section>
  ));
}

function SandboxAccess({ member, onUpdated }: Pick<MemberPermissionsProps, 'member' | 'onUpdated'>) {
  const { userId, isLiveOnly, asksForSandbox } = member;
  const { run, busy } = useAction({ thing: `sandbox access of ${userId}` });
  // The list behind it shows this, too, whoever is on show by then.
  const toggle = async (isAllowed: boolean) =>
    onUpdated(readSandboxAccess(fieldsOf(await sandboxControlApi.toggleUserSandbox(userId, isAllowed))));
  const allow = (isAllowed: boolean) =>
    run('allow', () => toggle(isAllowed), {
      ok: isAllowed
        ? 'Sandbox Mode enabled for staff member.'
        : 'Sandbox Mode turned OFF for staff member (Live Mode Only).',
      fail: 'Could not update Sandbox Mode setting',
      buzz: 'both',
    });
  return (
    <Card rows>
      <SwitchRow
        title="Sandbox Training Mode Access"
        note={
          isLiveOnly
            ? 'Turned OFF — locked to Live Mode until re-enabled here.'
            : 'Staff member can switch between Live and Sandbox Mode themselves.'
        }
        isOn={!isLiveOnly}
        disabled={busy()}
        onChange={(isAllowed) => void allow(isAllowed)}
      />
      {asksForSandbox && (
        <Stack role="status" gap="none" bottom="sm">
          <Text variant="caption" tone="warning" strong>
            📩 Staff requested Sandbox re-enablement
          </Text>
        </Stack>
      )}
    </Card>
  );
}
