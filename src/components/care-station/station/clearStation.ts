import { useCareStationStore } from '@/core/api/careStation';
import { haptic } from '@/ui/haptic';

import { NO_ARRIVAL } from '../walk-ins/arrival';
import { intakeCalls } from './identity';
import type { Station } from './station';
import { NO_WORK, stillOpen } from './stationState';

export function clearStationForNextPatient(station: Station, { endTerminal = false } = {}): void {
  const { session } = station.get();
  if (endTerminal && session) {
    // Not waited for: in a dead spot the last patient's words would stay on show for the next.
    intakeCalls()
      .sendTerminalMessage(session.consultationId, { action: 'end_terminal_session' })
      .catch(() => {});
  }
  station.set((state) => ({
    ...NO_WORK,
    emergencies: stillOpen(state, null),
    arrival: NO_ARRIVAL,
    claimCode: '',
    session: null,
    stage: 'welcome',
    generation: state.generation + 1,
  }));
  useCareStationStore.getState().lock();
  haptic.select();
}
