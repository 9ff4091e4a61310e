import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Input } from '@/ui/fields/Input';
import { useRecordFields } from '@/ui/sending/useRecordFields';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';
import { ReportFields } from './ReportFields';
import { saysNothing, trimmed } from './reportTexts';
import { UnreadText } from './UnreadText';
import { releasedStep, type Report } from './useReport';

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

/** Mounted while open: it starts from what was signed, not from what somebody had begun to write before that. */
export function AmendSheet({ desk, report, onReissued }: AmendSheetProps) {
  const { result, hold } = report;
  const editor = useRecordFields(report.texts);
  const [note, setNote] = useState('');
  const addendumNote = note.trim() || undefined;
  const { findings, impression, recommendation } = trimmed(editor.fields);
  const body = { addendumNote, findings, impression, recommendation };
  const send = async () => {
    await radiologyStaffApi.amendResult(desk.order.resultId, body);
    report.markSaved(editor.fields);
  };
  const amend = () =>
    desk.write('amend', send, {
      step: releasedStep(desk.order.resultId, result),
      check: () => !addendumNote && saysNothing(body) && 'Enter an addendum note or updated findings',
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
      submit={hold || 'Submit Report Amendment'}
      sending="Submitting…"
      canSubmit={!hold}
      onSubmit={amend}
    >
      <UnreadText report={report} />
      <Input label="Addendum Reason / Note *" placeholder="Reason for amendment" value={note} onChangeText={setNote} />
      <ReportFields editor={editor} labels={LABELS} isLocked={!!hold || desk.busy('amend')} />
    </OrderSheet>
  );
}
