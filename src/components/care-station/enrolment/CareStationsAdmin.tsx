import { useState } from 'react';

import { useCareStationStore, type CareStation } from '@/core/api/careStation';
import { careStationApi } from '@/core/api/endpoints/careStations';
import { useLoad } from '@/core/data/useLoad';
import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { AddStation } from './AddStation';
import { RegisterDevice } from './RegisterDevice';
import { loadStations } from './stations';

/** A site's stations, for who may manage them. */
export function CareStationsAdmin() {
  const { data, error, reload } = useLoad('stations', loadStations, {
    on: 'open',
    fail: 'Could not load Care Stations.',
  });
  const own = useCareStationStore(({ station }) => station);
  return (
    <Card title="Care Stations" gap="md">
      <Caption text="Station accounts for shared tablets. A station has no personal login: staff step in on it with their own PIN, so each action is recorded against the person who did it." />
      {own && <Text variant="label" tone="primary">{`This device is registered as "${own.name}".`}</Text>}
      {error && <Notice tone="danger" text={error.message} button={{ label: 'Retry', onPress: () => void reload() }} />}
      {data?.length === 0 && <Text muted>No stations yet.</Text>}
      {data?.map((station) => (
        <StationRow key={station.stationId} station={station} refresh={reload} />
      ))}
      <AddStation refresh={reload} />
      {!own && <RegisterDevice />}
    </Card>
  );
}

const TONES = { active: 'success', pending: 'warning', revoked: 'danger' } as const;

function StationRow({ station, refresh }: { station: CareStation; refresh: () => Promise<void> }) {
  const { stationId, name, status } = station;
  const [isAsking, setAsking] = useState(false);
  const { run, busy } = useAction();
  const revoke = () =>
    void run('revoke', () => careStationApi.revoke(stationId), {
      ok: 'Station revoked',
      fail: 'Could not revoke the station.',
      buzz: 'success',
      refresh,
      then: () => setAsking(false),
    });
  return (
    <Stack role="group" aria-label={name}>
      <CardHead title={name}>
        <Row>
          <StatusBadge label={status} tone={labelOf(TONES, status, 'neutral' as const)} dot={false} />
          {status !== 'revoked' && (
            <Button label="Revoke" variant="outline" size="sm" fullWidth={false} onPress={() => setAsking(true)} />
          )}
        </Row>
      </CardHead>
      <ConfirmSheet
        visible={isAsking}
        title={`Revoke ${name}?`}
        text="The device stops working as a Care Station straight away. This cannot be undone; add a new station to replace it."
        verb="Revoke"
        danger
        busy={busy()}
        onConfirm={revoke}
        onClose={() => setAsking(false)}
      />
    </Stack>
  );
}
