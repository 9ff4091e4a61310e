import { useEdits } from '@/components/facility/settings/useEdits';
import { titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';

import { WithPractice } from '../WithPractice';
import { hoursFault, hoursOver, toSettings, type DayRow, type PracticeHoursEdits } from './hours';
import { SettingsPage, type PracticeSettings } from './SettingsPage';
import { useSaveSettings } from './useSaveSettings';

/** The weekly hours and the slot length, from which patients' slots are made. */
export const PracticeAvailabilityScreen = () => (
  <WithPractice
    title="Availability"
    closed={{ emoji: '⏰', description: 'You can configure your availability once your practice is active.' }}
  >
    {({ practiceId }) => (
      <SettingsPage title="Availability" subtitle="Working hours and slot duration" practiceId={practiceId}>
        {(settings) => <HoursForm settings={settings} />}
      </SettingsPage>
    )}
  </WithPractice>
);

const SLOTS = ['15', '30', '45', '60'].map((value) => ({ value, label: `${value}m` }));

function HoursForm({ settings }: { settings: PracticeSettings }) {
  const { edits, change, clear } = useEdits<PracticeHoursEdits>((changed) => hoursOver(settings.stored, changed));
  const hours = hoursOver(settings.stored, edits);
  const { days, minutes, canEdit } = hours;
  const { save, isSaving, error, clearError } = useSaveSettings(
    settings,
    'You are offline. Reconnect to save your availability.',
  );

  const changeDay = (day: string, changed: Partial<DayRow>) => {
    change({ days: { ...edits.days, [day]: { ...edits.days?.[day], ...changed } } });
    clearError();
  };
  const submit = () =>
    save(toSettings(hours), {
      check: () => hoursFault(days),
      ok: 'Availability settings saved.',
      then: clear,
    });

  return (
    <>
      <Caption text={!canEdit && 'Only the practice owner can modify availability settings.'} tone="warning" />
      <Columns>
        <Column>
          <Card title="Appointment Duration">
            <Choices
              label="Default consultation slot length:"
              options={SLOTS}
              value={String(minutes)}
              disabled={!canEdit}
              onChange={(chosen: string) => change({ minutes: Number(chosen) })}
            />
          </Card>
        </Column>
        <Column>
          <Section title="Weekly Operating Hours">
            {days.map((row) => (
              <DayCard key={row.day} row={row} canEdit={canEdit} onChange={(changed) => changeDay(row.day, changed)} />
            ))}
          </Section>
        </Column>
      </Columns>
      {!!error && <Notice tone="danger" text={error} />}
      {canEdit && <Button label={isSaving ? 'Saving…' : 'Save availability'} disabled={isSaving} onPress={submit} />}
      <Caption text="Times are scheduled in Africa/Lagos (WAT, UTC+1). Only available slots within these windows are shown to your patients." />
    </>
  );
}

interface DayCardProps {
  row: DayRow;
  canEdit: boolean;
  onChange: (changed: Partial<DayRow>) => void;
}

function DayCard({ row, canEdit, onChange }: DayCardProps) {
  const name = titleCase(row.day);
  const time = (which: 'start' | 'end') => ({
    value: row[which],
    maxLength: 5,
    editable: canEdit,
    onChangeText: (typed: string) => onChange({ [which]: typed }),
  });
  return (
    <Card gap="xs">
      <SwitchRow
        title={name}
        accessibilityLabel={`Toggle ${name}`}
        isOn={row.enabled}
        disabled={!canEdit}
        onChange={(enabled) => onChange({ enabled })}
      />
      {row.enabled && (
        <Row equal role="group" aria-label={name}>
          <Input label="Start time (HH:MM)" placeholder="09:00" {...time('start')} />
          <Input label="End time (HH:MM)" placeholder="17:00" {...time('end')} />
        </Row>
      )}
    </Card>
  );
}
