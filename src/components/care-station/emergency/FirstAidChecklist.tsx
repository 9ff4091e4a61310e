import { dots } from '@/core/rules/words';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Checkbox } from '@/ui/Checkbox';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { Handling } from './handling';

export function FirstAidChecklist({ emergency, sessionId, api, act, busy }: Handling) {
  const { guidanceVersion, steps, doNot, isOpen } = emergency;
  const mark = (id: string, isDone: boolean) =>
    act(
      `step ${id}`,
      () => api.setChecklistItem(sessionId, id, isDone),
      isDone ? 'Marked done' : 'Marked not done',
      (held) => ({ ...held, steps: held.steps.map((step) => (step.id === id ? { ...step, isDone } : step)) }),
    );
  return (
    <Stack gap="sm">
      <Text variant="label">{dots('Staff first-aid checklist', guidanceVersion && `v${guidanceVersion}`)}</Text>
      {steps.map(({ id, text, drugNote, isDone }, place) => (
        <Checkbox
          key={id || place}
          label={text}
          checked={isDone}
          disabled={!isOpen || !id || busy(`step ${id}`)}
          onChange={(isTicked) => mark(id, isTicked)}
        >
          <Caption text={drugNote} tone="warning" />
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
