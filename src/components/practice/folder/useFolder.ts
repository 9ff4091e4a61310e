import { useEffect } from 'react';

import { filterPendingRefills } from '@/components/queue/refills/refills';
import { loadAdherence } from '@/components/records/cards/adherence';
import { patientsApi } from '@/core/api/endpoints/patients';
import { hasStatus } from '@/core/api/errors';
import { asyncStorageCache } from '@/core/data/readCache';
import { useCachedQuery } from '@/core/data/useCachedQuery';

import { loadFolder, loadOutstandingResults, type FolderScope } from './folder';

export type FolderReads = ReturnType<typeof useFolder>;

/** The four things that a folder shows. Each is kept on the device, and whatever is done in it reads all of them anew. */
export function useFolder(scope: FolderScope) {
  const { patientId } = scope;
  const keys = keysOf(scope);
  const folder = useCachedQuery(keys.folder, () =>
    loadFolder(scope).catch((failure: unknown) => {
      if (isClosed(failure)) forgetFolder(scope);
      throw failure;
    }),
  );
  const results = useCachedQuery(keys.results, () => loadOutstandingResults(scope));
  const adherence = useCachedQuery(keys.adherence, () => loadAdherence(patientId));
  const refills = useCachedQuery(keys.refills, () =>
    patientsApi.patientRefillRequests(patientId).then(filterPendingRefills),
  );
  const isGone = isClosed(folder.error);
  useEffect(() => {
    // The folder's other reads can come in, and be kept, after it was found closed.
    if (isGone) return () => forgetFolder(scope);
  }, [isGone, scope]);
  const refreshAll = () => Promise.all([folder, results, adherence, refills].map(({ refresh }) => refresh()));
  return { folder, isGone, results, adherence, refills, refreshAll };
}

/** The server says that the practice may not read this patient, or not any more. */
const isClosed = (failure: unknown): boolean => hasStatus(failure, 403, 404, 410);

/** Takes what was kept off the device, or it would be readable again as soon as the network is away. */
export function forgetFolder(scope: FolderScope): void {
  for (const key of Object.values(keysOf(scope))) void asyncStorageCache.remove(key);
}

const keysOf = ({ practiceId, patientId }: FolderScope) => ({
  folder: `pro.practice.folder.${practiceId}.${patientId}`,
  results: `pro.practice.results.${practiceId}.${patientId}`,
  adherence: `pro.practice.adherence.${patientId}`,
  refills: `pro.practice.refills.${patientId}`,
});
