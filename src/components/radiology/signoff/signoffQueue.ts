import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

import { readReportTexts } from '../reports/reportTexts';

export type RadiologySignoffItem = ReturnType<typeof readSignoffItem>;

/** The preliminary reports that wait for release. Only an outright "no" withholds the right to release them. */
export async function loadSignoffQueue() {
  const { data, canFinalize } = fieldsOf(await radiologyStaffApi.pendingSignoffEnvelope());
  const items = rowsOf(data, readSignoffItem).filter(({ id }) => id);
  return { items, isWithheld: canFinalize === false };
}

function readSignoffItem(item: Loose) {
  const modality = text(item.modality)?.toUpperCase();
  return {
    id: wordOf(item.resultId),
    orderId: firstStr(item.orderId),
    patientName: firstStr(item.patientName) ?? 'Patient',
    studies: firstStr(item.studies, modality),
    modality,
    bodyPart: firstStr(item.bodyPart),
    createdAt: timeOf(item.createdAt),
    texts: readReportTexts(item),
  };
}
