import { messagingApi } from '@/core/api/endpoints/messaging';
import { inWords } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';

import type { StaffConversation } from './conversation';
import { reviewGate } from './moderation';

interface ReviewGateProps {
  id: string;
  request: StaffConversation;
  onDecided: () => unknown;
}

/** Where an administrator lets a request out of, or into, their facility. Nobody else sees it. */
export function ReviewGate({ id, request, onDecided }: ReviewGateProps) {
  const gate = useAuthStore(({ user }) => reviewGate(request, user));
  const { run, busy } = useAction({ exclusive: true });
  if (!gate) return null;

  const decide = (action: string, reason?: string) => {
    const named = inWords(action);
    return run(action, () => messagingApi.moderateConversation(id, { action, reason }), {
      ok: { message: `Request ${named} completed` },
      fail: `Failed to execute ${named}`,
      say: toast.info,
      refresh: onDecided,
      tellLate: true,
    });
  };
  const approval = `approve_${gate}`;
  const isOutbound = gate === 'outbound';
  return (
    <Notice
      tone={isOutbound ? 'warning' : 'info'}
      text={isOutbound ? 'Outbound Review Gate' : 'Inbound Review Gate'}
      note={
        isOutbound
          ? `Authorize transmission to ${request.targetFacilityId ?? 'Target'}`
          : `Accept request from ${request.senderFacilityId ?? 'Origin'}`
      }
    >
      <Row equal={100}>
        <Button
          label="Decline"
          variant="outline"
          size="sm"
          loading={busy('reject')}
          disabled={busy()}
          onPress={() => decide('reject', 'Administrative review decision')}
        />
        <Button label="Approve" size="sm" loading={busy(approval)} disabled={busy()} onPress={() => decide(approval)} />
      </Row>
    </Notice>
  );
}
