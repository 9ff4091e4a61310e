export type Purpose = keyof typeof PURPOSES;

const ADMINS = ['admin', 'super_admin'];

/** Who may claim and dispense from a scan. */
export const PHARMACY_ROLES = ['pharmacist', 'pharmacy_admin', ...ADMINS];

const among = (roles: string[]) => (role: string) => roles.includes(role);

export const PURPOSES = {
  smart_pack: {
    label: 'Scan medicine pack or test',
    icon: '💊',
    description:
      'Point camera at any medicine box, malaria test strip, or lab slip for instant OTC vs Prescription safety check.',
    instruction: 'Point the camera at the medicine box (e.g. Ciprotab 500 or Coartem) and tap Scan Now.',
    isFor: () => true,
  },
  patient: {
    label: 'Patient check-in',
    icon: '🪪',
    description: 'Resolve a patient-presented, five-minute QR after relationship checks.',
    instruction: 'Ask the patient to open Medical ID, then scan the secure check-in QR.',
    isFor: among([
      ...PHARMACY_ROLES,
      'doctor',
      'nurse',
      'lab_technician',
      'lab_admin',
      'rad_technician',
      'rad_admin',
      'hospital_admin',
      'clinic_admin',
      'care_home_nurse',
      'caregiver',
    ]),
  },
  wristband: {
    label: 'Inpatient wristband',
    icon: '🏥',
    description: 'Resolve an active admission wristband inside the owning hospital.',
    instruction: 'Scan the wristband QR, then verify name and date of birth verbally.',
    isFor: among(['doctor', 'nurse', 'hospital_admin', ...ADMINS]),
  },
  specimen: {
    label: 'Specimen label',
    icon: '🧪',
    description: 'Resolve an active specimen and originating lab order at this laboratory.',
    instruction: 'Scan the GS1 DataMatrix label and compare both human identifiers.',
    isFor: among(['lab_technician', 'lab_admin', ...ADMINS]),
  },
  prescription: {
    label: 'Prescription authenticity',
    icon: '℞',
    description: 'Check a short-lived prescription authenticity token with minimum disclosure.',
    instruction: 'Scan the patient’s prescription QR. This does not replace dispensing checks.',
    isFor: (role: string) => role !== 'medicine_store_attendant',
  },
  inventory: {
    label: 'Inventory lookup',
    icon: '📦',
    description: 'Look up a stocked product by manufacturer or facility barcode.',
    instruction: 'Scan the medicine pack or type its barcode using a hardware scanner.',
    isFor: among([...PHARMACY_ROLES, 'medicine_store_attendant']),
  },
  drug_match: {
    label: 'Match drug to Rx',
    icon: '✓',
    description: 'Compare a medicine pack barcode with a selected prescription.',
    instruction: 'Enter the prescription ID first, then scan the medicine pack.',
    isFor: among(PHARMACY_ROLES),
  },
};

const isPurpose = (name: string): name is Purpose => name in PURPOSES;

export const purposesFor = (role: string): Purpose[] =>
  Object.keys(PURPOSES)
    .filter(isPurpose)
    .filter((purpose) => PURPOSES[purpose].isFor(role));

export const firstPurposeFor = (role: string): Purpose =>
  role === 'lab_technician' || role === 'lab_admin' ? 'specimen' : 'smart_pack';
