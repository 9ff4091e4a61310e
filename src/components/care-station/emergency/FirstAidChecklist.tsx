import { dots } from '@/core/rules/words';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Checkbox } from '@/ui/fields/Checkbox';
import { stepOn } from '@/ui/sending/step';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { readEmergency } from './emergency';
import type { Handling } from './handling';

type FirstAidStep = Handling['emergency']['steps'][number];

/** Two who stand at one bed may both have given it. */
const asGiven = ({ isDone }: FirstAidStep) => ({
  by: isDone,
  fault: isDone && 'A colleague has just marked this as done. Find out together what was given.',
});

export function FirstAidChecklist({ emergency, sessionId, api, act, busy }: Handling) {
  const { guidanceVersion, steps, doNot, isOpen } = emergency;
  const mark = (step: FirstAidStep, isDone: boolean) => {
    const { id, drugNote } = step;
    const readAgain = async () => readEmergency(await api.get(sessionId)).steps.find((one) => one.id === id) ?? step;
    act(
      `step ${id}`,
      () => api.setChecklistItem(sessionId, id, isDone),
      isDone ? 'Marked done' : 'Marked not done',
      (held) => ({ ...held, steps: held.steps.map((one) => (one.id === id ? { ...one, isDone } : one)) }),
      isDone && drugNote ? stepOn(step, asGiven, readAgain) : undefined,
    );
  };
  return (
    <Stack gap="sm">
      <Text variant="label">{dots('Staff first-aid checklist', guidanceVersion && `v${guidanceVersion}`)}</Text>
      {steps.map((step, place) => (
        <Checkbox
          key={step.id || place}
          label={step.text}
          checked={step.isDone}
          disabled={!isOpen || !step.id || busy(`step ${step.id}`)}
          onChange={(isTicked) => mark(step, isTicked)}
        >
          <Caption text={step.drugNote} tone="warning" />
        </Checkbox>
      ))}
      {doNot.length > 0 && (
        <Text variant="label" tone="danger">
          Do not
        </Text>
      )}
      <Bullets lines={doNot} />
    </Stack>
  );
}
