import { useState } from 'react';

import type { PracticeBillingTiming } from '@/core/api/endpoints/practiceSetup';
import { fieldsOf } from '@/core/base/readers';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import type { Choice } from '@/ui/Choices';
import { Column, Columns } from '@/ui/Columns';
import { Input } from '@/ui/Input';
import { Notice } from '@/ui/Notice';
import { RadioRows } from '@/ui/RadioRows';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { SwitchRow } from '@/ui/SwitchRow';

import { WithPractice } from '../WithPractice';
import { readFees, rowsFrom, timingOf, toSchedule, type FeeRow, type PracticeFees } from './fees';
import { SettingsPage } from './SettingsPage';
import { useSaveSettings } from './useSaveSettings';

/** What each kind of consultation costs, and when it is paid. */
export const PracticeFeesScreen = () => (
  <WithPractice
    title="Fees"
    closed={{ emoji: '₦', description: 'You can set your fees once your practice is active.' }}
  >
    {({ practiceId }) => (
      <SettingsPage title="Fees" subtitle="What you charge, in naira" practiceId={practiceId} read={readFees}>
        {(fees) => <FeesForm practiceId={practiceId} stored={fees} />}
      </SettingsPage>
    )}
  </WithPractice>
);

const TIMINGS: Choice<PracticeBillingTiming>[] = [
  { value: 'before_booking', label: 'Before booking', hint: 'Fee settled upfront before slot confirmation.' },
  { value: 'during_consultation', label: 'During consultation', hint: 'Fee settled before patient enters video room.' },
  { value: 'after_consultation', label: 'After consultation', hint: 'Care provided first; settled on discharge.' },
];

function FeesForm({ practiceId, stored }: { practiceId: string; stored: PracticeFees }) {
  const { canEdit } = stored;
  const [rows, setRows] = useState(stored.rows);
  const [timing, setTiming] = useState(stored.timing);
  const { save, isSaving, error, clearError } = useSaveSettings(
    practiceId,
    'You are offline. Reconnect to save your fees — nothing has been changed.',
  );

  const change = (changed: FeeRow) => {
    setRows((all) => all.map((row) => (row.mode === changed.mode ? changed : row)));
    clearError();
  };
  // The server may have adjusted what it was sent. What has been changed since stays as it is.
  const adopt = (answer: unknown) => {
    const { feeSchedule, billingTiming } = { ...fieldsOf(answer), ...fieldsOf(fieldsOf(answer).data) };
    setRows((now) => (now === rows && Array.isArray(feeSchedule) ? rowsFrom(feeSchedule) : now));
    setTiming((now) => (now === timing ? (timingOf(billingTiming) ?? now) : now));
  };
  const submit = () => {
    const schedule = toSchedule(rows);
    save(
      { billingTiming: timing, feeSchedule: schedule.items },
      { check: () => schedule.error, ok: 'Fees and billing timing saved.', then: adopt },
    );
  };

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
              onChange={setTiming}
            />
          </Card>
        </Column>
        <Column>
          <Section title="Consultation Fee Schedule">
            {rows.map((row) => (
              <FeeCard key={row.mode} row={row} canEdit={canEdit} onChange={change} />
            ))}
          </Section>
        </Column>
      </Columns>
      {!!error && <Notice tone="danger" text={error} />}
      {canEdit && <Button label={isSaving ? 'Saving…' : 'Save fees'} disabled={isSaving} onPress={submit} />}
    </>
  );
}

const FeeCard = ({ row, canEdit, onChange }: { row: FeeRow; canEdit: boolean; onChange: (row: FeeRow) => void }) => (
  <Card gap="xs">
    <SwitchRow
      title={row.title}
      accessibilityLabel={`Offer ${row.label}`}
      isOn={row.offered}
      disabled={!canEdit}
      onChange={(offered) => onChange({ ...row, offered })}
    />
    {row.offered && (
      <Stack gap="sm" role="group" aria-label={row.title}>
        <Input
          label="Name shown to patients"
          maxLength={120}
          editable={canEdit}
          value={row.label}
          onChangeText={(label) => onChange({ ...row, label })}
        />
        <Input
          label="Fee (₦)"
          keyboardType="decimal-pad"
          editable={canEdit}
          value={row.price}
          onChangeText={(price) => onChange({ ...row, price })}
        />
        <SwitchRow
          title="Taking bookings"
          isOn={row.active}
          disabled={!canEdit}
          onChange={(active) => onChange({ ...row, active })}
        />
      </Stack>
    )}
  </Card>
);
