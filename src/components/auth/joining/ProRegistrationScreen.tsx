import { router } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { given } from '@/core/base/readers';
import { Stack } from '@/ui/Stack';
import { Row } from '@/ui/Row';
import { Button } from '@/ui/Button';
import { Checkbox } from '@/ui/Checkbox';
import { Chip } from '@/ui/Chip';
import { Choices } from '@/ui/Choices';
import { haptic } from '@/ui/haptic';
import { EmailInput } from '@/ui/EmailInput';
import { showFirstError } from '@/ui/firstError';
import { Input } from '@/ui/Input';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';
import { useRouteParams } from '@/ui/useRouteParams';

import { PasswordField } from '../passwords/PasswordField';
import { ProAuthShell } from '../ProAuthShell';
import { readParams } from '../readParams';
import { register } from './register';
import {
  BLANK,
  CENTRE_SCALES,
  checkRegistration,
  type FieldErrors,
  type FieldName,
  LICENCE_CATEGORIES,
  licenceExpires,
  MODALITIES,
  SIGN_OFF_MODELS,
  SITE_TYPES,
  siteChoice,
  siteTypeOf,
} from './registration';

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
      fail: 'We could not create your workspace. Please try again.',
      // Signed in, the person is taken to their work before this is through.
      tellLate: true,
      then: (isSignedIn) => !isSignedIn && router.replace('/landing'),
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
          <ModalityChips chosen={modalities} onChange={setModalities} />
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

      <Row gap="base" wrap>
        <Input label="State (optional)" autoCapitalize="words" containerStyle={styles.half} {...bind('state')} />
        <Input label="City (optional)" autoCapitalize="words" containerStyle={styles.half} {...bind('city')} />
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

interface ModalityChipsProps {
  chosen: readonly string[];
  onChange: (chosen: readonly string[]) => void;
}

/** Several of them, and always one at least. */
function ModalityChips({ chosen, onChange }: ModalityChipsProps) {
  const label = 'Modalities offered (seeds scan catalog automatically)';
  const toggle = (value: string) => {
    haptic.select();
    const others = chosen.filter((one) => one !== value);
    if (others.length === chosen.length) onChange([...chosen, value]);
    else if (others.length) onChange(others);
  };
  return (
    <Stack role="group" aria-label={label} gap="sm">
      <Text variant="label" muted aria-hidden>
        {label}
      </Text>
      <Row wrap>
        {MODALITIES.map(({ value, label: name }) => (
          <Chip key={value} label={name} selected={chosen.includes(value)} onPress={() => toggle(value)} />
        ))}
      </Row>
    </Stack>
  );
}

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

const styles = StyleSheet.create({
  half: { flexGrow: 1, flexBasis: 150 },
});
