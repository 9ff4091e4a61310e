import {
  buildOfflineSpecimenQueueAction,
  formatPrinterlessTubeCode,
  knownLabContainer,
  resolveLabContainerSuffix,
} from './specimens';

test.each([
  ['Fasting Blood Sugar (FBS)', 'F'],
  ['PT/INR', 'C'],
  ['Urine M/C/S', 'U'],
  ['Blood culture', 'M'],
  ['Lipid profile', 'S'],
  ['Electrolytes', 'S'],
  ['U&Es', 'S'],
  ['Liver Function Test', 'S'],
  ['Kidney Function Test', 'S'],
  ['Prothrombin time', 'C'],
  ['Urinalysis', 'U'],
  ['Full blood count', 'E'],
  ['HbA1c', 'E'],
  ['E/U/Cr', 'S'],
  ['Thyroid Function Test', 'S'],
  ['PSA', 'S'],
  ['HIV 1/2', 'E'],
  ['HBsAg', 'E'],
  ['Packed Cell Volume', 'E'],
  ['C-peptide', undefined],
  [undefined, undefined],
])('%s goes into container %s', (sample, letter) => {
  expect(knownLabContainer(sample)).toBe(letter);
  expect(resolveLabContainerSuffix(sample)).toBe(letter ?? 'E');
});

test.each([
  [' ##ab12 ', '#AB12'],
  ['x7-42', 'X7-42'],
  ['X-12', '#X-12'],
  ['#', ''],
  [null, ''],
])('the tube code %j is written %j', (code, written) => {
  expect(formatPrinterlessTubeCode(code)).toBe(written);
});

test('a specimen collected offline waits with all that the server and the screens need', () => {
  const action = buildOfflineSpecimenQueueAction('o/1', {
    specimenKey: ' Redraw_1 ',
    offlineLeasedCode: 'x7-42',
    handwrittenCode: 'unused',
    patientName: 'Ada',
    containerSuffix: 'E',
    checkPair: 'K4',
    externalStickerCode: '',
    statOverridePin: '4321',
    expectedVersion: 0,
  });
  expect(action).toEqual({
    type: 'lab_specimen_collect',
    method: 'POST',
    endpoint: '/laboratories/orders/o%2F1/specimens',
    prefix: 'lab_specimen',
    label: 'Specimen X7-42 (Ada)',
    clash: expect.stringMatching(/^Specimen X7-42 \(Ada\): /),
    payload: {
      specimenKey: 'redraw_1',
      offlineLeasedCode: 'x7-42',
      containerSuffix: 'E',
      statOverridePin: '4321',
      expectedVersion: 0,
    },
    meta: {
      orderId: 'o/1',
      specimenKey: 'redraw_1',
      handwrittenCode: 'X7-42',
      offlineLeasedCode: 'x7-42',
      checkPair: 'K4',
      containerSuffix: 'E',
    },
  });

  const bare = buildOfflineSpecimenQueueAction('o-1', {});
  expect([bare.label, bare.payload]).toEqual(['Specimen collection', { specimenKey: 'primary' }]);
});
