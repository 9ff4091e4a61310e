import { ApiError } from '@/core/api/errors';
import { resolveIncomingAppRoute } from '@/core/rules/incomingRoute';

import { readDelta } from './assets/lots';
import { readDebtor, reminderText, repaymentToast } from './credit-book/debtors';
import { fmtTime, hoursFault, normalizeHHMM, readOpeningHours } from './hours/openingHours';
import {
  buildSchedulePayload,
  dayFromPeriods,
  emptyWeek,
  parseWorkingHours,
  periodsFromDay,
  validateWeek,
} from './hours/workingHours';
import { safeIntegrationDetail } from './it/systems';
import { leaveFormError, previousDateKey, readShift, upcomingShifts } from './rota/rota';
import { creditBody, creditFault, readCreditSettings } from './settings/creditSettings';
import { deriveFacilitySettings } from './settings/facilitySettings';
import { radiologyBody } from './settings/radiologySettings';

const period = (start: string, end: string) => ({ start, end });

describe('settings', () => {
  const gave = (value: unknown) => ({ status: 'fulfilled', value }) as const;
  const failed = (status: number) =>
    ({ status: 'rejected', reason: Object.assign(Object.create(ApiError.prototype), { status }) }) as const;
  const derive = (outcomes: object, role?: string) =>
    deriveFacilitySettings(
      { record: gave({}), wallet: gave({}), profile: gave({}), billing: gave({}), ...outcomes },
      role,
    );

  test('each value comes from the first source that has it', () => {
    const settings = derive({
      profile: gave({ creditEnabled: false }),
      billing: gave({ creditEnabled: true, payLaterAllowed: true }),
      record: gave({ modules: ['pharmacy_delivery'] }),
    });
    expect(settings).toMatchObject({ credit: { creditEnabled: false, payLaterAllowed: true }, deliveryEnabled: true });
    expect(derive({ record: failed(403) }, 'lab_admin').facility.type).toBe('laboratory');
    expect(() => derive({ record: failed(500), profile: failed(500) })).toThrow();
  });

  test('what could not be read is no default, but what was never stored is', () => {
    const copy = gave(creditBody(readCreditSettings({ creditEnabled: true })));
    expect(derive({ profile: failed(500) }).credit).toHaveProperty('failure');
    expect(derive({ profile: failed(500), billing: copy })).toMatchObject({
      credit: { creditEnabled: true },
      radiology: { failure: expect.any(String) },
    });
    expect(derive({ profile: failed(404) }).credit).toHaveProperty('creditEnabled', false);
  });

  test('money is typed in naira and stored in kobo; an unedited limit keeps its kobo', () => {
    const stored = readCreditSettings({ defaultCreditLimitKobo: 250 });
    const fee = (mode: 'flat_kobo' | 'flat_percent' | 'none', value: string) => ({
      ...stored,
      fee: { mode, value, label: '' },
    });
    expect(['3', '4', ''].map((limit) => creditBody({ ...stored, limit }).defaultCreditLimitKobo)).toEqual([
      250, 400, 0,
    ]);
    const fees = [fee('flat_kobo', '5.5'), fee('flat_percent', '150'), fee('flat_kobo', '₦1,500'), fee('none', 'x')];
    expect(fees.map((settings) => creditBody(settings).payLaterFee.value)).toEqual([550, 100, 150_000, 0]);
    expect(fees.map(creditFault).filter(Boolean)).toEqual([]);
    expect(creditFault(fee('flat_kobo', '1,5'))).toBe('Enter the fee or discount as a number');
    expect(creditFault({ ...stored, limit: '-1' })).toMatch(/^Credit limit/);
  });

  test('a turnaround target of zero is the usual one, a small one the least', () => {
    const { radiologySlaTargets } = radiologyBody({
      modalities: [],
      routineHours: '0',
      urgentHours: '0.5',
      statMinutes: '3',
    });
    expect(radiologySlaTargets).toEqual({ routineHours: 24, urgentHours: 1, statMinutes: 5 });
  });
});

describe('opening hours', () => {
  test('times are read leniently and shown by a twelve-hour clock', () => {
    expect(['8', '830', '8h30', '123', '24'].map(normalizeHHMM)).toEqual(['08:00', '08:30', '08:30', '01:23', '24:00']);
    expect(['24:30', '12:60', '25', '8:5', '7am'].filter(normalizeHHMM)).toEqual([]);
    expect(['00:00', '12:00', '13:05', '24:00'].map(fmtTime)).toEqual(['12am', '12pm', '1:05pm', 'midnight']);
  });

  test.each([
    [[period('9', '1700')], undefined],
    [[period('22:00', '02:00')], expect.stringMatching(/^Mon: 10pm to 2am ends before it starts/)],
    [[period('9:5', '17:00')], 'Mon: "9:5" is not a time. Use HH:MM, e.g. 08:00.'],
    [[], expect.stringMatching(/^Set hours for at least one day/)],
  ])('a Monday of %j', (monday, fault) =>
    expect(hoursFault(readOpeningHours({ weekly: { monday } }).hours)).toEqual(fault),
  );
});

