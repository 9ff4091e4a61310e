import type { PracticeMe } from '@/components/shell/access/practiceMe';
import { Choices } from '@/ui/fields/Choices';

import { STEPS, type Step } from './steps';

/** Any step can be opened at any time. The chips wrap, so that the open one is never scrolled out of sight. */
export const StepRail = ({ me, step, onSelect }: { me: PracticeMe; step: Step; onSelect: (step: Step) => void }) => (
  <Choices
    label="Steps"
    hideLabel
    options={STEPS.map(({ step: value, label, isDone }, place) => ({
      value,
      label: `${isDone(me) ? '✓' : `${place + 1}.`} ${label}`,
    }))}
    value={step}
    onChange={onSelect}
  />
);
