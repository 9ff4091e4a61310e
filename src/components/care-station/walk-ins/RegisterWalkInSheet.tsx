import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { intakeApi } from '@/core/api/endpoints/intake';
import { TRIAGE_PRIORITIES } from '@/core/rules/choices';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { showFirstError } from '@/ui/firstError';
import { Input } from '@/ui/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useAttempt } from '@/ui/useAttempt';
import { withoutSent } from '@/ui/useDraft';

import { NO_ARRIVAL, walkInRequest, type Arrival } from './arrival';
import {
  buildCareStationVerifyRoute,
  classifyWalkInRegisterError,
  isUsablePhone,
  type RegistrationError,
} from './registration';
import { readWalkIn, WAITING_FOR_VITALS, walkInHref, type WalkInSession } from './walkIn';

interface RegisterWalkInSheetProps {
  visible: boolean;
  onClose: () => void;
  /** Those on the board. */
  walkIns?: WalkInSession[];
  /** Reads the board again. */
  refresh: () => Promise<void>;
}

const MOST_URGENT_FIRST = [...TRIAGE_PRIORITIES].reverse();
const PHONE_FORMAT = 'Invalid phone format. Use +country code or local format (e.g. +234 803 123 4567 or 08031234567)';

/** What is typed stays until a registration succeeds. */
export function RegisterWalkInSheet({ visible, onClose, walkIns = [], refresh }: RegisterWalkInSheetProps) {
  const [arrival, setArrival] = useState(NO_ARRIVAL);
  const [phoneError, setPhoneError] = useState<string>();
  const [refusal, setRefusal] = useState<RegistrationError>();
  // Each newcomer has a turn of their own: a board that is slow to reload doesn't hold the next one's button.
  const [turn, setTurn] = useState(0);
  const { run, busy } = useAction();
  const isSending = busy(turn);
  // What got no answer and is on the board after all must not go along with the next newcomer.
  const attempt = useAttempt<Arrival>(
    'walk-in',
    (sent) => walkIns.filter(({ name }) => name === sent.name.trim()).length,
    (sent) => {
      setArrival((now) => withoutSent(now, sent, NO_ARRIVAL));
      setRefusal({ kind: 'error', message: `${sent.name.trim()} is on the board: the registration had arrived.` });
    },
  );

  const change = (changed: Partial<Arrival>) => setArrival((now) => ({ ...now, ...changed }));
  const bind = (name: 'name' | 'age' | 'gender' | 'complaint') => ({
    value: arrival[name],
    onChangeText: (text: string) => change({ [name]: text }),
  });
  const onPhoneChange = (phone: string) => {
    change({ phone });
    setRefusal(undefined);
    setPhoneError(isUsablePhone(phone) ? undefined : PHONE_FORMAT);
  };

  const startOver = () => {
    onClose();
    setArrival(NO_ARRIVAL);
    setTurn(turn + 1);
  };
  const openTriage = (answer: unknown) => {
    const { id } = readWalkIn(answer);
    const { name, triage } = arrival;
    if (id) router.push(walkInHref({ id, name: name.trim(), status: WAITING_FOR_VITALS, triage }));
  };
  const submitRegister = () => {
    if (!arrival.name.trim()) return toast.error('Patient name is required');
    if (!isUsablePhone(arrival.phone)) {
      setPhoneError('Please fix the phone number before registering');
      return showFirstError();
    }
    setRefusal(undefined);
    void run(turn, () => attempt.send(arrival, () => intakeApi.createWalkIn(walkInRequest(arrival))), {
      ok: 'Walk-in patient registered',
      fail: 'Could not register walk-in patient',
      about: arrival.name.trim(),
      refresh,
      then: startOver,
      open: openTriage,
      otherwise: (failure) => setRefusal(classifyWalkInRegisterError(failure)),
    });
  };
  const verifyInCareStation = () => {
    onClose();
    router.push(buildCareStationVerifyRoute(arrival.phone, arrival.name));
  };

  return (
    <Sheet visible={visible} onClose={onClose} title="Register walk-in patient" locked={isSending}>
      <Stack>
        <Input label="Patient name" placeholder="Full name" autoCapitalize="words" {...bind('name')} />
        <Input
          label="Phone (optional)"
          placeholder="080... or +234..."
          keyboardType="phone-pad"
          value={arrival.phone}
          onChangeText={onPhoneChange}
          error={phoneError && `⚠️ ${phoneError}`}
        />
        <Row equal gap="md">
          <Input label="Age" placeholder="35" keyboardType="numeric" {...bind('age')} />
          <Input label="Gender" placeholder="M / F / Other" {...bind('gender')} />
        </Row>
        <Input label="Chief complaint" placeholder="Reason for visit" {...bind('complaint')} />
        <Stack gap="xs">
          <Text variant="label" muted>
            Triage category
          </Text>
          <SegmentedTabs options={MOST_URGENT_FIRST} value={arrival.triage} onChange={(triage) => change({ triage })} />
        </Stack>
        {refusal && <Refusal {...refusal} onVerify={verifyInCareStation} />}
        <Button label="Register patient" size="lg" loading={isSending} onPress={submitRegister} />
        <Button label="Cancel" variant="ghost" disabled={isSending} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

function Refusal({ kind, code, message, onVerify }: RegistrationError & { onVerify: () => void }) {
  if (kind === 'lookup_required') {
    return (
      <View testID="walkins-lookup-verification-banner">
        <Notice tone="warning" text="Returning patient requires double verification (R3)" note={message}>
          <View testID="walkins-verify-care-station-btn">
            <Button label="Verify in Care Station" size="sm" onPress={onVerify} />
          </View>
        </Notice>
      </View>
    );
  }
  if (kind === 'suspended') {
    const title = code === 'ACCOUNT_BANNED' ? 'Account Permanently Suspended' : 'Account Suspended — Walk-In Blocked';
    return (
      <View testID="walkins-suspension-banner">
        <Notice tone="danger" text={title} note={message}>
          <Caption text="This account cannot be linked or bypassed at intake. The patient must submit an appeal for review." />
        </Notice>
      </View>
    );
  }
  return <Text testID="walkins-register-error-text" variant="caption" tone="danger">{`⚠️ ${message}`}</Text>;
}
