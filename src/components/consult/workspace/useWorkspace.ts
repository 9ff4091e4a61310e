import { router } from 'expo-router';
import { useState } from 'react';
import { useStore } from 'zustand';

import { listOf } from '@/core/base/readers';
import { formatDoctorName, privacyName } from '@/core/rules/names';
import { goBackOr } from '@/ui/screens/goBackOr';

import { readPointOfCareTest } from '../bedside/pointOfCare';
import { deriveConsultContextMeta } from '../context/consultContext';
import { signsOf, vitalsOf } from '../context/signs';
import type { Advice } from '../copilot/advice';
import { useProposals } from '../copilot/useProposals';
import { imagingOf } from '../imaging/radiologyResult';
import { useNotes } from '../notes/useNotes';
import type { ConsultationRecord } from './consultation';
import type { Clinician } from './useClinician';
import type { ConsultRecords } from './useConsultRecords';
import { useSheets } from './useSheets';
import { useVisitSteps } from './useVisitSteps';

export type Workspace = ReturnType<typeof useWorkspace>;

/** A consultation that has arrived, with all that its tabs and sheets show of it and can do to it. */
export function useWorkspace(id: string, consult: ConsultationRecord, records: ConsultRecords, clinician: Clinician) {
  const { brief, summary, draft, differential } = records;
  const ddx = useStore(differential.store, (held) => held.ddx);
  const sheets = useSheets();

  const context = deriveConsultContextMeta(consult.raw, summary?.raw, brief);
  const signs = signsOf(consult, brief, summary?.latestVitals);
  const advice: Advice = {
    ddx,
    activeFlags: summary?.longitudinalSynthesis?.activeFlags ?? [],
    redFlags: brief.redFlags,
    vitals: vitalsOf(signs),
    missingDomains: context.mergedMissingDomains,
  };
  const fullName = consult.patientName ?? summary?.patient.name;
  const name = privacyName(fullName) ?? 'Walk-in patient';
  const { isLocked, facilityId = '' } = consult;
  const clinicianId = clinician.id;
  const isOwn = consult.doctorId === clinicianId;
  const [wasOwn, setWasOwn] = useState(isOwn);
  if (isOwn && !wasOwn) setWasOwn(true);
  /** Who has been given the patient of this doctor meanwhile. */
  const successorOf = ({ doctorId, raw }: ConsultationRecord) =>
    wasOwn && doctorId && doctorId !== clinicianId ? formatDoctorName(raw.doctorName, 'A colleague') : undefined;
  const notes = useNotes(id, consult, records, successorOf);

  return {
    ...records,
    ...imagingOf(summary?.raw),
    id,
    consult,
    clinician,
    successor: successorOf(consult),
    name,
    fullName,
    context,
    advice,
    /** Of this visit, for all who show or judge them. */
    signs,
    pocTests: listOf(consult.raw.pointOfCareTests).map(readPointOfCareTest),
    /** Diagnosis and note may still be written by this person. */
    canWrite: clinician.canDx && !isLocked,
    sheets,
    notes,
    proposals: useProposals(id, draft, notes, sheets),
    steps: useVisitSteps(id, clinicianId, records),
    orderRapidTests: () =>
      router.push({ pathname: '/diagnostics/order', params: { consultationId: id, patientName: name, facilityId } }),
    proceedToNextCase,
  };
}

/** The case is closed: nothing of it is left open behind the queue. */
function proceedToNextCase(): void {
  goBackOr('/(tabs)/queue');
  router.navigate('/(tabs)/queue');
}
