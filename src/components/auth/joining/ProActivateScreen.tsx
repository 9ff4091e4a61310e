/*
 * Turns the token of a link and a chosen password into a session. The form hands both to
 * `activate`, which asks the server, turns patients away, keeps the first place to open and only
 * then applies the tokens. The screen doesn't navigate after a success, because the route guard
 * reacts to the new session. Failures come back as text above the form. Without a token there is
 * no form, just the ways to recover or sign in.
 */
import { router } from 'expo-router';
import { useState } from 'react';

import { hasLostAppointment } from '@/components/shell/boot/routeGuard';
import { authApi } from '@/core/api/endpoints/auth';
import { isPasswordValid } from '@/core/rules/password';
import { OVERTAKEN, useAuthStore } from '@/core/session/authStore';
import { setPostAuthRedirect } from '@/core/session/redirect';
import type { SessionUser } from '@/core/session/sessionUser';
import { readSignIn } from '@/core/session/signIn';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { Text } from '@/ui/Text';

import { GoTo } from '../GoTo';
import { isSettingUpPractice } from '../isSettingUpPractice';
import { PasswordChecklist } from '../passwords/PasswordChecklist';
import { PasswordField } from '../passwords/PasswordField';
import { ProAuthShell } from '../ProAuthShell';
import { readParams } from '../readParams';
import { useMayHaveWorked } from '../useMayHaveWorked';

/** Makes an invitation an account: the person chooses a password and is signed in. */
export function ProActivateScreen() {
  // `token` and `next` are taken out by name, so `known` holds just the source, e-mail and phone.
  // It is spread into the recovery link below, and the token must not travel along.
  const { token, next, ...known } = readParams(useRouteParams(), {
    token: 'token',
    next: 'next',
    source: 'token',
    email: 160,
    phone: 40,
  });
  const { fields, bind } = useFields({ password: '', confirmation: '' });
  const [isShown, setShown] = useState(false);
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();
  const wordFailure = useMayHaveWorked('Your account may be active all the same: try to sign in.', REFUSED);

  const { password, confirmation } = fields;
  // Both tests are needed: two empty fields match each other, and a valid password may still be
  // mistyped in the second field.
  const isReady = isPasswordValid(password) && password === confirmation;
  const submit = (link: string) =>
    run(
      'activate',
      () => {
        // Takes away the message of the last attempt before a new one starts.
        setError(undefined);
        return activate(link, password, next);
      },
      {
        say: setError,
        word: wordFailure,
        refusals: { [OVERTAKEN]: null },
        ok: 'Account activated!',
        buzz: 'both',
      },
    );
  // The phone goes first: a link with both a phone and an e-mail opens the recovery in phone mode,
  // yet carries both along.
  const recovery = {
    pathname: '/(auth)/forgot-password',
    params: { mode: known.phone ? 'phone' : 'email', ...known },
  } as const;

  // Both password fields follow one `isShown`, and just the first gets the switch for it, so they
  // are revealed and hidden together.
  return (
    <ProAuthShell
      eyebrow={known.source === 'whatsapp' ? 'WhatsApp onboarding continuation' : 'Account activation'}
      title="Activate your Pro account"
      subtitle="Set a strong password to enter your Quenmara Pro workspace."
      onBack={() => router.replace('/landing')}
    >
      {known.email && (
        <Card elevation="none" gap="xs">
          <Caption text="Activating account for" />
          <Text variant="label">{known.email}</Text>
        </Card>
      )}
      {error && <Notice tone="danger" text={error} />}
      {token ? (
        <>
          <PasswordField label="Create password" isNew shown={isShown} onShow={setShown} {...bind('password')} />
          <PasswordChecklist password={password} />
          <PasswordField label="Confirm password" isNew shown={isShown} {...bind('confirmation')} />
          <Button
            label="Activate account & continue"
            size="lg"
            loading={busy()}
            disabled={!isReady}
            onPress={() => submit(token)}
          />
          <GoTo label="Use Phone or Email OTP instead" href={recovery} variant="outline" />
        </>
      ) : (
        <>
          <GoTo label="Recover / Claim with OTP" href={recovery} />
          <GoTo label="Back to sign in" href="/(auth)/login" variant="outline" />
        </>
      )}
    </ProAuthShell>
  );
}

const REFUSED = 'Could not activate with this link. It may have expired — recover with OTP below.';
const PATIENT =
  'This is the Quenmara Pro app for healthcare staff and practices. Please open the Quenmara Patient app to activate your patient account.';

/** Opens the session of the new account; the route guard takes the person on from there. */
async function activate(token: string, password: string, next?: string): Promise<void> {
  const { applyTokens, logout, onWayIn } = useAuthStore.getState();
  const { tokens, user } = readSignIn(await onWayIn(authApi.activateAccount(token, password)));
  // Checked before the tokens are looked at, so that a patient gets the explanation and
  // `applyTokens` is not reached. A failing logout is swallowed, or its error would replace that
  // explanation.
  if (user?.role === 'patient') {
    await logout().catch(() => {});
    throw new Error(PATIENT);
  }
  if (!tokens || !user) throw new Error(REFUSED);
  const place = firstPlace(user, next);
  // Kept before the tokens are applied: the session changes with them, and the guard may move on
  // at once, when the place must already be there.
  if (place) setPostAuthRedirect(place);
  await applyTokens(tokens, user);
}

/** Where the new colleague begins, unless that is the first tab. */
function firstPlace(user: SessionUser, next?: string): string | undefined {
  // The order decides. An unopened practice goes before whatever the link asks for: with
  // `practiceSignup` true, `next=/schedule` still leads to the onboarding.
  if (isSettingUpPractice(user)) return '/practice/onboarding';
  // The guard sees to these itself; a place kept for them would open at a later sign-in.
  if (hasLostAppointment(user)) return undefined;
  // This target comes as a bare word and would fail the slash test below, so it is handled first.
  // Without a practitioner id the result is empty or undefined, and the caller keeps no place.
  if (next === 'staff-identity') return user.practitionerId && '/staff-identity';
  return next?.startsWith('/') ? next : undefined;
}
