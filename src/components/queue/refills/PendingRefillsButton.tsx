import { useState } from 'react';

import type { LiveResult } from '@/core/data/useReading';
import { Button } from '@/ui/Button';
import { Rows } from '@/ui/lists/Rows';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { openPatientChart } from '../links';
import { PendingRefillItemCard } from './PendingRefillItemCard';
import { withoutRefill, type RefillRequest } from './refills';
import { useRefillDesk } from './useRefillDesk';

interface PendingRefillsButtonProps {
  label: string;
  refills: LiveResult<RefillRequest[]>;
  onAddendumSaved: () => void;
}

/** Counts the requests that wait for the clinician, and lists them in a sheet. Nothing is seen while there are none. */
export function PendingRefillsButton({ label, refills, onAddendumSaved }: PendingRefillsButtonProps) {
  const [isOpen, setOpen] = useState(false);
  const { data: requests = [], update, refresh } = refills;
  const { actions, sheets } = useRefillDesk({
    onAnswered: (id) => {
      update((held) => withoutRefill(held, id));
      void refresh();
    },
    onAddendumSaved,
  });

  /** The list makes way for whatever one of its cards opens. */
  function instead<Args extends unknown[]>(open: (...args: Args) => void) {
    return (...args: Args) => {
      setOpen(false);
      open(...args);
    };
  }

  return (
    <>
      {requests.length > 0 && (
        <Button label={`💊 ${label} (${requests.length})`} variant="outline" size="sm" onPress={() => setOpen(true)} />
      )}
      <Sheet visible={isOpen} onClose={() => setOpen(false)} title="Pending Refill Requests">
        <Stack>
          {!requests.length && <Text muted>No pending refill requests.</Text>}
          <Rows>
            {requests.map((request, place) => (
              <PendingRefillItemCard
                key={request.id || place}
                request={request}
                consultationId={request.consultationId}
                showPatient
                canManage={actions.canManage}
                onOpenPriorVisit={instead(actions.onOpenPriorVisit)}
                onOpenPatientChart={instead(openPatientChart)}
                onReauthorize={instead(actions.onReauthorize)}
                onDecline={instead(actions.onDecline)}
              />
            ))}
          </Rows>
        </Stack>
      </Sheet>
      {sheets}
    </>
  );
}
