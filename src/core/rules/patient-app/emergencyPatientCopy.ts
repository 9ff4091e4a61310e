/** What patients are told to do in an emergency, the same in every app of the platform. */
export const emergencyPatientCopy = Object.freeze({
  schemaVersion: 1,
  copyVersion: '2026-10-28.1',
  goText: 'Go to the nearest hospital emergency room now. Have someone take you. Do not drive yourself.',
  shortNote: 'In an emergency, do not book. Go to the nearest hospital emergency room now and have someone take you.',
  healthFooter: 'In an emergency, go to the nearest hospital emergency room now. Have someone take you.',
  lockscreenEmergency: 'Emergency? Go to the nearest hospital emergency room now. Have someone take you.',
  consentNotice:
    'Quenmara is not an emergency service and sends no ambulances. In an emergency, go to the nearest hospital emergency room now.',
  privateProvidersTitle: 'Private emergency transport near you',
  privateProvidersDisclaimer:
    'These private emergency services are independent. Quenmara does not run or guarantee them, and they charge fees. You should still go to the nearest hospital now.',
  guestCallbackAsk: 'Enter your phone number so that our team can call you back.',
} as const);
