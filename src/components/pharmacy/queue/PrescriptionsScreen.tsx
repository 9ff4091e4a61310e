import { router } from 'expo-router';
import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { pharmacyExtraApi } from '@/core/api/endpoints/pharmacyDesk';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';
import { useSitePrescriptions } from '@/core/data/useSitePrescriptions';
import { lengthOf } from '@/core/rules/answers';
import { isCentralPrescriptionReviewer } from '@/core/rules/central/centralHub';
import { readPrescriptions } from '@/core/rules/clinical/prescription';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { EmptyState } from '@/ui/EmptyState';
import { Screen } from '@/ui/screens/Screen';

import { loadParcels } from '../parcel';
import { ClaimSheet } from './ClaimSheet';
import { WorkQueue } from './WorkQueue';

/** The pharmacy's work list: the central desk's reviews, or one site's dispensing. */
export function PrescriptionsScreen() {
  const isCentral = useAuthStore(({ user }) => isCentralPrescriptionReviewer(user));
  const facilityId = useFacilityId();
  if (isCentral) return <CentralQueue />;
  if (facilityId) return <SiteQueue key={facilityId} facilityId={facilityId} />;
  return (
    <Screen title="Prescriptions" headerRight={<HeaderActions />}>
      <EmptyState
        emoji="🏥"
        title="No pharmacy assigned"
        description="Your account isn't linked to a pharmacy facility. Contact your admin."
      />
    </Screen>
  );
}

function CentralQueue() {
  const queue = usePoll(async () => readPrescriptions(await pharmacyExtraApi.platformQueue('all')), {
    interval: POLL_INTERVALS.queue,
  });
  return (
    <WorkQueue
      desk="central"
      queue={queue}
      place="◈ Quenmara Central Pharmacy (Clinical Review Only — No Stock)"
      tiles={(pending) => [
        { label: 'Controlled', tone: 'danger', value: pending?.filter(({ isControlled }) => isControlled).length },
      ]}
    />
  );
}

function SiteQueue({ facilityId }: { facilityId: string }) {
  const queue = useSitePrescriptions(facilityId, { interval: POLL_INTERVALS.queue, eager: true });
  const low = usePoll(async () => lengthOf(await pharmacyApi.lowStock(facilityId)), STOCK_POLL);
  const expiring = usePoll(async () => lengthOf(await pharmacyApi.expiring(facilityId)), STOCK_POLL);
  const parcels = usePoll(() => loadParcels(facilityId), { interval: POLL_INTERVALS.queue });
  const [isClaiming, setClaiming] = useState(false);
  return (
    <>
      <WorkQueue
        desk="site"
        queue={queue}
        parcels={parcels.error ? undefined : parcels.data}
        place={`🏪 Local Dispensing Site (${facilityId})`}
        tiles={() => [
          { label: 'Low stock', tone: 'warning', value: low.data, onPress: () => openStock('low') },
          { label: 'Expiring', tone: 'danger', value: expiring.data, onPress: () => openStock('expiring') },
        ]}
      >
        <Button label="🏷️ Claim by Code (RXC-...)" variant="outline" onPress={() => setClaiming(true)} />
      </WorkQueue>
      <ClaimSheet
        visible={isClaiming}
        facilityId={facilityId}
        onClaimed={queue.refresh}
        onClose={() => setClaiming(false)}
      />
    </>
  );
}

const STOCK_POLL = { interval: 300_000 };

const openStock = (tab: string) => router.navigate({ pathname: '/(tabs)/inventory', params: { tab } });
