import { isSameDrug } from '@/core/rules/clinical/drugSuggestion';

import { type MedicationRow, type Regimen, withChange } from './medicationRow';

interface RegimenRule {
  id: Regimen;
  label: string;
  icon: string;
  fills?: Partial<Record<Filled, string>>;
}

type Filled = 'dosage' | 'frequency' | 'notes';

/** When to take it, unless the doctor writes something else. */
export const PRN_INDICATION = 'Pain score >= 6 or fever > 38°C';

export const REGIMENS: RegimenRule[] = [
  { id: 'fixed', label: 'Fixed', icon: '🎯' },
  {
    id: 'variable',
    label: 'Variable',
    icon: '📊',
    fills: {
      dosage: 'Morning 10mg, Night 20mg',
      frequency: 'Twice daily',
      notes: 'Morning: 10mg; Night: 20mg with meals.',
    },
  },
  {
    id: 'taper',
    label: 'Taper',
    icon: '📉',
    fills: {
      dosage: 'Tapering schedule',
      frequency: 'Daily morning with meal',
      notes: 'Days 1-4: 30mg daily; Days 5-8: 20mg daily; Days 9-12: 10mg daily, then stop.',
    },
  },
  {
    id: 'prn',
    label: 'PRN',
    icon: '⚡',
    fills: { frequency: 'PRN every 6 hours', notes: `${PRN_INDICATION} (Max 4 doses in 24 hours)` },
  },
  {
    id: 'range',
    label: 'Range',
    icon: '↔️',
    fills: { dosage: '1-2 tablets', frequency: 'Every 4-6 hours', notes: 'Max 8 tablets in 24 hours' },
  },
];

const fillsOf = (regimen: Regimen) => REGIMENS.find(({ id }) => id === regimen)?.fills ?? {};

/** A regimen fills only what is blank, and takes it along when another one is chosen. */
export function withRegimen(row: MedicationRow, dosingType: Regimen): MedicationRow {
  const former = fillsOf(row.dosingType);
  const next = fillsOf(dosingType);
  const { drug, texts } = row.suggestion;
  const own = isSameDrug(row.name, drug) ? texts : {};
  const fill = (name: Filled) => (row[name] === former[name] ? own[name] : row[name]) || (next[name] ?? '');
  return withChange(row, { dosingType, dosage: fill('dosage'), frequency: fill('frequency'), notes: fill('notes') });
}

/** The medicines for which nobody has written the doses: those of the regimen's example still stand there. */
export const withExampleDoses = (rows: MedicationRow[]): string =>
  rows
    .filter(({ name, dosingType, dosage, notes }) => {
      const example = fillsOf(dosingType);
      const isExample = notes === example.notes || (dosingType === 'variable' && dosage === example.dosage);
      return name.trim() && ['variable', 'taper'].includes(dosingType) && isExample;
    })
    .map(({ name }) => name.trim())
    .join(', ');
