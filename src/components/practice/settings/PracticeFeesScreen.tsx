/*
 * Lets a practice set what it charges for each kind of consultation and when its patients pay.
 * SettingsPage loads the stored settings, and FeesForm holds only what differs from them, as
 * edits. On each render feesOver lays the edits over the stored settings, so the rows on screen
 * are worked out, not kept as a copy. A change in a card goes up through changeRow into the edits,
 * and saving joins stored settings and edits into one settings change.
 */
import { useEdits } from '@/components/facility/settings/useEdits';
import type { PracticeBillingTiming } from '@/core/api/endpoints/practiceSetup';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import type { Choice } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Notice } from '@/ui/Notice';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';

import { WithPractice } from '../WithPractice';
import { feesOver, toSchedule, toSettings, type FeeRow, type PracticeFeesEdits } from './fees';
import { SettingsPage, type PracticeSettings } from './SettingsPage';
import { useSaveSettings } from './useSaveSettings';

/** What each kind of consultation costs, and when it is paid. */
export const PracticeFeesScreen = () => (
  <WithPractice
    title="Fees"
    closed={{ emoji: '₦', description: 'You can set your fees once your practice is active.' }}
  >
    {({ practiceId }) => (
      <SettingsPage title="Fees" subtitle="What you charge, in naira" practiceId={practiceId}>
        {(settings) => <FeesForm settings={settings} />}
      </SettingsPage>
    )}
  </WithPractice>
);

/**
 * In the order shown. When the stored timing is missing or unknown, feesOver gives before_booking,
 * so one option is chosen before the practice has picked any, and saving the fees alone stores
 * that choice too.
 */
const TIMINGS: Choice<PracticeBillingTiming>[] = [
  { value: 'before_booking', label: 'Before booking', hint: 'Fee settled upfront before slot confirmation.' },
  { value: 'during_consultation', label: 'During consultation', hint: 'Fee settled before patient enters video room.' },
  { value: 'after_consultation', label: 'After consultation', hint: 'Care provided first; settled on discharge.' },
];

/**
 * Who can't edit sees the same form with its controls disabled and no save button. While a save is
 * running the button is disabled, so that a second press can't send the change twice.
 */
function FeesForm({ settings }: { settings: PracticeSettings }) {
  const { edits, change, clear } = useEdits<PracticeFeesEdits>((changed) => feesOver(settings.stored, changed));
  // An edit wins over the stored value, and a mode without edits shows what is stored. canEdit
  // comes from the stored settings alone and needs exactly true there: a missing flag leaves the
  // form read-only.
  const { rows, timing, canEdit } = feesOver(settings.stored, edits);
  const { save, isSaving, error, clearError } = useSaveSettings(
    settings,
    'You are offline. Reconnect to save your fees — nothing has been changed.',
  );

  // Typing also drops the message of the last failed save, which may no longer fit what the row
  // now holds.
  const changeRow = (mode: string, changed: Partial<FeeRow>) => {
    // Merges at two levels, so that a change to one field keeps earlier edits to the same mode and
    // to the others. With video: { price: '5000' } held, a new label 'Call' gives video: { price:
    // '5000', label: 'Call' }.
    change({ rows: { ...edits.rows, [mode]: { ...edits.rows?.[mode], ...changed } } });
    clearError();
  };
  const submit = () =>
    save(toSettings(settings.stored, edits), {
      // toSettings passes over the error from toSchedule, whose items are then empty. Without this
      // check, one unreadable fee would send a schedule that lacks all the modes shown here.
      check: () => toSchedule(rows).error,
      ok: 'Fees and billing timing saved.',
      then: clear,
    });

  return (
    <>
      <Caption text={!canEdit && 'Only the practice owner can change these fees and billing rules.'} tone="warning" />
      <Columns>
        <Column>
          <Card title="Billing Timing Model">
            <RadioRows
              label="Choose when your patients settle their private consultation fee:"
              options={TIMINGS.map((option) => ({ ...option, disabled: !canEdit }))}
              value={timing}
              onChange={(chosen) => change({ timing: chosen })}
            />
          </Card>
        </Column>
        <Column>
          <Section title="Consultation Fee Schedule">
            {rows.map((row) => (
              <FeeCard
                key={row.mode}
                row={row}
                canEdit={canEdit}
                onChange={(changed) => changeRow(row.mode, changed)}
              />
            ))}
          </Section>
        </Column>
      </Columns>
      {!!error && <Notice tone="danger" text={error} />}
      {canEdit && <Button label={isSaving ? 'Saving…' : 'Save fees'} disabled={isSaving} onPress={submit} />}
    </>
  );
}

interface FeeCardProps {
  row: FeeRow;
  canEdit: boolean;
  /**
   * Gets only the field that changed; the caller knows the mode and merges it.
   */
  onChange: (changed: Partial<FeeRow>) => void;
}

/**
 * Holds no state of its own. Switching the offer off hides the fields but leaves the typed name
 * and price in the edits, so switching it on again brings them back; a mode that isn't offered is
 * left out of the saved schedule. "Taking bookings" is milder: off, the mode stays in the schedule
 * as inactive. The price remains text until toSchedule parses it, so half-typed input is kept as
 * it is.
 */
const FeeCard = ({ row, canEdit, onChange }: FeeCardProps) => (
  <Card gap="xs">
    <SwitchRow
      title={row.title}
      accessibilityLabel={`Offer ${row.label}`}
      isOn={row.offered}
      disabled={!canEdit}
      onChange={(offered) => onChange({ offered })}
    />
    {row.offered && (
      <Stack gap="sm" role="group" aria-label={row.title}>
        <Input
          label="Name shown to patients"
          maxLength={120}
          editable={canEdit}
          value={row.label}
          onChangeText={(label) => onChange({ label })}
        />
        <Input
          label="Fee (₦)"
          keyboardType="decimal-pad"
          editable={canEdit}
          value={row.price}
          onChangeText={(price) => onChange({ price })}
        />
        <SwitchRow
          title="Taking bookings"
          isOn={row.active}
          disabled={!canEdit}
          onChange={(active) => onChange({ active })}
        />
      </Stack>
    )}
  </Card>
);
