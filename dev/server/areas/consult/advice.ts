/** What the platform's AI would say of a visit. Here it is read off the intake's brief. */
import { fieldsOf, listOf } from '../../../../src/core/base/readers';
import type { Patient } from '../../records/patients';
import type { Visit } from '../../records/visits';
import { now } from '../../records/when';

/**
 * Looked up by the exact diagnosis name, so a differently worded or unlisted one leaves `icdCode`
 * undefined.
 */
const ICD_CODES: Record<string, string> = {
  'Acute coronary syndrome': 'I24.9',
  'Uncomplicated malaria': 'B54',
  'Enteric fever': 'A01.0',
  'Poorly controlled type 2 diabetes': 'E11.65',
};

/**
 * Keeps the brief's own order: rank is the place in the list plus one, and nothing is sorted by
 * likelihood.
 */
export function differentialOf(visit: Visit, { allergies }: Patient) {
  const named = listOf(visit.brief?.differentialDiagnosis).map(fieldsOf);
  // A recorded diagnosis stands in only when the brief names none. With neither, `named` stays
  // empty, which turns on `insufficientHistory` and drops the suggested examination.
  if (!named.length && visit.diagnosis) named.push({ name: visit.diagnosis, likelihood: 'moderate' });
  const { investigations, initialManagement, safetyNetting } = fieldsOf(visit.brief?.suggestedPlan);
  // Built on each call but returned only when the brief holds `investigations`. An empty array is
  // truthy, so it still yields a plan, with no tests in it.
  const plan = {
    forDiagnosis: named[0]?.name,
    investigations: listOf(investigations).map((name) => ({ name, reason: 'To confirm before treating' })),
    treatment: listOf(initialManagement).map((intervention) => ({ intervention, details: 'After food' })),
    followUp: 'Review in one week',
    patientEducation: listOf(safetyNetting),
  };
  return {
    generatedAt: now(),
    differentials: named.map(({ name, likelihood, reasoning }, place) => ({
      rank: place + 1,
      diagnosis: name,
      probability: likelihood,
      icdCode: ICD_CODES[String(name)],
      keyDistinguishers: reasoning ? [reasoning] : [],
    })),
    managementPlans: investigations ? [plan] : [],
    alerts: allergies.map((allergy) => `Allergic to ${allergy}`),
    suggestedPhysicalExams: named.length
      ? [{ examination: 'General examination', lookingFor: 'Pallor, dehydration' }]
      : [],
    insufficientHistory: !named.length,
    insufficientHistoryReason: named.length ? '' : 'The intake names no course of the illness',
    missingInformation: visit.historyGaps.map(({ label }) => label),
  };
}

/**
 * Readiness hangs on the intake alone: absent vitals add a reason with `blocking: false` and leave
 * `ready` as it was, while an untaken history adds a blocking one.
 */
export function packetOf(visit: Visit, patient: Patient) {
  // Either the visit's own intake or the nurse's will do, but the nurse's flag must be exactly
  // `true`.
  const isTaken = visit.intakeCompleted || visit.nurseIntakeComplete === true;
  return {
    ready: isTaken,
    readinessReasons: [
      ...(isTaken ? [] : [{ section: 'chiefConcern', reason: 'The history has not been taken', blocking: true }]),
      ...(visit.vitals ? [] : [{ section: 'observations', reason: 'No vitals yet', blocking: false }]),
    ],
    patientIdentity: { name: patient.name, bloodType: patient.bloodGroup },
    consent: { status: 'granted' },
    chiefConcern: {
      chiefComplaint: visit.reason,
      intakeCompleted: isTaken,
      intakeProvenance: visit.walkInCode ? 'mixed' : 'ai',
    },
    allergiesMedications: { allergies: patient.allergies, allergiesState: 'present' },
    observations: { state: visit.vitals ? 'present' : 'not_obtained' },
    unresolvedAlerts: { count: visit.redFlags.length, hasCritical: visit.triageCategory === 'emergency' },
    packetRevision: visit.packetRevision ?? 1,
    sourceRevision: 1,
  };
}

/**
 * The brief's history wins over the visit's reason, and an absent diagnosis gets a placeholder
 * sentence, so the assessment is not left undefined.
 */
export const draftNoteOf = ({ reason, brief, diagnosis }: Visit) => ({
  subjective: brief?.hpi ?? reason,
  objective: 'Alert and not in distress.',
  assessment: diagnosis ?? 'To be established.',
  plan: 'As ordered. Review in one week.',
});
