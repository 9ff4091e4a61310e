import { readPointOfCareTest } from '@/components/consult/bedside/pointOfCare';
import type { NurseHxSubmission } from '@/components/consult/history/nurseHx';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { measuredIn, readingText, VITAL_SIGNS } from '@/core/rules/clinical/vitalSigns';
import { firstStr } from '@/core/rules/words';

/** A structured history in one text, for where it can't travel as fields. */
export function buildStructuredHandoffSummary(hx: Partial<NurseHxSubmission>): string {
  const parts = {
    'Chief complaint': text(hx.chiefComplaint, hx.presentingComplaint),
    Duration: hx.symptomDuration?.trim() === 'Not specified' ? '' : hx.symptomDuration,
    Severity: hx.severity,
    'Triage priority': hx.triagePriority,
    'Associated symptoms': listed(hx.associatedSymptoms),
    'Past medical history': listed(hx.pastMedicalHistory),
    Medications: listed(hx.medications),
    Allergies: listed(hx.allergies),
    'Red flags': listed(hx.redFlags),
    Vitals: vitalsLine(hx.vitals),
    POCT: listOf(hx.pointOfCareTests).map(testLine).join('; '),
    Notes: hx.notes,
    'Unable to obtain / missing domains': listed(hx.missingDomains),
  };
  return Object.entries(parts)
    .flatMap(([label, value]) => (value?.trim() ? `${label}: ${value.trim()}` : []))
    .join('. ');
}

const listed = (entries: unknown) =>
  listOf(entries)
    .flatMap((entry) => firstStr(entry)?.trim() ?? [])
    .join(', ');

const vitalsLine = (vitals: unknown) =>
  measuredIn('walkIn')
    .flatMap((name) => {
      const reading = firstStr(fieldsOf(vitals)[VITAL_SIGNS[name].short ?? name]);
      return reading ? readingText(name, reading) : [];
    })
    .join(', ')
    .replace('₂', '2');

function testLine(answer: unknown): string {
  const { type, result, value, unit } = readPointOfCareTest(answer);
  const finding = result ?? (value && [value, unit].filter(Boolean).join(' '));
  return finding ? `${type}: ${finding}` : type;
}
