import { useState } from 'react';

import { authApi } from '@/core/api/endpoints/auth';
import { getErrorCode } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { validatePhone } from '@/core/rules/phone';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { EmailInput } from '@/ui/fields/EmailInput';
import { Input } from '@/ui/fields/Input';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { compact, useFields } from '@/ui/sending/useFields';
import { toast } from '@/ui/toast';

import { checkNewPassword, NewPasswordEntry } from '../passwords/NewPasswordEntry';
import { useMayHaveWorked } from '../useMayHaveWorked';
import { MAYBE_RESET, PERHAPS_SENT, type Recovery, type Sent } from './useRecovery';

export type Channel = 'whatsapp' | 'sms';

interface PhoneRecoveryProps {
  recovery: Recovery;
  /** From the link that led here. */
  phone: string;
  email: string;
  channel: Channel;
  onReset: () => void;
}

/** A new password by a code sent to the phone. */
export function PhoneRecovery({ recovery: { attempt, busy }, onReset, ...link }: PhoneRecoveryProps) {
  const { phone, email } = link;
  const { fields, set, bind } = useFields({ phone, email, dateOfBirth: '', code: '', password: '' });
  const [channel, setChannel] = useState(link.channel);
  const [isShared, setShared] = useState(false);
  const [sent, setSent] = useState<Sent>('no');
  const wordReset = useMayHaveWorked(MAYBE_RESET, 'Could not reset password. Check your OTP code and try again.');
  const [delivery, setDelivery] = useState<Delivery>({});

  const { normalized, error } = validatePhone(fields.phone);
  const account = { phone: normalized, ...compact({ email: fields.email, dateOfBirth: fields.dateOfBirth }) };
  /** Several people can have one phone: then the account has to be named too. */
  const orNameAccount = (request: string) => ({
    identifier: normalized,
    refusals: { MULTIPLE_ACCOUNTS_FOR_PHONE: null },
    otherwise: (failure: unknown) => {
      if (getErrorCode(failure) !== 'MULTIPLE_ACCOUNTS_FOR_PHONE') return;
      setShared(true);
      toast.info(request);
    },
  });

  const send = () =>
    attempt(
      'send',
      async () => {
        setDelivery({});
        return readDelivery(await authApi.forgotPasswordPhoneOtp({ ...account, channel }));
      },
      {
        ...orNameAccount('Multiple accounts share this phone. Provide your email or date of birth to confirm.'),
        check: () => error,
        fail: 'Could not send recovery SMS OTP.',
        then: (reported) => {
          setDelivery(reported);
          setSent('yes');
          tellDelivery(reported, channel);
        },
        lost: () => setSent('perhaps'),
      },
    );
  const reset = () => {
    const { code, password } = fields;
    return attempt('reset', () => authApi.resetPasswordPhoneOtp({ ...account, code, newPassword: password }), {
      ...orNameAccount('Confirm your email or date of birth to reset.'),
      check: () => checkNewPassword(fields, 'Enter the SMS OTP code'),
      word: wordReset,
      then: onReset,
    });
  };

  return (
    <>
      <Input
        label="Phone number"
        placeholder="+234 803 123 4567"
        keyboardType="phone-pad"
        autoComplete="tel"
        textContentType="telephoneNumber"
        {...bind('phone')}
      />
      <SegmentedTabs options={CHANNELS} value={channel} onChange={setChannel} />
      {isShared && (
        <>
          <Caption text="Shared phone disambiguation" />
          <EmailInput label="Work email (optional)" {...bind('email')} />
          <Input label="Date of birth (YYYY-MM-DD, optional)" placeholder="1990-05-15" {...bind('dateOfBirth')} />
        </>
      )}
      {sent !== 'no' ? (
        <>
          {sent === 'perhaps' && <Caption tone="info" text={PERHAPS_SENT} />}
          {delivery.channel === 'email_fallback' && <Caption tone="info" text={byEmail(delivery)} />}
          {delivery.channel === 'voice' && <Caption tone="info" text="Voice call initiated with your 6-digit code." />}
          <NewPasswordEntry codeLabel="6-digit verification code" {...fields} set={set} />
          <Button label="Verify OTP & Reset Password" size="lg" loading={busy('reset')} onPress={reset} />
          <Button label="Resend code" variant="ghost" loading={busy('send')} onPress={send} />
        </>
      ) : (
        <Button
          label={channel === 'whatsapp' ? 'Send WhatsApp Recovery Code' : 'Send SMS Recovery Code'}
          size="lg"
          loading={busy('send')}
          onPress={send}
        />
      )}
    </>
  );
}

const CHANNELS: { value: Channel; label: string }[] = [
  { value: 'whatsapp', label: 'WhatsApp OTP' },
  { value: 'sms', label: 'SMS OTP' },
];

/** How the code really went out, which isn't always as asked. */
interface Delivery {
  channel?: string;
  maskedEmail?: string;
}

function readDelivery(answer: unknown): Delivery {
  const { deliveryChannel, maskedEmail } = fieldsOf(answer);
  return { channel: text(deliveryChannel), maskedEmail: text(maskedEmail) };
}

const byEmail = ({ maskedEmail = 'your email' }: Delivery) => `SMS unavailable — 6-digit code sent to ${maskedEmail}.`;

function tellDelivery(delivery: Delivery, asked: Channel): void {
  if (delivery.channel === 'email_fallback') toast.info(byEmail(delivery));
  else if (delivery.channel === 'voice') toast.info('Calling your phone now with your 6-digit recovery code.');
  else if ([delivery.channel, asked].includes('whatsapp')) toast.success('WhatsApp verification code sent.');
  else toast.success('SMS verification code sent.');
}
