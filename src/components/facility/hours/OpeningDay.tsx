import { changedAt } from '@/core/rules/lists';
import { titleCase } from '@/core/rules/words';
import { Divider } from '@/ui/Divider';
import { Facts } from '@/ui/Facts';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';

import { DAY_LABELS, fmtTime, nextPeriod, normalizeHHMM, notATime, WORK_DAYS, type OpeningHours } from './openingHours';
import { PeriodRow } from './PeriodRow';
import { RemoveButton } from './RemoveButton';
import type { WeekDay } from './weekDays';
import type { WorkingPeriod } from './workingHours';

type Weekly = OpeningHours['weekly'];

interface OpeningDayProps {
  day: WeekDay;
  weekly: Weekly;
  canEdit: boolean;
  /** The days that change. */
  onChange: (changed: Partial<Weekly>) => void;
  onFault: (message: string) => void;
}

export function OpeningDay({ day, weekly, canEdit, onChange, onFault }: OpeningDayProps) {
  const periods = weekly[day];
  const summary = periods.map(({ start, end }) => `${fmtTime(start)}–${fmtTime(end)}`).join(', ');
  const setPeriods = (next: WorkingPeriod[]) => onChange({ [day]: next });

  const timeField = (period: WorkingPeriod, place: number, which: keyof WorkingPeriod) => {
    const set = (time: string) => setPeriods(changedAt(periods, place, { [which]: time }));
    const commitTime = () => {
      const time = normalizeHHMM(period[which]);
      if (!time) onFault(notATime(day, period[which]));
      else if (time !== period[which]) set(time);
    };
    return {
      ...TIME_FIELD,
      editable: canEdit,
      value: period[which],
      onChangeText: set,
      onBlur: commitTime,
      onSubmitEditing: commitTime,
    };
  };
  const copyToWeekdays = () => onChange(Object.fromEntries(WORK_DAYS.map((other) => [other, periods])));

  return (
    <Stack gap="sm" role="group" aria-label={titleCase(day)}>
      <Facts facts={[[DAY_LABELS[day], summary || 'Closed']]} />
      {periods.map((period, place) => (
        <Row key={place} gap="none">
          <Stack grow>
            <PeriodRow
              start={{ label: 'Opens', ...timeField(period, place, 'start') }}
              end={{ label: 'Closes', ...timeField(period, place, 'end') }}
            />
          </Stack>
          {canEdit && (
            <RemoveButton
              what={`${DAY_LABELS[day]} ${fmtTime(period.start)} to ${fmtTime(period.end)}`}
              onPress={() => setPeriods(periods.filter((_, at) => at !== place))}
            />
          )}
        </Row>
      ))}
      <SmallButtons
        buttons={[
          canEdit && {
            label: '+ Add hours',
            variant: 'ghost',
            onPress: () => setPeriods([...periods, nextPeriod(periods)]),
          },
          canEdit &&
            periods.length > 0 &&
            WORK_DAYS.includes(day) && { label: 'Copy to Mon–Fri', variant: 'ghost', onPress: copyToWeekdays },
        ]}
      />
      <Divider />
    </Stack>
  );
}

const TIME_FIELD = { placeholder: '08:00', maxLength: 5, returnKeyType: 'done' } as const;