describe("a doctor's week", () => {
  test('goes back as it came, whatever form that had', () => {
    const hours = parseWorkingHours({
      weeklySchedule: {
        mon: [period('13:00', '17:00'), { startTime: '8:00', endTime: '12:00' }],
        0: period('9:00', '24:00'),
        7: period('1:00', '2:00'),
        fri: [period('18:00', '00:00'), period('8:00', '12:00')],
        sat: [period('22:00', '6:00'), period('10:00', '12:00')],
      },
      maxDailyConsultations: '0',
    });
    expect(hours.week.monday.breaks).toEqual([period('12:00', '13:00')]);
    expect(hours.week.saturday).toMatchObject({ ...period('10:00', '06:00'), breaks: [period('12:00', '22:00')] });
    expect(buildSchedulePayload(hours.week, hours.meta, hours)).toEqual({
      weeklySchedule: {
        monday: [period('08:00', '12:00'), period('13:00', '17:00')],
        friday: [period('08:00', '12:00'), period('18:00', '24:00')],
        saturday: [period('10:00', '12:00'), period('22:00', '06:00')],
        sunday: [period('09:00', '24:00')],
      },
      slotDurationMinutes: 30,
      maxDailyConsultations: 20,
    });
  });

  test('overlapping periods and breaks merge', () => {
    const day = dayFromPeriods([period('09:00', '17:00'), period('10:00', '11:00'), period('12:00', '13:00')]);
    expect(day).toEqual({ enabled: true, start: '09:00', end: '17:00', breaks: [] });
    expect(periodsFromDay({ ...day, breaks: [period('12:30', '14:00'), period('12:00', '13:00')] })).toEqual([
      period('09:00', '12:00'),
      period('14:00', '17:00'),
    ]);
  });

  test.each([
    [{ start: '9' }, 'enter times as HH:MM, for example 09:00'],
    [{ start: '24:00' }, 'the start must be before the end'],
    [{ start: '0:00', end: '00:00' }, 'the start must be before the end'],
    [{ breaks: [period('8:00', '9:30')] }, 'a break must be inside the working hours'],
  ])('refuses %j', (more, fault) => {
    const week = emptyWeek();
    expect(validateWeek({ ...week, tuesday: { ...week.tuesday, enabled: true, ...more } })).toBe(`Tuesday: ${fault}`);
  });
});

describe('the rota', () => {
  test("shifts lie ahead by the facility's own day", () => {
    const shifts = [
      { shiftId: 'lagos', date: '2026-03-01', startAt: '2026-03-01T08:00:00Z' },
      { shiftId: 'west', date: '2026-03-01', startAt: '2026-03-01T08:00:00-05:00' },
      { shiftId: 'done', date: '2026-03-02', status: 'completed' },
      { shiftId: 'undated' },
    ].map(readShift);
    expect(upcomingShifts(shifts, new Date('2026-03-01T23:30:00Z')).map(({ id }) => id)).toEqual(['undated', 'west']);
    expect(previousDateKey('2024-03-01')).toBe('2024-02-29');
  });

  test.each([
    [{ startDate: '2026-10-01' }, null],
    [{ startDate: '2026-11-07' }, 'The last day must be on or after the first day.'],
    [{ startDate: '2026-10-01', endDate: '2026-10-02' }, 'Leave must end today or later.'],
    [{ reason: ' ' }, 'Add a short reason.'],
  ])('leave with %j', (more, fault) => {
    const form = { leaveType: 'sick', startDate: '2026-11-02', endDate: '2026-11-06', reason: 'Flu', ...more };
    expect(leaveFormError(form, '2026-11-01')).toBe(fault);
  });
});

test('a stock correction is a whole number, and "1,000" is not 1', () => {
  expect(['+10', '-5', '2.5', '1,000', 'x', '0'].map(readDelta)).toEqual([10, -5, 2, 0, 0, 0]);
});

test('a balance is called settled only when the server says so', () => {
  expect([{}, { outstandingBalance: 0 }, { outstandingBalance: 1500 }].map(repaymentToast)).toEqual([
    'Repayment recorded',
    'Balance settled in full',
    'Repayment recorded — remaining ₦1,500',
  ]);
});

test('a reminder tells principal and fee apart', () => {
  const debtor = readDebtor({ customerName: 'Ada', totalDebt: 5500, payLaterFeeNgn: 500, outstandingBalance: 3000 });
  expect(reminderText(debtor)).toBe(
    'Friendly payment reminder from facility: Principal ₦5,000, Deferred Billing Admin Fee: ₦500 (one-time flat · no compounding · ₦0 Quenmara fee). Outstanding balance ₦3,000 for Ada.',
  );
});

test("an integration's note is hidden when it could hold a key", () => {
  expect([27, 28].map((length) => safeIntegrationDetail(`key ${'a'.repeat(length)}`) !== '')).toEqual([true, false]);
});

test("the payment page's way back leads to the wallet", () => {
  expect(resolveIncomingAppRoute('quenmara-pro://facility/wallet?trxref=1', 'pro')).toBe('/facility/wallet');
});
