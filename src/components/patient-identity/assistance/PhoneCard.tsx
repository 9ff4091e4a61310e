import { useState } from 'react';

import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { fieldsOf } from '@/core/base/readers';
import { normalizePhone } from '@/core/rules/phone';
import { firstStr } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { OTPInput } from '@/ui/fields/OTPInput';

import type { AssistedAccount } from './useAssistedAccount';

export function PhoneCard({ account }: { account: AssistedAccount }) {
  const { patientId, values, bind, sentCode, setSentCode, write, busy, reload } = account;
  const phone = values.phone.trim();
  const [code, setCode] = useState('');
  // Another number has got no code.
  const isSent = sentCode && normalizePhone(sentCode.phone) === normalizePhone(phone);

  const sendCode = () =>
    void write('phone', () => patientAssistanceApi.sendPhoneOtp(patientId, phone), {
      check: () => !phone && 'Enter the patient phone number first',
      ok: 'Verification code sent',
      fail: 'Failed to send verification code',
      then: (answer) => {
        setCode('');
        setSentCode({ phone, hint: firstStr(fieldsOf(answer).devCode) });
      },
    });
  const checkCode = (typed: string) =>
    void write('phone', () => patientAssistanceApi.verifyPhoneOtp(patientId, typed, phone), {
      ok: 'Phone number verified',
      fail: 'Verification code invalid or expired',
      then: () => {
        setSentCode(undefined);
        reload('phone');
      },
    });

  return (
    <Card title="Phone Number & 6-Digit OTP Verification" gap="md">
      <Input label="Mobile Phone" placeholder="+2348012345678" keyboardType="phone-pad" {...bind('phone')} />
      <Button label="Send 6-Digit OTP" variant="outline" size="sm" loading={busy('phone')} onPress={sendCode} />
      {isSent && (
        <>
          {!!sentCode.hint && <Caption text={`Sandbox OTP hint: ${sentCode.hint}`} />}
          <OTPInput value={code} onChange={setCode} onComplete={checkCode} />
          <Button
            label="Verify Phone OTP"
            disabled={code.length < 6}
            loading={busy('phone')}
            onPress={() => checkCode(code)}
          />
        </>
      )}
    </Card>
  );
}
