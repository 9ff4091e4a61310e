import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';

import type { QueueRow } from '../queueRow';
import type { ClaimRefusal, QueueActions } from './useQueueActions';

interface ClaimRefusalNoticeProps {
  refusal: ClaimRefusal;
  /** The patient whose brief is open, if any. */
  row?: QueueRow;
  actions: QueueActions;
}

export const ClaimRefusalNotice = ({ refusal: { text, recovery }, row, actions }: ClaimRefusalNoticeProps) => (
  <Notice tone="danger" text={text}>
    <SmallButtons
      buttons={[
        !!recovery && { label: recovery.ctaLabel, onPress: () => actions.recover(recovery, row) },
        { label: 'Dismiss', variant: 'ghost', onPress: actions.dismissRefusal },
      ]}
    />
  </Notice>
);
