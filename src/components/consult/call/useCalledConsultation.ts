import { useEffect, useState } from 'react';

import { extractBrief } from '@/components/queue/brief/intakeBrief';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { isRecord } from '@/core/base/readers';

import { deriveConsultContextMeta, resolveConsultClinicalContext } from '../context/consultContext';
import { signsOf } from '../context/signs';
import { type ConsultationRecord, readConsultation } from '../workspace/consultation';
import { readPatientSummary } from '../workspace/patientSummary';
import { ignore } from './CallRoom';

export type CalledPatient = ReturnType<typeof patientOf>;

/** Calling the patient starts the consultation. The call goes on whatever becomes of this. */
export function useCalledConsultation(consultationId: string) {
  const [startedAt, setStartedAt] = useState<number>();
  const [patient, setPatient] = useState<CalledPatient>();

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
      const brief = doctorApi.brief(consultationId).catch(ignore);
      const known = await consultationsApi.patientSummary(consultationId);
      if (!isRecord(known)) return;
      setPatient(patientOf(consult, known));
      // However late: it may name another allergy.
      setPatient(patientOf(consult, known, await brief));
    }
    open().catch(ignore);
    return () => here.abort();
  }, [consultationId]);

  return { startedAt, patient };
}

function patientOf(consult: ConsultationRecord, known: unknown, intake?: unknown) {
  const summary = readPatientSummary(known);
  const brief = extractBrief(intake);
  const signs = signsOf(consult, brief, summary.latestVitals);
  const meta = deriveConsultContextMeta(consult.raw, known, brief);
  const context = resolveConsultClinicalContext({
    consult: consult.raw,
    brief,
    vitalEntries: signs,
    pocTests: [],
    ...meta,
  });
  const { complaint, age = summary.patient.age, gender = summary.patient.gender } = consult;
  const { priorComplaint } = summary;
  return { name: summary.patient.name, age, gender, complaint, priorComplaint, allergies: context.allergies, signs };
}
