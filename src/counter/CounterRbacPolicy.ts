/** Several roles may sell; only an owner sees costs and margins, or moves money to a bank. */

type Role = string | null | undefined;

const tier = (roles: string[]) => (role: Role) => roles.includes(String(role ?? '').trim());

export const isAttendantStoreRole = tier([
  'medicine_store_attendant',
  'cashier',
  'pharmacy_attendant',
  'counter_cashier',
  'ppmv_attendant',
  'attendant',
  'rad_technician',
  'lab_technician',
  'receptionist',
]);

export const isManagerStoreRole = tier(['pharmacist', 'pharmacy_manager']);

export const isOwnerStoreRole = tier([
  'pharmacy_admin',
  'facility_admin',
  'super_admin',
  'admin',
  'hospital_admin',
  'clinic_admin',
  'rad_admin',
  'lab_admin',
  'care_home_admin',
  'radiology_admin',
]);

export const canAccessCounter = (role: Role): boolean =>
  isAttendantStoreRole(role) || isManagerStoreRole(role) || isOwnerStoreRole(role);

interface Takings {
  todayRevenueNgn: number;
  cashInDrawerNgn: number;
  digitalSettlementNgn: number;
}

interface Margins {
  wholesaleCostNgn?: number;
  profitMarginPercentage?: number;
}

export type MoneyTabFigures = Takings & Margins;

export interface MoneyTabViewModel extends MoneyTabFigures {
  canWithdrawNuban: boolean;
  roleRestricted: boolean;
}

export const CounterRbacPolicy = {
  isAttendantRole: isAttendantStoreRole,
  isManagerOrPharmacist: isManagerStoreRole,
  isOwner: isOwnerStoreRole,
  canAccessCounter,

  sanitizeMoneyTabViewModel(role: Role, figures: MoneyTabFigures): MoneyTabViewModel {
    const { todayRevenueNgn, cashInDrawerNgn, digitalSettlementNgn, wholesaleCostNgn, profitMarginPercentage } =
      figures;
    const takings = { todayRevenueNgn, cashInDrawerNgn, digitalSettlementNgn };
    return isOwnerStoreRole(role)
      ? { ...takings, wholesaleCostNgn, profitMarginPercentage, canWithdrawNuban: true, roleRestricted: false }
      : { ...takings, canWithdrawNuban: false, roleRestricted: !isManagerStoreRole(role) };
  },

  assertCanWithdraw(role: Role): void {
    if (isOwnerStoreRole(role)) return;
    if (isAttendantStoreRole(role)) {
      throw new Error('403 FORBIDDEN_CASHIER_WITHDRAWAL: Attendants cannot initiate bank withdrawals');
    }
    throw new Error(
      isManagerStoreRole(role)
        ? '403 FORBIDDEN_PHARMACIST_WITHDRAWAL: Pharmacists cannot initiate bank payouts. Owner authorization required.'
        : '403 FORBIDDEN_UNAUTHORIZED_WITHDRAWAL: Owner authorization required for bank payouts.',
    );
  },
};
