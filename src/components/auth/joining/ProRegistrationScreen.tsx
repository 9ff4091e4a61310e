import { router } from 'expo-router';
import { useState } from 'react';

import { given } from '@/core/base/readers';
import { OVERTAKEN } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Choices } from '@/ui/fields/Choices';
import { EmailInput } from '@/ui/fields/EmailInput';
import { showFirstError } from '@/ui/fields/firstError';
import { Input } from '@/ui/fields/Input';
import { Pressable } from '@/ui/Pressable';
import { Row } from '@/ui/Row';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { useAction } from '@/ui/sending/useAction';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { PasswordField } from '../passwords/PasswordField';
import { ProAuthShell } from '../ProAuthShell';
import { readParams } from '../readParams';
import { useMayHaveWorked } from '../useMayHaveWorked';
import { register } from './register';
import { checkRegistration, type Registration } from './registration';
import { SiteFields } from './SiteFields';
import { SITE_TYPES, siteChoice, siteTypeOf } from './siteTypes';
import { useRegistrationForm } from './useRegistrationForm';

/** Creates a doctor's practice, a facility with its administrator, or the account of somebody invited. */
export function ProRegistrationScreen() {
  const params = useRouteParams();
  const { enrollmentToken, inviteToken, name, ...known } = readParams(params, {
    enrollmentToken: 'token',
    inviteToken: 'token',
    name: 120,
    siteName: 160,
    email: 160,
    phone: 40,
  });
  const [type, setType] = useState(() => siteTypeOf(given(params.track, params.type)));
  const form = useRegistrationForm({ ...known, contactName: name ?? '' });
  const [modalities, setModalities] = useState<readonly string[]>(['ultrasound', 'xray']);
  const [accepted, setAccepted] = useState(true);
  const { run, busy } = useAction();
  const wordFailure = useMayHaveWorked(
    'Your account may have been created all the same: try to log in.',
    'We could not create your workspace. Please try again.',
  );

  const { bind, setErrors } = form;
  const isPractice = type === 'private_practice';
  const registration = { type, typed: form.typed, modalities, enrollmentToken, inviteToken };
  const { heading, verb, ok } = wordsOf(registration);

  const submit = () => {
    const { errors, applicant } = checkRegistration(registration);
    setErrors(errors);
    if (!applicant) {
      showFirstError();
      return toast.error('Check the highlighted fields');
    }
    if (!inviteToken && !isPractice && !accepted) {
      return toast.error('Please accept the Partner Service Agreement to create your workspace');
    }
    return run('register', () => register(registration, applicant), {
      ok,
      word: wordFailure,
      refusals: { [OVERTAKEN]: null },
      // Signed in, the person is taken to their work before this is through.
      open: (isSignedIn) => {
        if (!isSignedIn) router.replace('/landing');
      },
    });
  };

  return (
    <ProAuthShell {...heading} onBack={() => router.replace('/landing')} footer={<LogInInstead />}>
      <Choices
        label="Registration type"
        options={SITE_TYPES}
        value={type}
        onChange={(next) => {
          setType(next);
          setErrors({});
        }}
      />
      <Input
        label={isPractice ? 'Your full name (Dr.)' : 'Admin / Owner full name'}
        autoCapitalize="words"
        autoComplete="name"
        {...bind('contactName')}
      />
      <Input
        label={isPractice ? 'Practice name (optional)' : `${siteChoice(type).label} name`}
        autoCapitalize="words"
        {...bind('siteName')}
      />
      <EmailInput label="Email" {...bind('email')} />
      <Input label="Phone number" keyboardType="phone-pad" autoComplete="tel" {...bind('phone')} />
      <PasswordField
        label="Create password"
        isNew
        helperText="At least 10 characters with an uppercase letter, number and symbol."
        {...bind('password')}
      />
      <SiteFields type={type} form={form} modalities={modalities} onModalities={setModalities} />
      <Row gap="base" equal={150}>
        <Input label="State (optional)" autoCapitalize="words" {...bind('state')} />
        <Input label="City (optional)" autoCapitalize="words" {...bind('city')} />
      </Row>
      <Input label="Anything we should know? (optional)" multiline maxLength={1000} {...bind('notes')} />
      <Checkbox
        label={
          isPractice
            ? 'Your practice account stays private and off Quenmara Central until your MDCN license is verified.'
            : 'Your facility workspace, Nigerian scan/test catalog & Sandbox Onboarding open immediately — switch to Live in 1 tap when ready.'
        }
        checked={accepted}
        onChange={setAccepted}
      />
      <Button label={verb} size="lg" loading={busy()} onPress={submit} />
    </ProAuthShell>
  );
}

/** An invitation leads into a workspace that exists; whoever comes without one begins a practice or a facility. */
function wordsOf({ type, typed, inviteToken }: Registration) {
  if (inviteToken) {
    return {
      heading: INVITED,
      verb: 'Accept invitation & create account',
      ok: 'Invitation accepted! Welcome to Quenmara Pro.',
    };
  }
  const { label, eyebrow, title, subtitle } = siteChoice(type);
  const heading = { eyebrow, title, subtitle };
  if (type === 'private_practice') {
    return {
      heading,
      verb: 'Create account & continue setup',
      ok: 'Practice account created! Continue in-app setup.',
    };
  }
  return {
    heading,
    verb: `Create ${label} workspace now`,
    ok: `Welcome! ${typed.siteName.trim()} workspace is live in Sandbox Onboarding.`,
  };
}

const INVITED = {
  eyebrow: 'Verified Invitation',
  title: 'Complete invited registration',
  subtitle: 'Create your password to finish joining your invited Quenmara Pro workspace.',
};

function LogInInstead() {
  return (
    <Pressable role="link" hitSlop={12} onPress={() => router.replace('/(auth)/login')}>
      <Text variant="caption" muted center>
        Already have a Quenmara account?{' '}
        <Text variant="caption" tone="primary">
          Log in
        </Text>
      </Text>
    </Pressable>
  );
}
