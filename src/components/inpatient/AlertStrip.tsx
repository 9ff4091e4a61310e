import { titleCase } from '@/core/rules/words';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

interface AlertStripProps {
  status?: string;
  codeStatus?: string;
  allergies?: string;
}

/** What nobody may miss, whichever tab of a chart they are on. */
export const AlertStrip = ({ status, codeStatus, allergies }: AlertStripProps) => (
  <>
    {!!(status || codeStatus) && (
      <Row wrap>
        {!!status && <StatusBadge status={status} />}
        {!!codeStatus && <StatusBadge label={`Code: ${titleCase(codeStatus)}`} tone="neutral" dot={false} />}
      </Row>
    )}
    {!!allergies && <Notice tone="danger" text={`⚠️ Allergies: ${allergies}`} />}
  </>
);
