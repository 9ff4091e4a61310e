import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';
import type { Report } from './useReport';

const SYSTEMS = ['BI-RADS', 'TI-RADS', 'Lung-RADS'].map((value) => ({ value, label: value }));
const CATEGORIES = [...'0123456'].map((value) => ({ value, label: value }));

/** Mounted while open: each opening starts from the stored score. */
export function ScoreSheet({ desk, report: { result, reload } }: { desk: OrderDesk; report: Report }) {
  const [scoreSystem, setSystem] = useState(result?.scoreSystem ?? 'BI-RADS');
  const [typed, setTyped] = useState(result?.score ?? '');
  const score = typed.trim();
  const save = () =>
    desk.write('score', () => radiologyStaffApi.scoreResult(desk.order.resultId, { scoreSystem, score }), {
      check: () => !score && 'Select scoring system and value',
      ok: `${scoreSystem} ${score} saved`,
      fail: 'Could not save standardized score',
      then: desk.close,
      refresh: reload,
    });
  return (
    <OrderSheet
      desk={desk}
      name="score"
      title="Standardized Radiology Score"
      submit="Save Standardized Score"
      sending="Saving…"
      onSubmit={save}
    >
      <Choices label="Scoring System" options={SYSTEMS} value={scoreSystem} onChange={setSystem} />
      <Choices label="Category / Score" options={CATEGORIES} value={score} onChange={setTyped} />
      <Input label="Custom / Subcategory Value" placeholder="e.g. 4A" value={typed} onChangeText={setTyped} />
    </OrderSheet>
  );
}
