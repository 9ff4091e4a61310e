import { type MedicationRow, redose, type Regimen } from './medicationRow';

type Texts = Partial<Pick<MedicationRow, 'dosage' | 'frequency' | 'maxDailyDose' | 'prnIndication'>>;

interface RegimenRule {
  id: Regimen;
  label: string;
  icon: string;
  fills?: Texts;
  notes?: (filled: MedicationRow) => string;
}

export const REGIMENS: RegimenRule[] = [
  { id: 'fixed', label: 'Fixed', icon: '🎯' },
  {
    id: 'variable',
    label: 'Variable',
    icon: '📊',
    fills: { dosage: 'Morning 10mg, Night 20mg', frequency: 'Twice daily' },
    notes: () => 'Morning: 10mg; Night: 20mg with meals.',
  },
  {
    id: 'taper',
    label: 'Taper',
    icon: '📉',
    fills: { dosage: 'Tapering schedule', frequency: 'Daily morning with meal' },
    notes: () => 'Days 1-4: 30mg daily; Days 5-8: 20mg daily; Days 9-12: 10mg daily, then stop.',
  },
  {
    id: 'prn',
    label: 'PRN',
    icon: '⚡',
    fills: {
      frequency: 'PRN every 6 hours',
      maxDailyDose: 'Max 4 doses in 24 hours',
      prnIndication: 'Pain score >= 6 or fever > 38°C',
    },
    notes: ({ prnIndication, maxDailyDose }) => `${prnIndication} (${maxDailyDose})`,
  },
  {
    id: 'range',
    label: 'Range',
    icon: '↔️',
    fills: { dosage: '1-2 tablets', frequency: 'Every 4-6 hours', maxDailyDose: 'Max 8 tablets in 24 hours' },
    notes: ({ maxDailyDose }) => maxDailyDose,
  },
];

/** A regimen fills only what is still empty. */
export function withRegimen(row: MedicationRow, dosingType: Regimen): MedicationRow {
  const { fills = {}, notes } = REGIMENS.find(({ id }) => id === dosingType) ?? {};
  const fill = (name: keyof Texts) => row[name] || (fills[name] ?? '');
  const filled = {
    ...row,
    dosage: fill('dosage'),
    frequency: fill('frequency'),
    maxDailyDose: fill('maxDailyDose'),
    prnIndication: fill('prnIndication'),
  };
  return redose(filled, { dosingType, notes: row.notes || (notes?.(filled) ?? '') });
}
