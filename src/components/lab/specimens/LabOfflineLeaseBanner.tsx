import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { labOfflineLeaseStorage, readLabOfflineLease, type LabOfflineLease } from '@/core/data/labOfflineLease';
import { useLoad } from '@/core/data/useLoad';
import { useNetworkState } from '@/core/data/useNetworkState';
import { firstStr } from '@/core/rules/words';
import { authStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

const FAILED = 'Could not lease offline tube codes';

/** Whether this device could label tubes through a blackout, and the way to more codes while it is online. */
export function LabOfflineLeaseBanner({ labId, refreshTrigger }: { labId: string; refreshTrigger: number }) {
  const { online } = useNetworkState();
  const stored = useLoad(`${labId} ${refreshTrigger}`, () => labOfflineLeaseStorage.getLease(labId), { keep: true });
  const { run, busy } = useAction();
  const lease = stored.data;
  const remaining = labOfflineLeaseStorage.remainingCodes(lease);
  const [next] = remaining;

  const renew = () =>
    run('lease', () => issueNewLease(labId), {
      ok: (issued) => `Leased ${issued.leasedTubeCodes.length} offline codes${prefixOf(issued)}`,
      fail: FAILED,
      buzz: 'success',
      refresh: stored.reload,
    });

  return (
    <Card gap="sm" tone={online ? undefined : 'warning'}>
      <Row between wrap>
        <Row wrap shrink>
          <StatusBadge label={online ? 'Online' : 'Offline Mode'} tone={online ? 'success' : 'warning'} />
          {lease && (
            <Text variant="label">{`${remaining.length}/${lease.leasedTubeCodes.length} codes${prefixOf(lease)}`}</Text>
          )}
        </Row>
        <Button
          label={lease ? 'Renew 50' : 'Lease 50 Codes'}
          variant={next ? 'outline' : 'primary'}
          size="sm"
          fullWidth={false}
          loading={busy()}
          disabled={!online}
          onPress={renew}
        />
      </Row>
      <Caption
        text={
          next
            ? `Next offline tube code: ${next} · Ready for power/network blackouts.`
            : 'No offline printerless tube codes leased on this device yet.'
        }
      />
    </Card>
  );
}

async function issueNewLease(labId: string): Promise<LabOfflineLease> {
  const environment = authStore.getState().isSandbox ? 'sandbox' : 'live';
  const deviceId = await labOfflineLeaseStorage.getOrCreateDeviceTag(labId);
  const answer = await laboratoryApi.issueOfflineLease(labId, { deviceId, patientCheckPairHint: 'BENCH' });
  const lease = readLabOfflineLease(answer);
  // An answer without codes must not take the place of those that the device has.
  if (!lease?.leasedTubeCodes.length) throw new Error(FAILED);
  await labOfflineLeaseStorage.saveLease(labId, lease, environment);
  return lease;
}

const prefixOf = ({ devicePrefix }: LabOfflineLease) => (firstStr(devicePrefix) ? ` (${devicePrefix})` : '');
