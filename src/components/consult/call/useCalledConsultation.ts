import { useEffect, useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { isRecord } from '@/core/base/readers';

import { readConsultation } from '../workspace/consultation';
import { type PatientSummary, readPatientSummary } from '../workspace/patientSummary';
import { ignore } from './CallRoom';

/** Calling the patient starts the consultation. The call goes on whatever becomes of this. */
export function useCalledConsultation(consultationId: string) {
  const [startedAt, setStartedAt] = useState<number>();
  const [summary, setSummary] = useState<PatientSummary>();

  useEffect(() => {
    const here = new AbortController();
    async function open() {
      const answer = await consultationsApi.get(consultationId);
      if (here.signal.aborted || !isRecord(answer)) return;
      const consult = readConsultation(answer);
      setStartedAt(consult.startedAt);
      if (!consult.isRunning && !consult.isDone) {
        const begun = () => setStartedAt(consult.startedAt ?? Date.now());
        await consultationsApi.setStatus(consultationId, 'in_progress').then(begun, ignore);
      }
      const known = await consultationsApi.patientSummary(consultationId);
      if (isRecord(known)) setSummary(readPatientSummary(known));
    }
    open().catch(ignore);
    return () => here.abort();
  }, [consultationId]);

  return { startedAt, summary };
}
