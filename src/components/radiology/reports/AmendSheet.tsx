import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Input } from '@/ui/Input';
import { compact, useFields } from '@/ui/useFields';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';
import { ReportFields } from './ReportFields';
import { readReportTexts, saysNothing } from './reportTexts';
import type { Report } from './useReport';

const LABELS = {
  findings: 'Updated Findings',
  impression: 'Updated Impression',
  recommendation: 'Updated Recommendation',
};

interface AmendSheetProps {
  desk: OrderDesk;
  report: Report;
  onReissued: () => Promise<unknown>;
}

/** Mounted while open: each opening starts from the stored report. */
export function AmendSheet({ desk, report, onReissued }: AmendSheetProps) {
  const { fields, bind, set } = useFields({ ...readReportTexts(report.result?.texts), addendumNote: '' });
  const { addendumNote, findings, impression, recommendation } = fields;
  const body = compact<typeof fields>({ addendumNote, findings, impression, recommendation });
  const amend = () =>
    desk.write(() => radiologyStaffApi.amendResult(desk.order.resultId, body), {
      check: () => !body.addendumNote && saysNothing(fields) && 'Enter an addendum note or updated findings',
      ok: 'Report amendment recorded',
      fail: 'Could not amend report',
      then: desk.close,
      refresh: onReissued,
    });
  return (
    <OrderSheet
      desk={desk}
      name="amend"
      title="Amend / Addendum Report"
      submit="Submit Report Amendment"
      sending="Submitting…"
      onSubmit={amend}
    >
      <Input label="Addendum Reason / Note *" placeholder="Reason for amendment" {...bind('addendumNote')} />
      <ReportFields texts={fields} onChange={set} labels={LABELS} />
    </OrderSheet>
  );
}
