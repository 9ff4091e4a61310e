import { useState } from 'react';

import { facilityHoursApi } from '@/core/api/endpoints/facilityHours';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { ListRow } from '@/ui/lists/ListRow';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { Text } from '@/ui/Text';

import { useEdits } from '../settings/useEdits';
import { Closures } from './Closures';
import { OpeningDay } from './OpeningDay';
import {
  closureFault,
  hoursBody,
  hoursFault,
  readOpeningHours,
  withEdits,
  type OpeningHours,
  type OpeningHoursEdits,
} from './openingHours';
import { WEEK_DAYS } from './weekDays';

const TIME_ZONES = ['Africa/Lagos', 'Africa/Accra', 'Africa/Nairobi', 'Africa/Johannesburg', 'UTC'];

interface OpeningHoursEditorProps {
  facilityId: string;
  canEdit?: boolean;
  onSaved?: (answer: unknown) => void;
}

export function OpeningHoursEditor({ facilityId, canEdit = true, onSaved }: OpeningHoursEditorProps) {
  const read = useLoad(facilityId || null, () => facilityHoursApi.get(facilityId).then(readOpeningHours), {
    fail: 'Could not load opening hours',
  });
  const [isOpen, setOpen] = useState(false);
  const stored = read.data?.hours;
  const hoursOver = (changed: Partial<OpeningHoursEdits>) => stored && withEdits(stored, changed);
  const { edits, change, clear, discard } = useEdits(hoursOver);
  const [message, setMessage] = useState('');
  const { run, busy } = useAction();
  const hours = hoursOver(edits);
  const isChanged = Object.keys(edits).length > 0;
  const isCanonical = read.data?.source === 'canonical';
  // A closure that is typed and not yet added goes along: "saved" must not leave a holiday open.
  const closure = useFields({ date: '', reason: '' });
  const date = closure.fields.date.trim();
  const isClosureDue = !!date && !hours?.closures.some((listed) => listed.date === date);

  const edit = (more: Partial<OpeningHoursEdits>) => {
    change(more);
    setMessage('');
  };
  const send = async (toSave: OpeningHours) => {
    const closures = { [date]: closure.fields.reason.trim() };
    const saved = isClosureDue ? withEdits(toSave, { closures }) : toSave;
    const answer = await facilityHoursApi.put(facilityId, hoursBody(saved));
    // An answer without the record must not read as a site that is never open.
    const isRecord = !!fieldsOf(answer).timeZone;
    read.update((held) => (isRecord ? readOpeningHours(answer) : { ...held, hours: saved, source: 'canonical' }));
    return answer;
  };
  const save = (toSave: OpeningHours) => {
    const fault = (isClosureDue && closureFault(toSave, date)) || hoursFault(toSave);
    setMessage(fault ?? '');
    if (fault) return;
    void run('save', () => send(toSave), {
      ok: 'Opening hours saved',
      fail: 'Could not save opening hours',
      buzz: 'success',
      refresh: read.refresh,
      otherwise: (failure) => setMessage(getErrorMessage(failure, 'Could not save opening hours')),
      then: (answer) => {
        clear();
        if (isClosureDue) closure.reset();
        onSaved?.(answer);
      },
    });
  };

  const toggle = () => {
    setOpen(!isOpen);
    // The screen may have stood there for hours, and a save stores all of it: a colleague's holiday, too.
    if (!isOpen) void read.refresh();
  };

  return (
    <Card gap="md">
      <ListRow
        title="🕒 Opening hours"
        subtitle={read.loading ? 'Loading…' : (read.error?.message ?? read.data?.status)}
        right={
          <Text variant="label" tone="primary">
            {isOpen ? 'Hide' : canEdit ? 'Edit' : 'Show'}
          </Text>
        }
        onPress={toggle}
      />
      {isOpen && !read.loading && (read.error || !hours) && (
        <SmallButtons buttons={[{ label: 'Retry', variant: 'outline', onPress: read.refresh }]} />
      )}
      {isOpen && hours && (
        <>
          <Caption text="Patients see these hours in the directory, your doctors are only offered times inside them, and Quenmara doctor cover (if you opted in) can take over when you are closed." />
          <Caption text={canEdit && !isCanonical && sourceNotice(read.data?.source)} tone="warning" />
          <SwitchRow
            title="Open 24 hours"
            note="Every day, around the clock"
            isOn={hours.is24x7}
            disabled={!canEdit}
            onChange={(is24x7) => edit({ is24x7 })}
          />
          <Choices
            label="Time zone"
            options={zonesWith(hours.timeZone)}
            value={hours.timeZone}
            disabled={!canEdit}
            onChange={(timeZone) => edit({ timeZone })}
          />
          {!hours.is24x7 &&
            WEEK_DAYS.map((day) => (
              <OpeningDay
                key={day}
                day={day}
                weekly={hours.weekly}
                canEdit={canEdit}
                onChange={(days) => edit({ weekly: { ...edits.weekly, ...days } })}
                onFault={setMessage}
              />
            ))}
          <Closures
            hours={hours}
            form={closure}
            canEdit={canEdit}
            onChange={(date, reason) => edit({ closures: { ...edits.closures, [date]: reason } })}
            onFault={setMessage}
          />
          {!!message && <Notice tone="danger" text={message} />}
          {canEdit && (
            <Row equal={180}>
              {isChanged && (
                <Button
                  label="Discard"
                  variant="ghost"
                  disabled={busy()}
                  onPress={() => {
                    discard();
                    setMessage('');
                  }}
                />
              )}
              <Button
                label="Save opening hours"
                loading={busy()}
                disabled={!isChanged && !isClosureDue && isCanonical}
                onPress={() => save(hours)}
              />
            </Row>
          )}
        </>
      )}
    </Card>
  );
}

const zonesWith = (zone: string) =>
  (TIME_ZONES.includes(zone) ? TIME_ZONES : [zone, ...TIME_ZONES]).map((value) => ({ value, label: value }));

const sourceNotice = (source?: string) =>
  source === 'default' || source === 'platform_default'
    ? 'No hours saved yet — these are the standard hours for this kind of facility. Save to confirm or change them.'
    : 'These hours came from an older format. Review and save once to confirm.';
