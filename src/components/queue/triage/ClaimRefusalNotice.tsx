import { Button } from '@/ui/Button';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';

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
    <Row wrap>
      {recovery && (
        <Button label={recovery.ctaLabel} size="sm" fullWidth={false} onPress={() => actions.recover(recovery, row)} />
      )}
      <Button label="Dismiss" variant="ghost" size="sm" fullWidth={false} onPress={actions.dismissRefusal} />
    </Row>
  </Notice>
);
