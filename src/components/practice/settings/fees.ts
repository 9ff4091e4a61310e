import {
  PRACTICE_BILLING_TIMINGS,
  type PracticeBillingTiming,
  type PracticeFee,
  type PracticeSettingsChange,
} from '@/core/api/endpoints/practiceSetup';
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { withoutSign } from '@/core/rules/typed';
import { firstStr } from '@/core/rules/words';

const MODES = {
  chat: 'Chat consultation',
  video: 'Video consultation',
  in_person: 'In-person visit',
  home_visit: 'Home visit',
  follow_up: 'Follow-up',
};

export interface FeeRow {
  mode: string;
  title: string;
  /** The name that patients see. */
  label: string;
  /** As typed. */
  price: string;
  /** Off, it stays in the schedule but can't be booked. */
  active: boolean;
  offered: boolean;
}

export type PracticeFees = ReturnType<typeof readFees>;

export function readFees(answer: unknown) {
  const { feeSchedule, billingTiming, canEdit } = fieldsOf(answer);
  return {
    rows: rowsFrom(feeSchedule),
    timing: timingOf(billingTiming) ?? 'before_booking',
    canEdit: canEdit === true,
  };
}

export interface PracticeFeesEdits {
  /** What was changed of each, by its mode. */
  rows: Record<string, Partial<FeeRow>>;
  timing: PracticeBillingTiming;
}

/** The stored fees with what has been changed in them. */
export function feesOver(stored: Loose, edits: Partial<PracticeFeesEdits>): PracticeFees {
  const fees = readFees(stored);
  return {
    ...fees,
    rows: fees.rows.map((row) => ({ ...row, ...edits.rows?.[row.mode] })),
    timing: edits.timing ?? fees.timing,
  };
}

/** What this form doesn't show goes back as it came: a fee's service code and currency, and other kinds of consultation. */
export function toSettings(stored: Loose, edits: Partial<PracticeFeesEdits>): PracticeSettingsChange {
  const { rows, timing } = feesOver(stored, edits);
  const { items } = toSchedule(rows);
  const held = recordsOf(stored.feeSchedule);
  const others = held.filter(({ mode }) => !Object.hasOwn(MODES, String(mode))).map(readOther);
  const shown = items.map((item) => ({ ...held.find(({ mode }) => mode === item.mode), ...item }));
  return { billingTiming: timing, feeSchedule: [...shown, ...others] };
}

const readOther = (item: Loose): PracticeFee => ({
  ...item,
  mode: text(item.mode) ?? '',
  label: text(item.label) ?? '',
  price: finiteNumber(item.price) ?? 0,
  active: item.active !== false,
});

const timingOf = (value: unknown) => PRACTICE_BILLING_TIMINGS.find((timing) => timing === value);

/** One row for each mode, offered or not. */
export const rowsFrom = (schedule: unknown): FeeRow[] =>
  Object.entries(MODES).map(([mode, title]) => {
    const item = recordsOf(schedule).find((one) => one.mode === mode);
    return {
      mode,
      title,
      label: text(item?.label) ?? title,
      price: firstStr(item?.price) ?? '',
      active: item?.active !== false,
      offered: !!item,
    };
  });

/** What is offered, or the first thing wrong with it. */
export function toSchedule(rows: readonly FeeRow[]): { items: PracticeFee[]; error?: string } {
  const items: PracticeFee[] = [];
  for (const { mode, label, price: typed, active } of rows.filter(({ offered }) => offered)) {
    const amount = withoutSign(typed);
    // Many keypads offer a comma for the decimal point: "5000,50" must not become 500,050.
    const isReadable = /^(\d+|\d{1,3}(,\d{3})+)(\.\d\d?)?$/.test(amount);
    if (!isReadable) return { items: [], error: `Enter a fee in naira for ${label}.` };
    const price = Number(amount.replaceAll(',', ''));
    if (price > 10_000_000) return { items: [], error: `${label}: fee must be between ₦0 and ₦10,000,000.` };
    items.push({ mode, label: label.trim() || mode, price, active });
  }
  return { items };
}
