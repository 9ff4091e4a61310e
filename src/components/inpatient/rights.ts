const BILLING = ['hospital_admin', 'clinic_admin', 'accountant', 'cashier', 'admin', 'super_admin'];

/** Who is offered what on a ward. The server has the last word. */
const RIGHTS = {
  admit: ['doctor', 'hospital_admin', 'clinic_admin', 'midwife', 'receptionist', 'nurse'],
  prescribe: ['doctor'],
  planCare: ['doctor', 'nurse'],
  requestReview: ['doctor', 'clinic_admin', 'hospital_admin', 'nurse', 'midwife'],
  transfer: ['doctor', 'hospital_admin'],
  discharge: ['doctor', 'hospital_admin'],
  settleBill: BILLING,
  takeDeposit: [...BILLING, 'receptionist'],
  finalizeClearance: ['nurse', 'midwife', 'theatre_nurse', 'doctor', 'hospital_admin', 'clinic_admin', 'super_admin'],
  skipResidentTask: ['care_home_admin', 'care_home_nurse'],
};

export type WardAction = keyof typeof RIGHTS;

export const may = (role: string | undefined, action: WardAction): boolean => RIGHTS[action].includes(role ?? '');
