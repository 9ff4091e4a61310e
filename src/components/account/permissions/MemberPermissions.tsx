import { useEffect, useRef, useState } from 'react';

import { sandboxControlApi } from '@/core/api/endpoints/environment';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { humanizeRole } from '@/core/rules/roles';
import { titleCase } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { isDedicatedDemoSandboxAccount } from '@/core/session/environment';
import type { SessionUser } from '@/core/session/sessionUser';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { EmptyState } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/ErrorView';
import { haptic } from '@/ui/haptic';
import { LoadingList } from '@/ui/LoadingList';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import type { useAction } from '@/ui/useAction';
import { useBackButton } from '@/ui/useBackButton';

import {
  loadPermissions,
  RADIOLOGY_RELEASE,
  readSandboxAccess,
  savePermissions,
  type PermissionModule,
  type StaffMember,
  UNREAD_PERMISSIONS,
} from './staff';

interface MemberPermissionsProps {
  facilityId: string;
  member: StaffMember;
  modules: PermissionModule[];
  actions: ReturnType<typeof useAction>;
  onClose: () => void;
  onChanged: () => Promise<void>;
  /** The server has said how the member stands now. */
  onUpdated: (change: Partial<StaffMember>) => void;
}

/** What one member may do. Mounted anew for each, so that nothing set for one is saved for another. */
export function MemberPermissions(props: MemberPermissionsProps) {
  const { facilityId, member, modules, actions, onClose, onChanged, onUpdated } = props;
  const { userId, name, email, role } = member;
  const { busy } = actions;
  const saving = `save ${userId}`;
  const signingOff = `sign-off ${userId}`;
  const admin = useAuthStore((session) => session.user);
  // Read while the right is still being changed, the list would undo it with the next save.
  const [isSettled, settle] = useState(!busy(signingOff));
  if (!isSettled && !busy(signingOff)) settle(true);
  const held = useLoad(isSettled ? userId : null, () => loadPermissions(facilityId, userId), {
    on: 'open',
    fail: UNREAD_PERMISSIONS,
  });
  const [edited, setEdited] = useState<string[]>();
  const keys = edited ?? held.data ?? [];
  const give = (key: string, isGiven: boolean) =>
    setEdited((now) => [...(now ?? held.data ?? []).filter((one) => one !== key), ...(isGiven ? [key] : [])]);

  // Either would undo the other.
  const isHeld = busy(saving) || busy(signingOff) || !held.data;

  // The screen stays while another member is opened: by then words about this one need the name.
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  const run: typeof actions.run = (key, send, words) =>
    actions.run(key, send, { about: name || email, isCurrent: () => isOpen.current, ...words });

  const save = () =>
    run(saving, () => savePermissions(facilityId, userId, held.data ?? [], keys), {
      ok: 'Permissions updated',
      fail: 'Could not save permissions',
      buzz: 'both',
      then: onClose,
      refresh: onChanged,
    });
  const allowSignOff = (isAllowed: boolean) => {
    const change = isAllowed ? { grant: [RADIOLOGY_RELEASE] } : { revoke: [RADIOLOGY_RELEASE] };
    return run(signingOff, () => radiologyStaffApi.updateStaffRadiologyPermissions(facilityId, userId, change), {
      ok: `Reporting radiologist ${isAllowed ? 'enabled' : 'revoked'}`,
      fail: 'Could not update radiologist authority',
      buzz: 'success',
      then: () => give(RADIOLOGY_RELEASE, isAllowed),
      refresh: onChanged,
    });
  };

  useBackButton(onClose);

  const categories = [...new Set(modules.map(({ category }) => category))];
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
            disabled={isHeld}
            onChange={(isAllowed) => void allowSignOff(isAllowed)}
          />
        </Card>
      )}
      {!member.isSandboxAccount && !isDedicatedDemoSandboxAccount({ userId, email, facilityId }) && (
        <SandboxAccess member={member} actions={{ run, busy }} onUpdated={onUpdated} />
      )}
      {held.loading || !isSettled ? (
        <LoadingList count={2} />
      ) : !held.data ? (
        <ErrorView message={held.error?.message} onRetry={held.reload} />
      ) : (
        categories.map((category) => (
          <Section key={category} title={category}>
            <Card rows>
              {modules
                .filter((module) => module.category === category)
                .map(({ key, label, description }) => (
                  <SwitchRow
                    key={key}
                    title={label}
                    note={description}
                    isOn={keys.includes(key)}
                    disabled={busy(saving)}
                    onChange={(isGiven) => {
                      haptic.select();
                      give(key, isGiven);
                    }}
                  />
                ))}
            </Card>
          </Section>
        ))
      )}
      {held.data && !categories.length && (
        <EmptyState
          emoji="🧩"
          title="No permission modules configured"
          description="Ask a platform administrator to configure modules for this facility before assigning permissions."
        />
      )}
      <Button
        label={busy(saving) ? 'Saving...' : 'Save Permissions'}
        size="lg"
        loading={busy(saving)}
        disabled={isHeld || !categories.length}
        onPress={() => void save()}
      />
    </Screen>
  );
}

const isRadiology = (admin: SessionUser | null) =>
  admin?.role === 'rad_admin' || admin?.facilityType?.toLowerCase() === 'radiology_center';

function SandboxAccess({
  member,
  actions,
  onUpdated,
}: Pick<MemberPermissionsProps, 'member' | 'actions' | 'onUpdated'>) {
  const { userId, isLiveOnly, asksForSandbox } = member;
  const action = `sandbox ${userId}`;
  // The list behind it shows this, too, whoever is on show by then.
  const toggle = async (isAllowed: boolean) =>
    onUpdated(readSandboxAccess(fieldsOf(await sandboxControlApi.toggleUserSandbox(userId, isAllowed))));
  const allow = (isAllowed: boolean) =>
    actions.run(action, () => toggle(isAllowed), {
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
        disabled={actions.busy(action)}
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
