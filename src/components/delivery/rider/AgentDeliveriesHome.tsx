import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { statusIn } from '@/core/rules/statusIn';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Stack } from '@/ui/Stack';
import { SwitchRow } from '@/ui/SwitchRow';
import { useAction } from '@/ui/useAction';

import { feeOf } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';
import { AssignedList } from './AssignedList';
import { useAssigned } from './useAssigned';

/** The rider's jobs at a glance, and whether dispatch may give them more. */
export function AgentDeliveriesHome() {
  const assigned = useAssigned();
  // The server doesn't tell: only what was last sent from here is known.
  const [isOnline, setOnline] = useState<boolean>();
  const { run, busy } = useAction();
  const count = (...statuses: string[]) => assigned.data?.filter(statusIn(...statuses)).length;
  const onTheRoad = count('picked_up', 'in_transit');

  const toggleOnline = (online: boolean) =>
    run('availability', () => deliveryApi.setAvailability(online), {
      ok: online ? 'You are online — new jobs can be assigned to you' : 'You are offline',
      fail: 'Could not change your availability',
      then: () => setOnline(online),
    });
  return (
    <AssignedList
      assigned={assigned}
      empty={{
        title: 'No jobs assigned to you',
        description: 'When dispatch assigns you a delivery it appears here and in Active.',
      }}
      renderItem={({ item }) => (
        <DeliveryCard delivery={item} more={<AgeCaption text={feeOf(item)} since={item.createdAt} />} />
      )}
      ListHeaderComponent={
        <Stack gap="none" bottom="md">
          <WorkHeader
            context="Courier"
            live={!!onTheRoad && !assigned.stale}
            liveLabel={`${onTheRoad} on the road`}
            stats={{
              'To pick up': count('assigned'),
              'On the road': onTheRoad,
              Status: isOnline === undefined ? undefined : isOnline ? 'Online' : 'Offline',
            }}
          />
          <Card rows>
            <SwitchRow
              title={isOnline ? 'You are online' : 'Go online to receive jobs'}
              note={busy() ? 'Saving…' : 'Dispatch only assigns deliveries to couriers who are online.'}
              isOn={isOnline ?? false}
              disabled={busy()}
              onChange={toggleOnline}
            />
          </Card>
        </Stack>
      }
      ListFooterComponent={
        <Stack top="md">
          <Caption center text={!!assigned.data?.length && 'Update pick-up and drop-off status from the Active tab.'} />
        </Stack>
      }
    />
  );
}
