import { useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { naira } from '@/core/rules/money';
import { dots, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { useSheetFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { PatientCard } from '../orders/PatientCard';
import type { OrderSheetProps } from '../orders/sheetProps';
import { usePrintRelease, type Printing } from './usePrintRelease';

const LETTERHEADS = [
  { value: 'digital_full', label: 'Full Digital Letterhead' },
  { value: 'preprinted_stationery', label: 'Pre-printed Stationery' },
];

const LAB_HANDOUT_RECIPIENTS = [
  { value: 'patient', label: 'Patient in person' },
  { value: 'representative', label: 'Authorized rep' },
  { value: 'courier', label: 'Clinic courier' },
];

/** Releases a report's print, and records who took it away. Neither waits for the other. */
export function LabResultHandoutSheet({ order, labId, refresh, onClose }: OrderSheetProps) {
  const action = useAction({ exclusive: true });
  const { run, busy } = action;
  const isLocked = busy();
  const printing = usePrintRelease({ labId, order, action, refresh });
  const { fields, bind, bindChoice, send } = useSheetFields(`handout ${order.id}`, {
    collectedBy: 'patient',
    name: '',
  });
  // Nothing goes on record as checked that nobody has looked at.
  const [idVerified, setIdVerified] = useState(false);
  const { collectedBy } = fields;
  const representativeName = collectedBy === 'patient' ? undefined : fields.name.trim();

  const handOut = async () => {
    const handout = { collectedBy, representativeName, idVerified };
    const isDone = await run('handout', () => send(() => laboratoryApi.recordHandout(labId, order.id, handout)), {
      check: () => representativeName === '' && 'Enter the representative or courier name',
      ok: 'Physical result handout recorded',
      fail: 'Could not record report handout',
      buzz: 'success',
      refresh,
    });
    if (isDone) onClose();
  };

  const copies = order.printCount > 0 ? `${order.printCount} copy printed` : 'Original not yet printed';
  return (
    <Sheet visible onClose={onClose} title="Print Release & Result Handout" locked={isLocked}>
      <Stack>
        <PatientCard order={order}>
          <Caption text={dots(`Order ${order.orderNumber ?? order.id}`, copies)} />
        </PatientCard>
        <PrintSection order={order} printing={printing} disabled={busy()} />
        <Choices
          label="2. Physical Collection & ID Sign-Off"
          options={LAB_HANDOUT_RECIPIENTS}
          {...bindChoice('collectedBy')}
        />
        {collectedBy !== 'patient' && (
          <Input label="Collector Full Name" placeholder="Name on valid photo ID" {...bind('name')} />
        )}
        <Checkbox
          label={
            idVerified ? '✓ Photo ID / collection slip verified at desk' : 'Confirm photo ID / collection slip sighted'
          }
          checked={idVerified}
          onChange={setIdVerified}
        />
        <Button
          label="Record Physical Handout"
          size="lg"
          loading={busy('handout')}
          disabled={busy()}
          onPress={handOut}
        />
        <Button label="Close" variant="ghost" disabled={isLocked} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

function PrintSection({ order, printing, disabled }: { order: LabOrder; printing: Printing; disabled: boolean }) {
  const { balanceDue = 0, creditReportReleaseMode: policy } = order;
  const { form, isReprint, isOverriding, printed } = printing;
  return (
    <Stack bottom="md">
      <Choices
        label="1. Official Print Release (Gate #2)"
        options={LETTERHEADS}
        {...form.bindChoice('letterheadMode')}
      />
      {isReprint && (
        <Input
          label="Reprint Reason (required for Reprint copy)"
          placeholder="e.g. Patient lost original printout"
          {...form.bind('reprintReason')}
        />
      )}
      {balanceDue > 0 && (
        <Notice
          tone="warning"
          text={dots(`Balance due: ${naira(balanceDue)}`, policy && `Policy: ${titleCase(policy)}`)}
          button={{
            label: isOverriding ? 'Hide Supervisor PIN Override' : 'Use Supervisor Override PIN ›',
            onPress: () => printing.setOverriding(!isOverriding),
          }}
        />
      )}
      {isOverriding && (
        <>
          <Input
            label="Supervisor Override PIN (Gate #2)"
            placeholder="4-6 digit supervisor PIN"
            keyboardType="number-pad"
            secureTextEntry
            autoComplete="off"
            {...form.bind('pin')}
          />
          <Input
            label="Override Reason"
            placeholder="e.g. Approved credit release per lab director"
            {...form.bind('overrideReason')}
          />
        </>
      )}
      {printed && (
        <Notice tone="success" text={`✓ Authorized: ${printed.printMode}`}>
          {!!printed.verifyUrl && <Text variant="caption" selectable>{`Verify URL: ${printed.verifyUrl}`}</Text>}
        </Notice>
      )}
      <Button
        label={isReprint ? 'Authorize Reprint Copy' : 'Authorize Original Print'}
        variant="outline"
        loading={printing.isPrinting}
        disabled={disabled}
        onPress={printing.authorize}
      />
    </Stack>
  );
}
