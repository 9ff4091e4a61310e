import { messagingApi } from '@/core/api/endpoints/messaging';
import { inWords } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Place } from '@/ui/lists/Place';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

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
      {/* The receiving facility's approval stands where the sending one's was just pressed. */}
      <Place at={isOutbound ? 0 : 1}>
        <SmallButtons
          disabled={busy()}
          buttons={[
            {
              label: 'Decline',
              variant: 'outline',
              loading: busy('reject'),
              onPress: () => decide('reject', 'Administrative review decision'),
            },
            { label: 'Approve', loading: busy(approval), onPress: () => decide(approval) },
          ]}
        />
      </Place>
    </Notice>
  );
}
