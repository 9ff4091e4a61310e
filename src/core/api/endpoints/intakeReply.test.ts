import { normalizeIntake } from './intakeReply';

test('an answer without a reply is an empty turn, and no emergency', () => {
  const empty = {
    message: '',
    isComplete: false,
    redFlags: [],
    emergencyEscalation: false,
    firstAid: null,
    locationContext: null,
    followUpRequested: false,
    nearestEmergencyFacilities: [],
  };
  expect(normalizeIntake(null)).toEqual(empty);
  expect(normalizeIntake('Service busy')).toEqual(empty);
});

test.each([
  ['Hello, [NAME_REDACTED]! [NAME_REDACTED] is the main problem pain?', 'Hello! What is the main problem pain?'],
  ['Thank you [NAME_REDACTED], Is the primary health concern new?', 'Thank you, Is the primary health concern new?'],
  ['Noted. Is  the primary health concern new?', 'Noted. What is the primary health concern new?'],
  ['is the main problem pain?', 'is the main problem pain?'],
  ['[name_redacted] was it like?', 'What was it like?'],
  ['Tell me more [PHONE_REDACTED] , please [REDACTED].', 'Tell me more, please.'],
  ['Did [NAME_REDACTED]  say so?', 'Did say so?'],
])('%s', (sent, shown) => {
  expect(normalizeIntake({ message: '   ', aiResponse: sent }).message).toBe(shown);
});

test.each([
  [85, 0.85, undefined],
  [1, 1, undefined],
  [1.5, 0.015, undefined],
  [
    { percent: 120, filled: ['allergies', 3] },
    1,
    { complete: false, percent: 100, filled: ['allergies'], missing: [] },
  ],
  [
    { complete: true, missingRequired: [] },
    undefined,
    { complete: true, percent: 0, filled: [], missing: [], missingRequired: [] },
  ],
])('completeness %j', (completeness, share, details) => {
  const reply = normalizeIntake({ completeness });
  expect(reply.completeness).toBe(share);
  expect(reply.completenessDetails).toEqual(details);
});

test('an emergency is told in any of three ways', () => {
  const isEmergency = (reply: object) => normalizeIntake(reply).emergencyEscalation;
  expect(isEmergency({ emergencyDetected: true })).toBe(true);
  expect(isEmergency({ emergencyEscalation: true })).toBe(true);
  expect(isEmergency({ emergencyEscalation: ['chest pain'] })).toBe(true);
  expect(isEmergency({ emergencyEscalation: [] })).toBe(false);
  expect(normalizeIntake({ redFlags: ['', '  ', 'fever', 3] }).redFlags).toEqual(['fever']);
});
