import type { SpecimenCollection } from '@/core/api/endpoints/laboratory';
import { path, type Id } from '@/core/api/path';
import type { EnqueueRequest } from '@/core/api/syncQueue';

export const LAB_SAMPLE_REJECTION_REASONS = [
  'HEMOLYSED',
  'CLOTTED_EDTA',
  'INSUFFICIENT_VOLUME',
  'UNLABELLED_MISMATCH',
  'LIPEMIC',
  'IMPROPER_CONTAINER',
] as const;

const EDTA = 'E';

/**
 * What a sample type or a test's name says about its tube; the first row with a word in it decides. The salt of an EDTA tube
 * falsifies potassium and calcium, so blood chemistry must not fall through to it.
 */
const CONTAINERS: [letter: string, words: string[]][] = [
  ['F', ['fluoride', 'grey', 'glucose', 'blood sugar', 'fbs', 'rbs']],
  ['C', ['citrate', 'blue', 'pt', 'aptt', 'inr', 'prothrombin', 'clotting']],
  ['U', ['urin', 'stool', 'sputum', 'universal', 'csf', 'fluid']],
  ['M', ['swab', 'culture', 'm/c/s']],
  [
    'S',
    [
      ...['sst', 'gold', 'serum', 'lft', 'kft', 'lipid', 'liver', 'kidney', 'renal', 'cholesterol', 'bilirubin'],
      ...['electrolyte', 'u&e', 'urea', 'creatinine', 'potassium', 'sodium', 'calcium', 'magnesium', 'widal'],
      ...['e/u/cr', 'eucr', 'uric acid', 'thyroid', 'tft', 'tsh', 'psa', 'typhoid'],
    ],
  ],
  [
    EDTA,
    [
      ...['edta', 'purple', 'fbc', 'blood count', 'haemoglobin', 'hemoglobin', 'hb', 'hba1c', 'pcv', 'platelet'],
      ...['esr', 'malaria', 'genotype', 'sickl', 'blood group', 'film', 'crossmatch'],
      ...['packed cell', 'mp', 'hiv', 'hbsag', 'hcv', 'hepatitis'],
    ],
  ],
];

/** An abbreviation counts only as a word of its own: "PT" is no part of "C-peptide". */
const mentions = (name: string, word: string) =>
  word.length > 3 ? name.includes(word) : new RegExp(`(^|[^a-z])${word}s?([^a-z]|$)`).test(name);

/** The letter of the container that a sample goes into, where its name says so: a wrong tube means another prick. */
export function knownLabContainer(sample: unknown): string | undefined {
  const name = String(sample ?? '').toLowerCase();
  return CONTAINERS.find(([, words]) => words.some((word) => mentions(name, word)))?.[0];
}

/** The same where there has to be one. */
export const resolveLabContainerSuffix = (sample: unknown): string => knownLabContainer(sample) ?? EDTA;

/** A tube code as it is written by hand: "#AB12", or "X7-42" for one that was leased to a device. */
export function formatPrinterlessTubeCode(code: unknown): string {
  const plain = String(code ?? '')
    .trim()
    .toUpperCase()
    .replace(/^#+/, '');
  return !plain || /^X\d+-/.test(plain) ? plain : `#${plain}`;
}

/** What is known of a specimen that is collected without a network. */
export interface OfflineSpecimenInput extends Partial<SpecimenCollection> {
  offlineLeasedCode?: string;
  handwrittenCode?: string;
  patientName?: string;
  redrawForSpecimenId?: string;
  checkPair?: string;
}

/** The write that the offline queue sends for a specimen collected without a connection. */
export function buildOfflineSpecimenQueueAction(orderId: Id, specimen: OfflineSpecimenInput): EnqueueRequest {
  const { handwrittenCode, patientName, checkPair, expectedVersion, ...sent } = specimen;
  const specimenKey = specimen.specimenKey?.trim().toLowerCase() || 'primary';
  const tubeCode = formatPrinterlessTubeCode(specimen.offlineLeasedCode || handwrittenCode);
  const label = `Specimen ${tubeCode || 'collection'}${patientName ? ` (${patientName})` : ''}`;
  return {
    type: 'lab_specimen_collect',
    method: 'POST',
    endpoint: path`/laboratories/orders/${orderId}/specimens`,
    prefix: 'lab_specimen',
    label,
    clash: `${label}: the server has another one for this order. Look at the order before you use or discard the tube.`,
    payload: { ...filled({ ...sent, specimenKey }), expectedVersion },
    meta: filled({
      orderId,
      specimenKey,
      handwrittenCode: tubeCode,
      offlineLeasedCode: specimen.offlineLeasedCode,
      checkPair,
      containerSuffix: specimen.containerSuffix,
      deviceId: specimen.deviceId,
    }),
  };
}

const filled = (fields: object) => Object.fromEntries(Object.entries(fields).filter(([, value]) => Boolean(value)));
