/** The server's keys for the parts of a history, by what a person calls them. */
const DOMAINS = {
  'Main symptom': ['chief_complaint', 'chiefComplaint', 'presenting_complaint', 'presentingComplaint'],
  Age: ['demographics.age'],
  'Biological sex': ['demographics.sex'],
  'Reproductive baseline': ['demographics.reproductiveBaseline'],
  'Pregnancy status': ['visitReproductive.currentPregnancyStatus'],
  'Last menstrual period': ['visitReproductive.lmp'],
  'Symptom onset': ['onset', 'hpi.onset'],
  Duration: ['duration'],
  'Symptom duration': ['hpi.duration'],
  'Symptom location': ['hpi.location'],
  'Symptom character': ['hpi.character', 'hpi.characteristics'],
  Severity: ['severity'],
  'Symptom severity': ['hpi.severity'],
  'Symptom radiation': ['hpi.radiation'],
  'Symptom timing': ['hpi.timing'],
  'Aggravating factors': ['hpi.exacerbating', 'hpi.aggravating'],
  'Relieving factors': ['hpi.relieving'],
  'Treatments tried': ['hpi.treatmentTried'],
  'Other symptoms': ['associated_symptoms', 'associatedSymptoms', 'reviewOfSystems'],
  'Past medical history': ['past_medical_history', 'pastMedical', 'pastMedicalHistory'],
  'Past surgical history': ['pastSurgical', 'past_surgical_history'],
  'Current medications': ['medications', 'current_medications', 'currentMedications'],
  Allergies: ['allergies'],
  'Family history': ['familyHistory', 'family_history'],
  'Social history': ['socialHistory', 'social_history'],
  'Warning signs': ['red_flags', 'redFlags', 'red_flags_screened', 'redFlagsScreened'],
  'Additional details for doctor': ['anythingElseForDoctor', 'anything_else'],
  'Child age and weight': ['pediatric.ageAndWeight'],
  'Feeding and fluids': ['pediatric.feeding'],
  'Childhood vaccination status': ['pediatric.immunization'],
  'Activity and comfort': ['pediatric.feverBehavior'],
  'Pregnancy last menstrual period': ['obstetric.lmp'],
  'Previous pregnancies': ['obstetric.gravidaPara'],
  'Weeks of pregnancy': ['obstetric.gestationalAge'],
  'Bleeding, pain, or baby movements': ['obstetric.bleedingPainFetalMovement'],
  'Pregnancy warning signs': ['obstetric.dangerSigns'],
  'Mood, sleep, and appetite': ['mentalHealth.moodSleepAppetite'],
  'Self-harm or safety screening': ['mentalHealth.riskAssessment'],
  'Ongoing medication adherence': ['chronicFollowUp.medicationAdherence'],
  'Ongoing symptom trajectory': ['chronicFollowUp.symptomTrajectory'],
  'Ongoing complications screening': ['chronicFollowUp.complicationsScreen'],
};

const LABELS = new Map(
  Object.entries(DOMAINS).flatMap(([label, keys]) => keys.map((key) => [key.toLowerCase(), label] as const)),
);

export function formatGapDomainLabel(domain: string): string {
  const key = domain.trim();
  if (!key) return 'Clinical history';
  const readable = key.replace(/([a-z])([A-Z])/g, '$1 $2').replace(/[._-]+/g, ' ');
  return LABELS.get(key.toLowerCase()) ?? readable.toLowerCase();
}
