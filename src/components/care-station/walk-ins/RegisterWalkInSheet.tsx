import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { intakeApi } from '@/core/api/endpoints/intake';
import { TRIAGE_PRIORITIES } from '@/core/rules/choices';
import { valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { showFirstError } from '@/ui/fields/firstError';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useAction } from '@/ui/sending/useAction';
import { useAttempt } from '@/ui/sending/useAttempt';
import { useKept } from '@/ui/sending/useKept';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { AGE_KEYS, ageProblem, NO_ARRIVAL, readAge, walkInRequest, type Arrival } from './arrival';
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
  /** Those on the board; nothing while nobody knows who is. */
  walkIns?: WalkInSession[];
  /** Reads the board again. */
  refresh: () => Promise<void>;
}

const MOST_URGENT_FIRST = [...TRIAGE_PRIORITIES].reverse();
const PHONE_FORMAT = 'Invalid phone format. Use +country code or local format (e.g. +234 803 123 4567 or 08031234567)';

/** What is typed stays until a registration succeeds. */
export function RegisterWalkInSheet({ visible, onClose, walkIns, refresh }: RegisterWalkInSheetProps) {
  const [arrival, setArrival] = useKept('walk-in', NO_ARRIVAL);
  const [phoneError, setPhoneError] = useState<string>();
  const [refusal, setRefusal] = useState<RegistrationError>();
  // Each newcomer has a turn of their own: a board that is slow to reload doesn't hold the next one's button.
  const [turn, setTurn] = useState(0);
  const { run, busy } = useAction();
  const isSending = busy(turn);
  const isTyped = JSON.stringify(arrival) !== JSON.stringify(NO_ARRIVAL);
  const [isBegun, setBegun] = useState(isTyped);

  const startNext = () => {
    setArrival(NO_ARRIVAL);
    setBegun(false);
    setPhoneError(undefined);
    setRefusal(undefined);
    setTurn(turn + 1);
  };
  const attempt = useAttempt<Arrival>(
    'walk-in',
    (sent) => walkIns?.filter((walkIn) => isOf(walkIn, sent)).length,
    (sent) => {
      startNext();
      setRefusal({ kind: 'error', message: `${sent.name.trim()} is on the board: the registration had arrived.` });
    },
  );
  const { lost } = attempt;

  const change = (changed: Partial<Arrival>) => setArrival((now) => ({ ...now, ...changed }));
  const bind = (name: 'name' | 'phone' | 'age' | 'gender' | 'complaint') => ({
    value: arrival[name],
    onChangeText: (text: string) => change({ [name]: text }),
    // What is being sent is held still. What may have arrived stands; what was left blank may be filled in.
    editable: !isSending && !lost?.[name],
  });
  const onPhoneChange = (phone: string) => {
    change({ phone });
    setRefusal(undefined);
    setPhoneError(isUsablePhone(phone) ? undefined : PHONE_FORMAT);
  };

  const openTriage = (answer: unknown) => {
    const { id } = readWalkIn(answer);
    const { name, triage, complaint } = arrival;
    if (id) router.push(walkInHref({ id, name: name.trim(), status: WAITING_FOR_VITALS, triage, complaint }));
  };
  const submitRegister = (arrival: Arrival) => {
    if (!arrival.name.trim()) return toast.error('Patient name is required');
    if (!isUsablePhone(arrival.phone)) {
      setPhoneError('Please fix the phone number before registering');
      return showFirstError();
    }
    if (ageProblem(arrival.age)) return showFirstError();
    setRefusal(undefined);
    const sent = lost ?? arrival;
    const since = (['phone', 'age', 'gender', 'triage'] as const).filter((name) => arrival[name] !== sent[name]);
    void run(turn, () => attempt.send(sent, () => intakeApi.createWalkIn(walkInRequest(sent))), {
      ok: since.length
        ? { message: `Registered as it was sent first, without ${since.join(' and ')}: tell the doctor.` }
        : 'Walk-in patient registered',
      fail: 'Could not register walk-in patient',
      about: arrival.name.trim(),
      refresh,
      then: () => {
        onClose();
        startNext();
      },
      open: openTriage,
      otherwise: (failure) => setRefusal(classifyWalkInRegisterError(failure)),
    });
  };
  const registerAnother = () => {
    attempt.moveOn();
    startNext();
  };
  const registerWithoutPhone = () => {
    change({ phone: '' });
    submitRegister({ ...arrival, phone: '' });
  };
  const verifyInCareStation = () => {
    onClose();
    startNext();
    router.push(buildCareStationVerifyRoute(arrival.phone, arrival.name, arrival));
  };

  const close = () => {
    setBegun(isTyped);
    onClose();
  };

  return (
    <Sheet visible={visible} onClose={close} title="Register walk-in patient">
      <Stack>
        {isBegun && !lost && (
          <Notice
            tone="warning"
            text={`The registration of ${arrival.name.trim() || 'a patient'} was begun before`}
            button={{ label: 'Another patient', disabled: isSending, onPress: registerAnother }}
          />
        )}
        <Input label="Patient name" placeholder="Full name" autoCapitalize="words" {...bind('name')} />
        <Input
          label="Phone (optional)"
          placeholder="080... or +234..."
          keyboardType="phone-pad"
          {...bind('phone')}
          onChangeText={onPhoneChange}
          error={phoneError && `⚠️ ${phoneError}`}
        />
        <Row equal gap="md">
          <Input
            label="Age"
            placeholder="35"
            {...AGE_KEYS}
            {...bind('age')}
            error={ageProblem(arrival.age) || undefined}
          />
          <Input label="Gender" placeholder="M / F / Other" {...bind('gender')} />
        </Row>
        <Input label="Chief complaint" placeholder="Reason for visit" {...bind('complaint')} />
        <Stack gap="xs">
          <Text variant="label" muted>
            Triage category
          </Text>
          <SegmentedTabs
            options={MOST_URGENT_FIRST}
            value={arrival.triage}
            onChange={(triage) => !isSending && change({ triage })}
          />
        </Stack>
        {refusal && (
          <Refusal
            {...refusal}
            onVerify={verifyInCareStation}
            onSkip={arrival.triage === 'emergency' ? registerWithoutPhone : undefined}
          />
        )}
        <Button
          label={lost ? 'Send again' : 'Register patient'}
          size="lg"
          loading={isSending}
          onPress={() => submitRegister(arrival)}
        />
        {lost && <Button label="Another patient" variant="outline" disabled={isSending} onPress={registerAnother} />}
        <Button label="Cancel" variant="ghost" onPress={close} />
      </Stack>
    </Sheet>
  );
}

/** A namesake may wait there, too: all that was told has to be the same. */
const isOf = ({ name, age, complaint = '', triage }: WalkInSession, sent: Arrival): boolean =>
  name === sent.name.trim() &&
  complaint === sent.complaint.trim() &&
  triage === sent.triage &&
  age === (valueOf(readAge(sent.age)) ?? 0);

interface RefusalProps extends RegistrationError {
  onVerify: () => void;
  /** For who can't wait for it. */
  onSkip?: () => void;
}

function Refusal({ kind, code, message, onVerify, onSkip }: RefusalProps) {
  if (kind === 'lookup_required') {
    return (
      <View testID="walkins-lookup-verification-banner">
        <Notice tone="warning" text="Returning patient requires double verification (R3)" note={message}>
          <View testID="walkins-verify-care-station-btn">
            <Button label="Verify in Care Station" size="sm" onPress={onVerify} />
          </View>
          {onSkip && (
            <Button label="Emergency: register now, without the phone" size="sm" variant="danger" onPress={onSkip} />
          )}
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
