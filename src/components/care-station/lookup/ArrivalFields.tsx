import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';

import { useBusy, useStation, useStationState } from '../station/station';
import { arrivalOnShow, withArrival } from '../station/stationState';
import { AGE_KEYS, ageProblem } from '../walk-ins/arrival';

type Name = 'phone' | 'name' | 'age' | 'gender' | 'complaint';

/** The patient and the staff are asked the same, each in their own words. */
export type ArrivalWords = Record<Name, { label: string; placeholder: string }>;

export function ArrivalFields({ words }: { words: ArrivalWords }) {
  const { set } = useStation();
  const arrival = useStationState(arrivalOnShow);
  const isLookingUp = useBusy('lookup');
  const field = (name: Name) => ({
    ...words[name],
    // The keyboard of a shared device must not offer the last patient's name to the next.
    autoComplete: 'off' as const,
    autoCorrect: false,
    // The answer is about whom the form names: somebody else typed over them would be lost with it.
    editable: !isLookingUp || !['phone', 'name'].includes(name),
    value: arrival[name],
    onChangeText: (text: string) => set((now) => withArrival(now, { [name]: text })),
  });
  return (
    <>
      <Input keyboardType="phone-pad" {...field('phone')} />
      <Input autoCapitalize="words" {...field('name')} />
      <Row equal gap="md">
        <Input {...AGE_KEYS} {...field('age')} error={ageProblem(arrival.age) || undefined} />
        <Input {...field('gender')} />
      </Row>
      <Input {...field('complaint')} />
    </>
  );
}
