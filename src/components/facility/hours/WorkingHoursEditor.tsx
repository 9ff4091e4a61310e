import { doctorSelfApi } from '@/core/api/endpoints/doctors';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { changedAt } from '@/core/rules/lists';
import { titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { RecordState } from '@/ui/lists/RecordState';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { SectionHeader } from '@/ui/SectionHeader';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';

import { useEdits } from '../settings/useEdits';
import { PeriodRow } from './PeriodRow';
import { RemoveButton } from './RemoveButton';
import { WEEK_DAYS } from './weekDays';
import {
  buildSchedulePayload,
  changedDays,
  parseWorkingHours,
  validateWeek,
  type WorkingDay,
  type WorkingHours,
  type WorkingPeriod,
  type WorkingWeek,
} from './workingHours';

/** When patients can book the signed-in doctor. */
export function WorkingHoursEditor() {
  const read = useLoad('hours', () => doctorSelfApi.getSchedule().then(parseWorkingHours), {
    fail: 'Could not load your working hours',
  });
  const { edits, change, clear } = useEdits<WorkingWeek>((changed) => read.data && { ...read.data.week, ...changed });
  const { run, busy } = useAction();

  const send = async (stored: WorkingHours) => {
    const body = buildSchedulePayload({ ...stored.week, ...edits }, stored.meta, stored);
    const answer = await doctorSelfApi.setSchedule(body);
    const { days, weeklySchedule } = fieldsOf(answer);
    // A bare "done" is no week with every day off.
    read.update(() => parseWorkingHours(days || weeklySchedule ? answer : body));
  };
  const save = (stored: WorkingHours) =>
    run('save', () => send(stored), {
      check: () => validateWeek(changedDays(edits, stored)),
      ok: 'Working hours saved',
      fail: 'Could not save your working hours. Please try again.',
      then: clear,
      refresh: read.refresh,
    });

  return (
    <Stack gap="none">
      <SectionHeader title="Working hours" />
      <RecordState of={read} skeletons={3}>
        {(stored) => (
          <Card gap="md">
            {WEEK_DAYS.map((day) => {
              const shown = edits[day] ?? stored.week[day];
              return (
                <DayRow
                  key={day}
                  name={titleCase(day)}
                  day={shown}
                  onChange={(more) => change({ [day]: { ...shown, ...more } })}
                />
              );
            })}
            <Button label="Save working hours" loading={busy()} onPress={() => save(stored)} />
            <Caption
              text={`Patients can book ${stored.meta.slotDurationMinutes}-minute slots within these hours, outside your breaks. These are the same hours as your web schedule.`}
            />
          </Card>
        )}
      </RecordState>
    </Stack>
  );
}

interface DayRowProps {
  name: string;
  day: WorkingDay;
  onChange: (more: Partial<WorkingDay>) => void;
}

function DayRow({ name, day: { enabled, start, end, breaks }, onChange }: DayRowProps) {
  const changeBreak = (place: number, more: Partial<WorkingPeriod>) =>
    onChange({ breaks: changedAt(breaks, place, more) });
  const addBreak = () => onChange({ breaks: [...breaks, { start: '12:00', end: '13:00' }] });
  return (
    <Stack gap="sm" role="group" aria-label={`${name}'s hours`}>
      <SwitchRow
        title={name}
        note={enabled ? undefined : 'Off'}
        isOn={enabled}
        onChange={(isOn) => onChange({ enabled: isOn })}
      />
      {enabled && (
        <>
          <PeriodRow
            start={{
              label: 'Start',
              placeholder: '09:00',
              value: start,
              onChangeText: (time) => onChange({ start: time }),
            }}
            end={{ label: 'End', placeholder: '17:00', value: end, onChangeText: (time) => onChange({ end: time }) }}
          />
          {breaks.map((pause, place) => (
            <Stack key={place} gap="none">
              <PeriodRow
                start={{
                  label: 'Break starts',
                  placeholder: '12:00',
                  value: pause.start,
                  onChangeText: (time) => changeBreak(place, { start: time }),
                }}
                end={{
                  label: 'Break ends',
                  placeholder: '13:00',
                  value: pause.end,
                  onChangeText: (time) => changeBreak(place, { end: time }),
                }}
              />
              <Row end>
                <RemoveButton
                  what={`${name} break`}
                  onPress={() => onChange({ breaks: breaks.filter((_, at) => at !== place) })}
                />
              </Row>
            </Stack>
          ))}
          <SmallButtons
            buttons={[
              { label: breaks.length ? 'Add another break' : 'Add a lunch break', variant: 'ghost', onPress: addBreak },
            ]}
          />
        </>
      )}
    </Stack>
  );
}
