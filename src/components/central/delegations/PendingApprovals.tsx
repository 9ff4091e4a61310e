import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { Rows } from '@/ui/lists/Rows';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { PendingApproval } from './delegations';

const NONE_ASKED = 'No actions waiting. When you invite staff and approval is required, it appears here.';
const NONE_TO_SIGN = 'No Assistant Admin actions need your sign-off right now.';

interface PendingApprovalsProps {
  pending: PendingApproval[];
  /** An assistant only sees what they wait for. */
  isAssistant: boolean;
  refresh: () => unknown;
}

export function PendingApprovals({ pending, isAssistant, refresh }: PendingApprovalsProps) {
  const { run, busy } = useAction();
  const approve = ({ id, summary }: PendingApproval) =>
    run(id, () => facilityAdminApi.approveAction(id), {
      about: summary,
      ok: 'Approved',
      fail: 'Approve failed',
      buzz: 'success',
      refresh,
    });
  const deny = ({ id, summary }: PendingApproval) =>
    run(id, () => facilityAdminApi.denyAction(id), {
      about: summary,
      ok: 'Denied',
      fail: 'Deny failed',
      then: haptic.warning,
      refresh,
    });
  return (
    <Card title="Pending approvals" gap="md">
      {!pending.length && <Text muted>{isAssistant ? NONE_ASKED : NONE_TO_SIGN}</Text>}
      <Rows>
        {pending.map((action) => (
          <Stack key={action.id} gap="sm">
            <CardHead title={action.summary} caption={action.actionKey}>
              {isAssistant && <StatusBadge label="Pending" tone="warning" />}
            </CardHead>
            <SmallButtons
              buttons={[
                !isAssistant && { label: 'Approve', loading: busy(action.id), onPress: () => approve(action) },
                !isAssistant && {
                  label: 'Deny',
                  variant: 'secondary',
                  loading: busy(action.id),
                  onPress: () => deny(action),
                },
              ]}
            />
          </Stack>
        ))}
      </Rows>
    </Card>
  );
}
