import { router } from 'expo-router';
import { useState } from 'react';

import { rpmApi } from '@/core/api/endpoints/rpm';
import { type RpmAlert, useRpmAlerts } from '@/core/data/rpmAlerts';
import { labelOf } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Dot } from '@/ui/Dot';
import { PairedList } from '@/ui/lists/PairedList';
import { Row } from '@/ui/Row';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { Opens } from '../board/BoardCard';

const ANSWERS = {
  acknowledge: {
    title: 'Acknowledge alert?',
    intro: 'Acknowledge that you have seen this alert and are following up.',
    submit: 'Acknowledge',
    ok: 'Acknowledged',
    call: rpmApi.acknowledgeAlert,
  },
  resolve: {
    title: 'Resolve alert?',
    intro: 'Mark this alert as resolved. It will be removed from the active queue.',
    submit: 'Resolve',
    ok: 'Resolved',
    call: rpmApi.resolveAlert,
  },
};

interface Pending {
  alert: RpmAlert;
  action: keyof typeof ANSWERS;
}

/** What patients' monitors at home have raised, the gravest first. */
export function RpmAlertsScreen() {
  const alerts = useRpmAlerts({ eager: true });
  const [pending, setPending] = useState<Pending>();
  return (
    <>
      <PairedList
        title="RPM alerts"
        subtitle="Severity-sorted"
        back="/(tabs)"
        data={alerts.data ?? []}
        keyExtractor={({ id }, place) => id || String(place)}
        state={{
          of: alerts,
          skeletons: 4,
          empty: {
            emoji: '✅',
            title: 'No open alerts',
            description: 'Patient monitoring alerts will appear here as they trigger.',
          },
        }}
        renderItem={({ item }) => <AlertCard alert={item} onAnswer={setPending} />}
      />
      {pending && <AnswerSheet {...pending} refresh={alerts.refresh} onClose={() => setPending(undefined)} />}
    </>
  );
}

function AlertCard({ alert, onAnswer }: { alert: RpmAlert; onAnswer: (pending: Pending) => void }) {
  const id = alert.enrollmentId ?? alert.id;
  return (
    <Card gap="md">
      <Opens onPress={id ? () => router.push({ pathname: '/rpm/[id]', params: { id } }) : undefined}>
        <Stack gap="sm">
          <AlertWords alert={alert} numberOfLines={3} />
        </Stack>
      </Opens>
      <Row equal>
        {alert.status !== 'acknowledged' && (
          <Button
            label="Acknowledge"
            variant="outline"
            size="sm"
            onPress={() => onAnswer({ alert, action: 'acknowledge' })}
          />
        )}
        <Button label="Resolve" size="sm" onPress={() => onAnswer({ alert, action: 'resolve' })} />
      </Row>
    </Card>
  );
}

function AlertWords({ alert, numberOfLines }: { alert: RpmAlert; numberOfLines?: number }) {
  const tone = labelOf({ critical: 'danger', warning: 'warning' } as const, alert.severity, 'neutral' as const);
  return (
    <>
      <Row between wrap>
        <Row>
          <Dot tone={tone} size={10} />
          <Text variant="label" tone={tone}>
            {alert.severity?.toUpperCase() ?? 'ALERT'}
          </Text>
        </Row>
        <StatusBadge status={alert.status} />
      </Row>
      {!!alert.patientName && <Text strong>{alert.patientName}</Text>}
      <Text numberOfLines={numberOfLines}>{alert.message ?? 'Reading breached configured thresholds.'}</Text>
      <AgeCaption since={alert.createdAt} />
    </>
  );
}

function AnswerSheet({ alert, action, ...sheet }: Pending & { refresh: () => unknown; onClose: () => void }) {
  const { call, ...words } = ANSWERS[action];
  return (
    <FormSheet
      {...words}
      {...sheet}
      visible
      // The list may have changed its order under the finger.
      above={
        <Card gap="sm" sunken>
          <AlertWords alert={alert} />
        </Card>
      }
      about={alert.patientName ?? alert.message}
      fields={[]}
      check={() => !alert.id && 'This alert has no identifier the server can act on.'}
      send={() => call(alert.id)}
      fail="Action failed"
      thing={`${action} ${alert.id}`}
    />
  );
}
