/** What can be decided on a request for leave or cover. */
import { enterpriseSchedulingApi } from '@/core/api/endpoints/shifts';
import type { SmallButton } from '@/ui/lists/SmallButtons';

export interface Decision {
  label: string;
  isApproval?: boolean;
  send: (id: string) => Promise<unknown>;
  ok: string;
  fail: string;
}

/** Who looks at the requests, and how they decide on one. */
export interface RotaDesk {
  me: string;
  isManager: boolean;
  nameOf: (userId: string) => string;
  busy: (id: string) => boolean;
  decide: (id: string, decision: Decision) => void;
}

export const LEAVE_DECISIONS = {
  approve: {
    label: 'Approve',
    isApproval: true,
    send: enterpriseSchedulingApi.approveLeave,
    ok: 'Leave approved. Check the rota for shifts that need cover.',
    fail: 'Could not approve leave',
  },
  deny: { label: 'Deny', send: enterpriseSchedulingApi.denyLeave, ok: 'Leave denied', fail: 'Could not deny leave' },
  cancel: {
    label: 'Cancel request',
    send: enterpriseSchedulingApi.cancelLeave,
    ok: 'Leave request cancelled',
    fail: 'Could not cancel the request',
  },
} satisfies Record<string, Decision>;

export const SWAP_DECISIONS = {
  approve: {
    label: 'Approve',
    isApproval: true,
    send: enterpriseSchedulingApi.approveSubstitution,
    ok: 'Swap approved',
    fail: 'Could not approve the swap',
  },
  deny: {
    label: 'Deny',
    send: enterpriseSchedulingApi.denySubstitution,
    ok: 'Swap denied',
    fail: 'Could not deny the swap',
  },
  cancel: {
    label: 'Cancel request',
    send: enterpriseSchedulingApi.cancelSubstitution,
    ok: 'Request cancelled',
    fail: 'Could not cancel the request',
  },
} satisfies Record<string, Decision>;

/** Approves a swap that names nobody, with the colleague whom the manager has chosen. */
export const approvalWith = (toStaffUserId: string): Decision => ({
  ...SWAP_DECISIONS.approve,
  send: (id) => enterpriseSchedulingApi.approveSubstitution(id, { toStaffUserId }),
  ok: 'Swap approved. The shift has moved.',
});

/** One decision at a time for a request: its buttons are busy together. */
export const decisionButton = (desk: RotaDesk, id: string, decision: Decision): SmallButton => ({
  label: decision.label,
  variant: decision.isApproval ? 'primary' : 'outline',
  loading: desk.busy(id),
  onPress: () => desk.decide(id, decision),
});
