import { router } from 'expo-router';
import { useState } from 'react';

import { given } from '@/core/base/readers';
import { OVERTAKEN } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Checkbox } from '@/ui/Checkbox';
import { Choices, SeveralChoices } from '@/ui/Choices';
import { EmailInput } from '@/ui/EmailInput';
import { showFirstError } from '@/ui/firstError';
import { Input } from '@/ui/Input';
import { Pressable } from '@/ui/Pressable';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';
import { useRouteParams } from '@/ui/useRouteParams';

import { PasswordField } from '../passwords/PasswordField';
import { ProAuthShell } from '../ProAuthShell';
import { readParams } from '../readParams';
import { useMayHaveWorked } from '../useMayHaveWorked';
import { register } from './register';
import { BLANK, checkRegistration, type FieldErrors, type FieldName } from './registration';
import {
  CENTRE_SCALES,
  LICENCE_CATEGORIES,
  licenceExpires,
  MODALITIES,
  SIGN_OFF_MODELS,
  SITE_TYPES,
  siteChoice,
  siteTypeOf,
} from './siteTypes';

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
  const { fields: typed, set } = useFields({ ...BLANK, ...known, contactName: name ?? '' });
  const [modalities, setModalities] = useState<readonly string[]>(['ultrasound', 'xray']);
  const [accepted, setAccepted] = useState(true);
  const [errors, setErrors] = useState<FieldErrors>({});
  const { run, busy } = useAction();
  const wordFailure = useMayHaveWorked(
    'Your account may have been created all the same: try to log in.',
    'We could not create your workspace. Please try again.',
  );

  const { label, eyebrow, title, subtitle } = siteChoice(type);
  const isPractice = type === 'private_practice';
  const expires = licenceExpires(typed.ppmvLicenceCategory);

  const change = (field: FieldName) => (text: string) => {
    set(field, text);
    setErrors((now) => ({ ...now, [field]: undefined }));
  };
  const bind = (field: FieldName) => ({ value: typed[field], error: errors[field], onChangeText: change(field) });
  const choice = (field: FieldName) => ({ value: typed[field], onChange: change(field) });

  const submit = () => {
    const registration = { type, typed, modalities, enrollmentToken, inviteToken };
    const { errors: found, applicant } = checkRegistration(registration);
    setErrors(found);
    if (!applicant) {
      showFirstError();
      return toast.error('Check the highlighted fields');
    }
    if (!inviteToken && !isPractice && !accepted) {
      return toast.error('Please accept the Partner Service Agreement to create your workspace');
    }
    return run('register', () => register(registration, applicant), {
      ok: inviteToken
        ? 'Invitation accepted! Welcome to Quenmara Pro.'
        : isPractice
          ? 'Practice account created! Continue in-app setup.'
          : `Welcome! ${typed.siteName.trim()} workspace is live in Sandbox Onboarding.`,
      word: wordFailure,
      refusals: { [OVERTAKEN]: null },
      // Signed in, the person is taken to their work before this is through.
      open: (isSignedIn) => {
        if (!isSignedIn) router.replace('/landing');
      },
    });
  };

  return (
    <ProAuthShell
      {...(inviteToken ? INVITED : { eyebrow, title, subtitle })}
      onBack={() => router.replace('/landing')}
      footer={<LogInInstead />}
    >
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
        label={isPractice ? 'Practice name (optional)' : `${label} name`}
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

      {type === 'ppmv' && (
        <>
          <Choices
            label="PPMV registration / licence category"
            options={LICENCE_CATEGORIES}
            value={typed.ppmvLicenceCategory}
            onChange={(category) => {
              set('ppmvLicenceCategory', category);
              setErrors((now) => ({ ...now, ppmvLicenceExpiry: undefined }));
            }}
          />
          <Input
            label={expires ? 'PCN PPMV Licence No.' : 'State / Business Registration No.'}
            autoCapitalize="characters"
            {...bind('ppmvLicenceNumber')}
          />
          <Input
            label={expires ? 'Licence expiry (YYYY-MM-DD)' : 'Licence / renewal expiry (YYYY-MM-DD, optional)'}
            placeholder="2027-12-31"
            {...bind('ppmvLicenceExpiry')}
          />
        </>
      )}
      {type === 'radiology_center' && (
        <>
          <Choices label="Imaging centre profile" options={CENTRE_SCALES} {...choice('centerScale')} />
          <SeveralChoices
            label="Modalities offered (seeds scan catalog automatically)"
            options={MODALITIES}
            value={modalities}
            // A centre offers one at least.
            onChange={(chosen) => chosen.length > 0 && setModalities(chosen)}
          />
          <Choices
            label="Radiologist report sign-off model"
            options={SIGN_OFF_MODELS}
            {...choice('radiologistSignoffPolicy')}
          />
          <Input
            label="RRBN Facility Reg. (optional)"
            placeholder="RRBN/..."
            autoCapitalize="characters"
            {...bind('rrbnFacilityReg')}
          />
          <Input
            label="NNRA Licence No. (optional)"
            placeholder="NNRA/..."
            autoCapitalize="characters"
            {...bind('nnraLicenseNumber')}
          />
        </>
      )}
      {!['private_practice', 'ppmv', 'radiology_center'].includes(type) && (
        <Input
          label="Facility registration / State licence no. (optional)"
          autoCapitalize="characters"
          {...bind('registrationNumber')}
        />
      )}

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
      <Button
        label={
          inviteToken
            ? 'Accept invitation & create account'
            : isPractice
              ? 'Create account & continue setup'
              : `Create ${label} workspace now`
        }
        size="lg"
        loading={busy()}
        onPress={submit}
      />
    </ProAuthShell>
  );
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
