import { router } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { text } from '@/core/base/readers';
import { useAuthStore, useIsSignedIn } from '@/core/session/authStore';
import { describePasskeyError } from '@/core/session/passkeys';
import { setPostAuthRedirect } from '@/core/session/redirect';
import { usePasskey } from '@/core/session/usePasskey';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Dot } from '@/ui/Dot';
import { EmailInput } from '@/ui/fields/EmailInput';
import { Row } from '@/ui/Row';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { toast } from '@/ui/toast';

import { PasswordField } from '../passwords/PasswordField';
import { ProAuthShell } from '../ProAuthShell';
import { SecondFactorStep } from './SecondFactorStep';
import { SignInTrouble, TOLD_IN_FORM } from './SignInTrouble';

/** Signs staff in. Where they go from here is the route guard's to say. */
export function ProLoginScreen() {
  const redirect = text(useRouteParams().redirect);
  useEffect(() => {
    if (redirect) setPostAuthRedirect(redirect);
  }, [redirect]);
  const pending = useAuthStore((session) => session.mfaPending);
  const isSignedIn = useIsSignedIn();
  const [challenge, setChallenge] = useState(pending);
  // Whoever has just passed it doesn't see the first form again on the way to work.
  if (challenge !== pending && !isSignedIn) setChallenge(pending);
  // Stays here while the second factor is asked for, so that whoever comes back finds it.
  const form = useFields({ email: '', password: '' });
  return challenge ? <SecondFactorStep key={challenge.mfaToken} challenge={challenge} /> : <SignInForm {...form} />;
}

type Form = ReturnType<typeof useFields<'email' | 'password'>>;

function SignInForm({ fields, bind }: Form) {
  const login = useAuthStore((session) => session.login);
  const passkey = usePasskey();
  const { run, busy } = useAction();
  const [refusal, setRefusal] = useState<unknown>();
  const passwordField = useRef<TextInput>(null);

  const email = fields.email.trim();
  const signIn = () =>
    run(
      'password',
      () => {
        setRefusal(undefined);
        return login(email, fields.password);
      },
      {
        check: () => (!fields.email || !fields.password) && 'Enter your email and password',
        fail: 'Login failed',
        refusals: TOLD_IN_FORM,
        otherwise: setRefusal,
      },
    );
  const recover = () => router.push('/(auth)/forgot-password');

  return (
    <ProAuthShell
      eyebrow="Care team command center"
      title="Your clinical workstation"
      subtitle="Sign in to pick up your queue, chart patients, and stay ahead of every alert."
      trust="For healthcare professionals on the Quenmara network."
      footer={<PatientApp />}
    >
      <SignInTrouble refusal={refusal} email={email} />
      <EmailInput
        label="Work email"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => passwordField.current?.focus()}
        {...bind('email')}
      />
      <PasswordField
        ref={passwordField}
        label="Password"
        returnKeyType="go"
        onSubmitEditing={signIn}
        {...bind('password')}
      />
      <Row end>
        <Button label="Forgot password?" variant="ghost" size="sm" fullWidth={false} onPress={recover} />
      </Row>
      <Button label="Sign in" size="lg" loading={busy('password')} onPress={signIn} />
      {passkey.available && (
        <Button
          label="Sign in with a passkey"
          variant="outline"
          size="lg"
          loading={busy('passkey')}
          disabled={busy('password')}
          onPress={() => run('passkey', passkey.signIn, { word: describePasskeyError })}
        />
      )}
      <Row>
        <Dot tone="primary" size={6} />
        <Caption grow text="Staff accounts require multi-factor authentication" />
      </Row>
    </ProAuthShell>
  );
}

const PatientApp = () => (
  <>
    <Caption center text="Healthcare staff only. Patients, download the Quenmara app." />
    <Button
      label="Download Quenmara patient app"
      variant="ghost"
      size="sm"
      fullWidth={false}
      onPress={() => toast.info('The Quenmara patient app is available on the App Store and Google Play.')}
    />
  </>
);
