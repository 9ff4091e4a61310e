import { useState } from 'react';

import { adminToolsApi } from '@/core/api/endpoints/platformAdmin';
import { fieldsOf } from '@/core/base/readers';
import { wordOf } from '@/core/rules/answers';
import { titleCase } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import type { AdminUserSummary } from './users';

interface UserSheetProps {
  account: AdminUserSummary;
  onStatus: (status: string) => void;
  refresh: () => unknown;
  onClose: () => void;
}

/** A temporary password lives in this sheet's state alone, and ends with it. */
export function UserSheet({ account, onStatus, refresh, onClose }: UserSheetProps) {
  const { id, name, email, role, status } = account;
  const isSuperAdmin = useAuthStore(({ user }) => user?.role === 'super_admin');
  /** Nothing until the server asks for a code. */
  const [code, setCode] = useState<string>();
  const [password, setPassword] = useState('');
  const { run, busy } = useAction({ exclusive: true });
  const isLocked = busy();
  const isSuspended = status === 'suspended';

  const askForCode = () => {
    setCode((typed) => typed ?? '');
    toast.info('OTP required — enter the code sent to your email');
  };
  const changeStatus = (next: 'active' | 'suspended') =>
    run('status', () => adminToolsApi.setUserStatus(id, next, code?.trim()), {
      about: name,
      ok: (answer) => (needsCode(answer) ? null : next === 'suspended' ? 'User suspended' : 'User reactivated'),
      fail: 'Could not change status',
      say: (failure) => (/otp/i.test(failure) ? askForCode() : toast.error(failure)),
      then: (answer) => {
        if (needsCode(answer)) return askForCode();
        haptic.success();
        onStatus(next);
        setCode(undefined);
      },
      refresh,
    });
  const forceLogout = () =>
    run('logout', () => adminToolsApi.forceLogout(id), {
      about: name,
      ok: 'All sessions terminated',
      fail: 'Could not force logout',
      buzz: 'success',
    });
  const resetPassword = () =>
    run('reset', () => adminToolsApi.resetPassword(id), {
      about: name,
      ok: 'Temporary password generated',
      fail: 'Could not reset password',
      buzz: 'success',
      then: (answer) => setPassword(wordOf(fieldsOf(answer).temporaryPassword)),
    });

  return (
    <Sheet visible title={name} locked={isLocked} onClose={onClose}>
      <Stack>
        <Row wrap>
          {!!status && <StatusBadge status={status} />}
          <StatusBadge label={titleCase(role || 'user')} tone="neutral" />
        </Row>
        <Text muted>{email}</Text>
        <Button
          label={isSuspended ? 'Reactivate user' : 'Suspend user'}
          variant={isSuspended ? 'primary' : 'danger'}
          loading={busy('status')}
          disabled={busy()}
          onPress={() => changeStatus(isSuspended ? 'active' : 'suspended')}
        />
        {code !== undefined && (
          <Input
            label="OTP code"
            placeholder="6-digit code"
            keyboardType="number-pad"
            helperText="This target is a super admin — status changes need OTP verification."
            value={code}
            onChangeText={setCode}
          />
        )}
        {isSuperAdmin ? (
          <>
            <Button
              label="Force logout"
              variant="outline"
              loading={busy('logout')}
              disabled={busy()}
              onPress={forceLogout}
            />
            <Button
              label="Reset password"
              variant="outline"
              loading={busy('reset')}
              disabled={busy()}
              onPress={resetPassword}
            />
          </>
        ) : (
          <Caption text="Force-logout and password reset require a super admin." />
        )}
        {!!password && (
          <Notice tone="neutral" text="Temporary password (share securely — shown once):">
            <Text variant="heading" selectable>
              {password}
            </Text>
          </Notice>
        )}
      </Stack>
    </Sheet>
  );
}

const needsCode = (answer: unknown) => fieldsOf(answer).requiresOTP === true;
