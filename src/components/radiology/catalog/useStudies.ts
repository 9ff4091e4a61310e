import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { present, text, type Loose } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { recordsOf, wordOf } from '@/core/rules/answers';
import { finiteNumber, round2 } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

export type RadiologyStudy = ReturnType<typeof readStudy>;

/** What a centre offers now, with its tariff. */
export const useStudies = (centerId: string) =>
  usePoll(() => loadStudies(centerId), { interval: 60_000, pollKey: centerId, enabled: !!centerId });

const loadStudies = async (centerId: string) =>
  recordsOf(centerId && (await radiologyStaffApi.getStudies(centerId)))
    .filter(({ isActive, active }) => isActive !== false && active !== false)
    .map(readStudy);

const readStudy = (study: Loose) => ({
  id: wordOf(study.studyId, study.id),
  name: firstStr(study.name) ?? 'Study',
  modality: text(study.modality),
  bodyPart: firstStr(study.bodyPart),
  price: round2(present(study.price, study.priceNgn)),
  duration: finiteNumber(study.duration) ?? undefined,
  prepInstructions: firstStr(study.prepInstructions),
  contrastCapable: study.contrastCapable === true,
});
