import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { useLoad } from '@/core/data/useLoad';
import { Input } from '@/ui/Input';
import { Notice } from '@/ui/Notice';
import { useErrorToast } from '@/ui/useErrorToast';
import { compact } from '@/ui/useFields';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';
import { ReportFields } from './ReportFields';
import { loadResult, type Report } from './useReport';

const LABELS = { findings: 'Findings', impression: 'Impression', recommendation: 'Recommendation' };

interface SignoffSheetProps {
  desk: OrderDesk;
  report: Report;
  onReissued: () => Promise<unknown>;
}

/** Releases the report. Each opening reads it anew, so that nobody signs a draft that has been corrected since. */
export function SignoffSheet({ desk, report, onReissued }: SignoffSheetProps) {
  const { resultId } = desk.order;
  const key = desk.sheet === 'signoff' ? resultId : null;
  const { data: latest, error, loading, reload } = useLoad(key, () => loadResult(resultId), { on: 'open' });
  const [signoffNote, setNote] = useState('');
  const texts = latest ? { ...latest.texts, ...report.unsaved } : report.texts;
  useErrorToast(error);

  const finalize = () =>
    desk.write(() => radiologyStaffApi.finalize(resultId, compact({ ...texts, signoffNote })), {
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
      submit="Finalize & Release Report"
      sending="Finalizing…"
      canSubmit={!!latest}
      onSubmit={finalize}
    >
      {error && (
        <Notice
          tone="danger"
          text="The latest saved text could not be read, so the report can't be released yet."
          button={{ label: 'Try again', loading, onPress: reload }}
        />
      )}
      <ReportFields texts={texts} onChange={report.edit} labels={LABELS} />
      <Input label="Sign-Off Attestation Note (optional)" value={signoffNote} onChangeText={setNote} />
    </OrderSheet>
  );
}
