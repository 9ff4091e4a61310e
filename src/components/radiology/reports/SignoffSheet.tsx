import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Input } from '@/ui/fields/Input';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';
import { ReportFields } from './ReportFields';
import { saysNothing, trimmed } from './reportTexts';
import { UnreadText } from './UnreadText';
import { releaseStep, type Report } from './useReport';

const LABELS = { findings: 'Findings', impression: 'Impression', recommendation: 'Recommendation' };

interface SignoffSheetProps {
  desk: OrderDesk;
  report: Report;
  onReissued: () => Promise<unknown>;
}

/** Releases the report. A text that was deleted goes as a blank, or the stored one would be released. */
export function SignoffSheet({ desk, report, onReissued }: SignoffSheetProps) {
  const { resultId } = desk.order;
  const { editor, hold } = report;
  const [note, setNote] = useState('');
  const body = { ...trimmed(editor.fields), signoffNote: note.trim() || undefined };
  const send = async () => {
    await radiologyStaffApi.finalize(resultId, body);
    report.markSaved(editor.fields);
  };
  const finalize = () =>
    desk.write('signoff', send, {
      step: releaseStep(resultId, report.result),
      check: () => saysNothing(body) && 'Findings or impression are required before sign-off',
      ok: 'Report finalized and QR certificate issued',
      fail: 'Could not finalize report',
      then: desk.close,
      refresh: onReissued,
    });
  return (
    <OrderSheet
      desk={desk}
      name="signoff"
      title="Radiologist Final Sign-Off"
      submit={hold || 'Finalize & Release Report'}
      sending="Finalizing…"
      canSubmit={!hold}
      onSubmit={finalize}
    >
      <UnreadText report={report} />
      <ReportFields editor={editor} labels={LABELS} isLocked={!!hold || desk.busy('signoff')} />
      <Input label="Sign-Off Attestation Note (optional)" value={note} onChangeText={setNote} />
    </OrderSheet>
  );
}
