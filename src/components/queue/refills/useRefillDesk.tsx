import { useState } from 'react';

import { useAuthStore } from '@/core/session/authStore';

import { canManageRefills } from '../permissions';
import { PriorVisitDetailSheet } from '../visit/PriorVisitDetailSheet';
import type { RefillActions } from './PendingRefillItemCard';
import { DeclineRefillModal, ReauthorizeRefillModal } from './RefillModals';
import type { RefillRequest } from './refills';

interface RefillDeskOptions {
  /** A request was reauthorized or declined; its id is empty where there was no request. */
  onAnswered: (requestId: string) => void;
  onAddendumSaved?: () => void;
}

/**
 * What a screen needs to work on refills: the `actions` of a request's card, and the three `sheets` that they open,
 * which the screen draws once. The prior visit's sheet serves its visit rows too.
 */
export function useRefillDesk({ onAnswered, onAddendumSaved }: RefillDeskOptions) {
  const canManage = useCanManageRefills();
  const [visitId, setVisitId] = useState<string>();
  const [granting, setGranting] = useState<RefillRequest>();
  const [declining, setDeclining] = useState<RefillRequest>();

  const actions = {
    canManage,
    onOpenPriorVisit: (consultationId: string) => setVisitId(consultationId),
    onReauthorize: (request: RefillRequest) => setGranting(request),
    onDecline: (request: RefillRequest) => setDeclining(request),
  } satisfies RefillActions;

  const sheets = (
    <>
      <PriorVisitDetailSheet
        visible={!!visitId}
        consultationId={visitId}
        onClose={() => setVisitId(undefined)}
        onAddendumSaved={onAddendumSaved}
      />
      <ReauthorizeRefillModal
        visible={!!granting}
        request={granting}
        onClose={() => setGranting(undefined)}
        onSuccess={onAnswered}
      />
      <DeclineRefillModal
        visible={!!declining}
        request={declining}
        onClose={() => setDeclining(undefined)}
        onSuccess={onAnswered}
      />
    </>
  );
  return { actions, sheets };
}

export const useCanManageRefills = (): boolean =>
  useAuthStore(({ user }) => canManageRefills(user?.role, user?.permissions));
