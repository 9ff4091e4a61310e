import { OutpatientWalkInStageRibbon } from './OutpatientWalkInStageRibbon';
import { useStationState } from './station';

/** How far the patient being served has come. A kiosk that says welcome doesn't let on that it holds one. */
export function Journey() {
  const kioskStage = useStationState(({ mode, stage }) => mode === 'kiosk' && stage);
  const session = useStationState((state) => state.session);
  const isCompleted = useStationState(({ progress }) => progress.isCompleted);
  const isTerminalOpen = useStationState((state) => state.isTerminalOpen);
  return (
    <OutpatientWalkInStageRibbon
      hasActiveSession={!!session && kioskStage !== 'welcome'}
      intakeCompleted={isCompleted}
      sentToDoctor={session?.status === 'in_queue' || isTerminalOpen || kioskStage === 'terminal'}
    />
  );
}
