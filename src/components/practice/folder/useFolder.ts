import { filterPendingRefills } from '@/components/queue/refills/refills';
import { loadAdherence } from '@/components/records/cards/adherence';
import { patientsApi } from '@/core/api/endpoints/patients';
import { useCachedQuery } from '@/core/data/useCachedQuery';

import { loadFolder, loadOutstandingResults, type FolderScope } from './folder';

export type FolderReads = ReturnType<typeof useFolder>;

/** The four things that a folder shows. Each is kept on the device, and whatever is done in it reads all of them anew. */
export function useFolder(scope: FolderScope) {
  const { practiceId, patientId } = scope;
  const folder = useCachedQuery(`pro.practice.folder.${practiceId}.${patientId}`, () => loadFolder(scope));
  const results = useCachedQuery(`pro.practice.results.${practiceId}.${patientId}`, () =>
    loadOutstandingResults(scope),
  );
  const adherence = useCachedQuery(`pro.practice.adherence.${patientId}`, () => loadAdherence(patientId));
  const refills = useCachedQuery(`pro.practice.refills.${patientId}`, () =>
    patientsApi.patientRefillRequests(patientId).then(filterPendingRefills),
  );
  const refreshAll = () => Promise.all([folder, results, adherence, refills].map(({ refresh }) => refresh()));
  return { folder, results, adherence, refills, refreshAll };
}
