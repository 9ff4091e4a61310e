import { isRedraw, type LabOrder } from '@/core/rules/lab/labOrder';
import { Notice } from '@/ui/Notice';

export interface QueuedTubeProps {
  /** The code on a tube that was drawn here while there was no signal. */
  queuedTube?: string;
  /** Why the server doesn't take it. */
  tubeRefusal?: string;
}

/** Nobody on this device is asked to draw a patient again whose tube is there already. */
export const QueuedTube = ({ queuedTube, tubeRefusal }: QueuedTubeProps) =>
  !!queuedTube && (
    <Notice
      tone={tubeRefusal ? 'danger' : 'warning'}
      text={`Tube ${queuedTube} has been drawn`}
      note={tubeRefusal ? `The server refused it: ${tubeRefusal}` : 'It waits on this device for a signal.'}
    />
  );

/** A refused one is put right, not drawn again. */
export function drawLabel(order: LabOrder, { queuedTube, tubeRefusal }: QueuedTubeProps, first: string): string {
  if (queuedTube) return tubeRefusal ? 'Correct & Send Tube' : 'Draw Again';
  return isRedraw(order) ? 'Redraw (-R1)' : first;
}
