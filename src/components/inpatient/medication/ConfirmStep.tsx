import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Field } from '@/ui/fields/Field';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Text } from '@/ui/Text';

import type { PpidStartResult } from './bedside';
import { localTime } from './medication';
import type { BedsideCheck } from './useBedsideCheck';

export function ConfirmStep({ check, start }: { check: BedsideCheck; start: PpidStartResult }) {
  const { entries, enter, online, isBusy } = check;
  const { drugName = 'Medication', dosage = '—', route = '—', frequency, scheduledTimes } = start.order;
  return (
    <>
      <Card gap="xs" elevation="none">
        <Text variant="label" tone="primary" aria-live="polite">
          Step 3 of 4 · Two identifiers and five rights
        </Text>
        <Text variant="heading">{start.displayName}</Text>
        <Text>Date of birth: {start.dateOfBirth}</Text>
        <Text variant="label" tone="danger">
          Ask the patient to state these identifiers. Do not read them aloud as a yes/no prompt.
        </Text>
      </Card>
      <Checkbox
        label="Patient independently stated the displayed full name"
        checked={entries.isNameStated}
        disabled={isBusy}
        onChange={(isNameStated) => enter({ isNameStated })}
      />
      <Checkbox
        label="Patient independently stated the displayed date of birth"
        checked={entries.isBirthStated}
        disabled={isBusy}
        onChange={(isBirthStated) => enter({ isBirthStated })}
      />
      <Card title={drugName} elevation="none">
        <Text>Ordered: {dots(dosage, route, frequency)}</Text>
        <Input
          label="Prepared dose"
          placeholder={`Enter after checking label (ordered ${dosage})`}
          autoCapitalize="none"
          autoCorrect={false}
          editable={!isBusy}
          value={entries.dose}
          onChangeText={(dose) => enter({ dose })}
        />
        <Input
          label="Prepared route"
          placeholder={`Enter after checking order (${route})`}
          autoCapitalize="none"
          autoCorrect={false}
          editable={!isBusy}
          value={entries.route}
          onChangeText={(typed) => enter({ route: typed })}
        />
      </Card>
      {scheduledTimes.length ? (
        <RadioRows
          label="Scheduled administration time"
          options={scheduledTimes.map((time) => ({ value: time, label: localTime(time), disabled: isBusy }))}
          value={entries.scheduledFor}
          onChange={(scheduledFor) => enter({ scheduledFor })}
        />
      ) : (
        <Card gap="xs" elevation="none">
          <Field label="Scheduled administration time" value="As-needed / STAT administration" />
          <Text muted>{localTime(entries.scheduledFor)}</Text>
        </Card>
      )}
      <Button
        label="Run server safety checks"
        size="lg"
        loading={isBusy}
        disabled={!online || !entries.isNameStated || !entries.isBirthStated}
        onPress={check.verify}
      />
      <Button label="Start over" variant="ghost" onPress={check.reset} />
    </>
  );
}
