import { bloodBankApi } from '@/core/api/endpoints/bloodBank';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { parseCalendarDate } from '@/core/rules/time';
import { firstStr, inWords, labelOf } from '@/core/rules/words';

export interface BloodUnit {
  id: string;
  /** The donation's number on the bag. */
  din: string;
  group: string;
  component?: string;
  status?: string;
  expiresAt?: number;
  collectedAt?: number;
  quarantineReason?: string;
}

const COMPONENTS = {
  whole_blood: 'Whole blood',
  prc: 'Packed red cells',
  ffp: 'FFP',
  platelets: 'Platelets',
  cryo: 'Cryoprecipitate',
};

export const loadUnits = async (facilityId: string) => rowsOf(await bloodBankApi.units(facilityId), readUnit);

export const readUnit = (unit: Loose, place: number): BloodUnit => ({
  id: firstStr(unit.unitId) ?? `unit-${place}`,
  din: firstStr(unit.isbtDinDisplay, unit.isbtDin, unit.unitId) ?? 'No DIN recorded',
  group: groupLabel(unit),
  component: labelOf(COMPONENTS, unit.component, firstStr(unit.component)),
  status: firstStr(unit.status),
  expiresAt: endOf(unit.expiresAt),
  collectedAt: timeOf(unit.collectedAt),
  quarantineReason: inWords(wordOf(unit.quarantineReason)),
});

/** A bag that has a date and no time can be used for the whole of that day. */
function endOf(expiry: unknown): number | undefined {
  const lastDay = parseCalendarDate(expiry);
  return lastDay ? lastDay.setHours(24, 0, 0, 0) : timeOf(expiry);
}

function groupLabel(unit: Loose): string {
  const label = fieldsOf(unit.label);
  const abo = firstStr(unit.abo, label.abo);
  return abo ? abo + labelOf({ positive: '+', negative: '−' }, firstStr(unit.rhD, label.rhD), '') : 'Ungrouped';
}

/** Whole days of 24 hours: 0 within the next one, below 0 once expired. */
const daysUntil = (expiry: number, now: number) => Math.floor((expiry - now) / 86_400_000);

/** A unit as it is at one moment: it goes on ageing while no answer comes. */
export interface DatedUnit extends BloodUnit {
  daysLeft?: number;
}

export const datedAt =
  (now: number) =>
  (unit: BloodUnit): DatedUnit => ({
    ...unit,
    daysLeft: unit.expiresAt === undefined ? undefined : daysUntil(unit.expiresAt, now),
  });

const NO_EXPIRY = 9999;
const daysOf = ({ daysLeft = NO_EXPIRY }: DatedUnit) => daysLeft;
const isOnShelf = ({ status }: BloodUnit) => status !== 'discarded' && status !== 'transfused';
/** Expired ones included. */
const isShortDated = (unit: DatedUnit) => daysOf(unit) <= 3 && unit.status !== 'discarded';

export const isAvailable = (unit: DatedUnit) => unit.status === 'available' && daysOf(unit) >= 0;
export const awaitsScreening = ({ status }: BloodUnit) => status === 'screening' || status === 'collected';
export const isExpiring = (unit: DatedUnit) => isShortDated(unit) && daysOf(unit) >= 0;
export const isExpired = (unit: DatedUnit) => isOnShelf(unit) && daysOf(unit) < 0;

export const stockByGroup = (units: DatedUnit[]) =>
  [...new Set(units.map(({ group }) => group))]
    .sort((one, other) => one.localeCompare(other))
    .map((group) => {
      const own = units.filter((unit) => unit.group === group);
      return {
        group,
        total: own.length,
        available: own.filter(isAvailable).length,
        screening: own.filter(awaitsScreening).length,
        expiring: own.filter(isShortDated).length,
      };
    });

/** The 25 that expire soonest. */
export const needingAttention = (units: DatedUnit[]): DatedUnit[] =>
  units
    .filter(
      (unit) => isOnShelf(unit) && (isShortDated(unit) || unit.status === 'screening' || unit.status === 'quarantined'),
    )
    .sort((one, other) => daysOf(one) - daysOf(other))
    .slice(0, 25);
