import { labelOf, titleCase } from '@/core/rules/words';

import type { IntakeBrief } from './intakeBrief';

const DOMAINS: Record<string, string[]> = {
  'Chief Complaint': ['chief_complaint', 'chiefComplaint'],
  'Presenting Complaint': ['presenting_complaint', 'presentingComplaint'],
  'Patient Age': ['demographics.age'],
  'Biological Sex': ['demographics.sex'],
  'Reproductive Baseline': ['demographics.reproductiveBaseline'],
  'Pregnancy Status': ['visitReproductive.currentPregnancyStatus'],
  'Last Menstrual Period (LMP)': ['visitReproductive.lmp'],
  'Symptom Onset': ['onset', 'hpi.onset'],
  'Symptom Duration': ['duration', 'hpi.duration'],
  'Symptom Location': ['hpi.location'],
  'Symptom Character': ['hpi.character', 'hpi.characteristics'],
  'Symptom Severity': ['severity', 'hpi.severity'],
  'Symptom Radiation': ['hpi.radiation'],
  'Symptom Timing': ['hpi.timing'],
  'Exacerbating Factors': ['hpi.exacerbating'],
  'Aggravating Factors': ['hpi.aggravating'],
  'Relieving Factors': ['hpi.relieving'],
  'Treatments Tried': ['hpi.treatmentTried'],
  'Associated Symptoms': ['associated_symptoms', 'associatedSymptoms'],
  'Associated Symptoms / ROS': ['reviewOfSystems'],
  'Past Medical History': ['past_medical_history', 'pastMedical', 'pastMedicalHistory'],
  'Past Surgical History': ['pastSurgical', 'past_surgical_history'],
  'Current Medications': ['medications', 'current_medications', 'currentMedications'],
  'Drug Allergies': ['allergies'],
  'Red Flags': ['red_flags', 'redFlags'],
  'Red Flags Screened': ['redFlagsScreened', 'red_flags_screened'],
  'Additional Patient Notes': ['anythingElseForDoctor', 'anything_else'],
  'Family History': ['familyHistory', 'family_history'],
  'Social History': ['socialHistory', 'social_history'],
};

const LABELS = Object.fromEntries(
  Object.entries(DOMAINS).flatMap(([label, keys]) => keys.map((key) => [key.toLowerCase(), label])),
);

/** A part of the history, by the intake's key for it, as a clinician calls it. */
export function formatDomainName(domain: string): string {
  const key = domain.trim();
  const readable = titleCase(key.replace(/([a-z])([A-Z])/g, '$1 $2').replace(/[._-]+/g, ' '));
  return labelOf(LABELS, key.toLowerCase(), readable || 'Clinical History');
}

export const normalizeDomainCmpKey = (domain: string): string => domain.trim().toLowerCase().replace(/[._-]/g, '');

const STATUSES = { declined: 'Declined', unknown_by_patient: 'Unknown by patient', not_assessed: 'Not assessed' };

/** What the intake left open: its gaps with the reason, then the missing domains that no gap already names. */
export function openHistoryOf({ historyGaps, missingDomains }: Pick<IntakeBrief, 'historyGaps' | 'missingDomains'>) {
  const namesOf = (domain: string) => (domain ? [domain, formatDomainName(domain)] : []);
  const covered = historyGaps.flatMap(({ domain, label }) => [...namesOf(domain), label]).map(normalizeDomainCmpKey);
  return {
    gaps: historyGaps.map(({ domain, label, status }) => ({
      label: label || formatDomainName(domain),
      status: labelOf(STATUSES, status, status.replace(/[_-]+/g, ' ')),
    })),
    missing: missingDomains
      .filter((domain) => !namesOf(domain).some((name) => covered.includes(normalizeDomainCmpKey(name))))
      .map(formatDomainName),
  };
}
