import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { withChoice } from '@/core/rules/choices';
import { dots, plural } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Input } from '@/ui/fields/Input';
import { Marks } from '@/ui/Marks';
import { goBackOr } from '@/ui/screens/goBackOr';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { useDraftFields } from '@/ui/sending/useFields';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { readCapabilities, type DiagnosticCapabilities } from './station';

/** A doctor orders rapid tests for the patient of a consultation. */
export function OrderDiagnosticsScreen() {
  return <OrderForm key={text(useRouteParams().consultationId)} />;
}

function OrderForm() {
  const params = useRouteParams();
  const consultationId = text(params.consultationId) ?? '';
  const facilityId = text(params.facilityId);
  const loadStation = async () => readCapabilities(await diagnosticsApi.getCapabilities(facilityId ?? ''));
  const station = useLoad(facilityId ?? null, loadStation, { on: 'open' }).data ?? readCapabilities(undefined);
  const { fields, bind, attempt } = useDraftFields(`rapid tests ${consultationId}`, {
    diagnosis: text(params.provisionalDiagnosis) ?? '',
    indication: text(params.clinicalNotes) ?? '',
    notes: '',
  });
  const [isStat, setStat] = useState(false);
  const [keys, setKeys] = useState<string[]>([]);
  const { run, busy } = useAction();

  const chosen = keys.flatMap((key) => station.tests.filter((test) => test.key === key));
  const send = async () => {
    const answer = await diagnosticsApi.order({
      consultationId,
      tests: chosen.map(({ key, name }) => ({ key, name })),
      performerFacilityId: facilityId,
      note: noteOf(fields, isStat),
    });
    // Also for who has left meanwhile; what they have typed since stays.
    attempt.forget(fields);
    return answer;
  };
  const order = () =>
    run('order', send, {
      check: () => !consultationId && 'Missing consultation context',
      // Whoever comes back later orders anew: a glucose is measured again within the hour.
      on: consultationId,
      ok: 'Ordered — patient moved to the diagnostics tier',
      fail: 'Could not create the rapid test order',
      about: text(params.patientName),
      leave: () => goBackOr('/diagnostics'),
    });

  return (
    <Screen
      scroll
      locked={busy()}
      title="Order Rapid Tests (POCT)"
      subtitle={text(params.patientName)}
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
      footer={
        <Button
          label={busy() ? 'Ordering…' : orderLabel(chosen)}
          size="lg"
          loading={busy()}
          disabled={!chosen.length}
          onPress={order}
        />
      }
    >
      <Columns>
        <Column>
          <StationCard station={station} />
          <Card title="Clinical Justification" gap="md">
            <Input
              label="Provisional Diagnosis *"
              placeholder="e.g. Acute Uncomplicated Malaria / UTI / Sepsis"
              {...bind('diagnosis')}
            />
            <Input
              label="Clinical Indication / Care Team Note"
              placeholder="e.g. High fever x3d, rigors, headache; test before ACT initiation"
              multiline
              numberOfLines={2}
              {...bind('indication')}
            />
            <Caption text="Flag as emergency STAT priority for immediate bench incubation" />
            <Button
              label={isStat ? '⚡ STAT / Urgent (Active)' : '⚡ STAT Priority'}
              variant={isStat ? 'danger' : 'outline'}
              size="sm"
              onPress={() => setStat(!isStat)}
            />
          </Card>
        </Column>
        <Column>
          <Section title="Select Rapid Tests (10-Min POCT)">
            {station.tests.map(({ key, name, isOnSite }) => (
              <Card key={key} padding={12} tone={keys.includes(key) ? 'primary' : undefined} tinted>
                <Checkbox
                  label={name}
                  checked={keys.includes(key)}
                  onChange={(isOn) => setKeys(withChoice(keys, key, isOn))}
                >
                  <StatusBadge
                    label={isOnSite ? '⚡ 10-Min On-Site' : '↗ Refer to Partner'}
                    tone={isOnSite ? 'success' : 'warning'}
                    dot={false}
                  />
                </Checkbox>
              </Card>
            ))}
          </Section>
          <Input
            label="Additional notes for attendant (optional)"
            placeholder="e.g. Ensure finger-prick lancet safety cap is shown to patient"
            {...bind('notes')}
          />
        </Column>
      </Columns>
    </Screen>
  );
}

const StationCard = ({ station }: { station: DiagnosticCapabilities }) => (
  <Card gap="sm" tone="primary">
    <Caption text="Target Station Licensure Tier" />
    <Text variant="bodyMedium" strong>
      {station.tier}
    </Text>
    <Marks marks={station.marks} />
  </Card>
);

function orderLabel(tests: { isOnSite: boolean }[]): string {
  if (!tests.length) return 'Order tests';
  const onSite = tests.filter(({ isOnSite }) => isOnSite).length;
  const referred = tests.length - onSite;
  return `Order ${plural(tests.length, 'test')} (${dots(`${onSite} on-site`, referred > 0 && `${referred} referral`)})`;
}

/** An order has no field for its priority: the worklist reads STAT from this note. */
function noteOf(
  { diagnosis, indication, notes }: Record<'diagnosis' | 'indication' | 'notes', string>,
  isStat: boolean,
) {
  const parts = [
    diagnosis.trim() && `Provisional Dx: ${diagnosis.trim()}`,
    indication.trim() && `Indication: ${indication.trim()}`,
    isStat && 'STAT / URGENT PRIORITY',
    notes.trim(),
  ];
  return parts.filter(Boolean).join(' | ') || undefined;
}
