import { AvailabilityCard } from '@/components/account/availability/AvailabilityCard';
import { useRiderAvailability } from '@/components/account/availability/useRiderAvailability';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { statusIn } from '@/core/rules/statusIn';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Stack } from '@/ui/Stack';

import { feeOf } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';
import { AssignedList } from './AssignedList';
import { useAssigned } from './useAssigned';

/** The rider's jobs at a glance, and whether dispatch may give them more. */
export function AgentDeliveriesHome() {
  const assigned = useAssigned();
  const { isOnline, toggleOnline, saving } = useRiderAvailability();
  const count = (...statuses: string[]) => assigned.data?.filter(statusIn(...statuses)).length;
  const onTheRoad = count('picked_up', 'in_transit');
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
          {isOnline === undefined ? (
            <AvailabilityCard title={GO_ONLINE} caption={WHY_ONLINE} saving={saving} onSwitch={toggleOnline} />
          ) : (
            <Card rows>
              <SwitchRow
                title={isOnline ? 'You are online' : GO_ONLINE}
                note={saving ? 'Saving…' : WHY_ONLINE}
                isOn={isOnline}
                disabled={saving}
                onChange={toggleOnline}
              />
            </Card>
          )}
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

const GO_ONLINE = 'Go online to receive jobs';
const WHY_ONLINE = 'Dispatch only assigns deliveries to couriers who are online.';
