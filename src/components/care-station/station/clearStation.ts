import { useCareStationStore } from '@/core/api/careStation';
import { haptic } from '@/ui/haptic';

import { NO_ARRIVAL } from '../walk-ins/arrival';
import { intakeCalls } from './identity';
import type { Station } from './station';
import { NO_WORK } from './stationState';

export function clearStationForNextPatient(station: Station, { endTerminal = false } = {}): void {
  const { session, generation } = station.get();
  if (endTerminal && session) {
    // Not waited for: in a dead spot the last patient's words would stay on show for the next.
    intakeCalls()
      .sendTerminalMessage(session.consultationId, { action: 'end_terminal_session' })
      .catch(() => {});
  }
  station.set({
    ...NO_WORK,
    arrival: NO_ARRIVAL,
    claimCode: '',
    session: null,
    stage: 'welcome',
    generation: generation + 1,
  });
  useCareStationStore.getState().lock();
  haptic.select();
}
