import { useState } from 'react';

import { useCareStationStore, type StepInGrant } from '@/core/api/careStation';
import { type LoadResult, useLoad } from '@/core/data/useLoad';
import { onlyDigits } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { askToStepIn, loadStationStaff, roleLabel, WRONG_PIN, type StationStaffMember } from './stationStaff';

interface StationStepInSheetProps {
  visible: boolean;
  onClose: () => void;
  /** Follows `onClose`. */
  onSteppedIn?: () => void;
  title?: string;
  subtitle?: string;
}

/** Each opening starts anew, and a grant that comes once it is closed is dropped: whoever asked may have walked off. */
export function StationStepInSheet({ visible, ...sheet }: StationStepInSheetProps) {
  // Staff step in every few minutes: those of the last opening are there at once, while they are read again.
  const staff = useLoad('staff', loadStationStaff, {
    on: visible ? 'open' : 'reload',
    fail: 'Could not load the staff list. Check the connection and try again.',
  });
  return visible && <OpenSheet {...sheet} staff={staff} />;
}

type Staff = LoadResult<StationStaffMember[]>;

function OpenSheet(props: Omit<StationStepInSheetProps, 'visible'> & { staff: Staff }) {
  const { staff, onClose, onSteppedIn, title = 'Staff step-in' } = props;
  const { subtitle = 'Choose your name and enter your own Care Station PIN. Do not use anyone else’s.' } = props;
  const [member, setMember] = useState<StationStaffMember>();

  const admit = (grant: StepInGrant) => {
    toast.success(`Stepped in as ${grant.staff.name}`);
    useCareStationStore.getState().setStepIn(grant);
    onClose();
    onSteppedIn?.();
  };

  return (
    <Sheet visible onClose={onClose} title={title}>
      <Stack>
        <Caption text={subtitle} />
        {member ? (
          <PinEntry member={member} onGranted={admit} onNotMe={() => setMember(undefined)} />
        ) : (
          <StaffList staff={staff} onPick={setMember} />
        )}
        <Button label="Cancel" variant="ghost" onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

function StaffList({ staff, onPick }: { staff: Staff; onPick: (member: StationStaffMember) => void }) {
  const { data, error, reload } = staff;
  const pick = (member: StationStaffMember) => {
    haptic.select();
    onPick(member);
  };
  if (error && !data?.length) {
    return <Notice tone="danger" text={error.message} button={{ label: 'Retry', onPress: () => void reload() }} />;
  }
  if (!data) return <Text muted>Loading staff…</Text>;
  if (!data.length) {
    return <Text muted>No staff have set a Care Station PIN yet. Staff set one in Profile, Sign-in & security.</Text>;
  }
  return data.map((member) => (
    <Button
      key={member.userId}
      label={`${member.name}, ${roleLabel(member.role)}`}
      variant="outline"
      onPress={() => pick(member)}
    />
  ));
}

interface PinEntryProps {
  member: StationStaffMember;
  onGranted: (grant: StepInGrant) => void;
  onNotMe: () => void;
}

function PinEntry({ member, onGranted, onNotMe }: PinEntryProps) {
  const [pin, setPin] = useState('');
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();

  const retype = (typed: string) => {
    setPin(onlyDigits(typed).slice(0, 8));
    setError(undefined);
  };
  const stepIn = () =>
    void run('step-in', () => askToStepIn(member, pin), {
      check: () => pin.length < 6 && 'Enter your 6 to 8 digit PIN',
      fail: WRONG_PIN,
      say: setError,
      buzz: 'both',
      then: onGranted,
      otherwise: () => setPin(''),
    });

  return (
    <>
      <Text variant="bodyMedium">{dots(member.name, roleLabel(member.role))}</Text>
      <Input
        label="Your Care Station PIN"
        keyboardType="number-pad"
        secureTextEntry
        autoComplete="off"
        autoFocus
        value={pin}
        onChangeText={retype}
        onSubmitEditing={stepIn}
        error={error}
      />
      <Button label="Step in" size="lg" loading={busy()} onPress={stepIn} />
      <Button label="Not me" variant="ghost" onPress={onNotMe} />
    </>
  );
}
