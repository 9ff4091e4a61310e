import { parseInterventionToMedication } from './medicationDraft';
import { blankRow, redose, rowOfDraft, withQuantity, withUnitPrice } from './medicationRow';
import { readTerms, revenueShare } from './platformFee';
import { withRegimen } from './regimens';
import { FIRST_ROUTING, PATIENTS_OWN, resolveRouting, withChannel, withSite } from './routing';

test.each([
  ['Amoxicillin 500mg three times daily for 5 days', 'Amoxicillin|Tablet|500mg|three times daily|5 days|false|15'],
  ['Tab. Paracetamol 1g tds x 3 days', 'Paracetamol|Tablet|1g|tds|3 days|true|9'],
  ['Artemether/Lumefantrine 80/480mg BD for 3 days', 'Artemether/Lumefantrine|Tablet|80/480mg|BD|3 days|true|6'],
  ['Diclofenac 75mg IM stat', 'Diclofenac|Injection|75mg||5 days|false|1'],
  ['Ibuprofen 400 mg when required', 'Ibuprofen|Tablet|400 mg|PRN as needed|5 days|true|10'],
  ['Metformin 500mg 3 times daily', 'Metformin|Tablet|500mg|3 times daily|5 days|false|15'],
  ['Amoxicillin syrup 250mg/5ml thrice daily', 'Amoxicillin syrup|Syrup|250mg/5ml|thrice daily|5 days|false|15'],
  ['Gentamicin 5mg/kg IV daily', 'Gentamicin|Injection|5mg/kg|daily|5 days|false|5'],
  ['Amoxicillin 1,000mg twice a day for 7 days', 'Amoxicillin|Tablet|1,000mg|twice a day|7 days|false|14'],
  ['Haloperidol .5mg twice-daily', 'Haloperidol|Tablet|.5mg|twice-daily|5 days|false|10'],
  ['Prednisolone 5-10mg mane', 'Prednisolone|Tablet|5-10mg|mane|5 days|false|5'],
  ['Methotrexate 10mg in the morning, once weekly', 'Methotrexate|Tablet|10mg|morning, once weekly|5 days|false|'],
  ['Alendronate 70mg weekly for 3 months', 'Alendronate|Tablet|70mg|weekly|3 months|false|'],
  ['Torsemide 10mg mane for 2 weeks', 'Torsemide|Tablet|10mg|mane|2 weeks|false|14'],
  ['ORS sachets, after each stool', 'ORS sachets|Sachet / Powder|||5 days|true|1'],
])('the line "%s" fills a row', (line, expected) => {
  const { name, form, dosage, frequency, duration, isOtc, quantity } = rowOfDraft(
    parseInterventionToMedication(line),
    0,
  );
  expect([name, form, dosage, frequency, duration, isOtc, quantity].join('|')).toBe(expected);
});

test('a weekly frequency empties a suggested quantity, and leaves a typed one', () => {
  const daily = redose(blankRow(), { frequency: 'once', duration: '4 weeks' });
  expect(daily.quantity).toBe('28');
  expect(redose(daily, { frequency: 'once weekly' }).quantity).toBe('');
  expect(redose(withQuantity(daily, '4'), { frequency: 'once weekly' }).quantity).toBe('4');
});

test('a total that was worked out follows the quantity, and a typed one stays', () => {
  const priced = withUnitPrice(blankRow(), '1,500');
  const course = { frequency: 'bd', duration: '7 days' };
  expect(redose(priced, course).totalPrice).toBe('21000');
  expect(redose({ ...priced, totalPrice: '900', totalFollows: false }, course).totalPrice).toBe('900');
});

test('a regimen fills only what is empty', () => {
  expect(withRegimen({ ...blankRow(), frequency: 'q8h', duration: '5 days' }, 'prn')).toMatchObject({
    frequency: 'q8h',
    notes: 'Pain score >= 6 or fever > 38°C (Max 4 doses in 24 hours)',
    quantity: '20',
  });
});

describe('routing', () => {
  const alpha = {
    facilityId: 'alpha',
    name: 'Alpha',
    isDirectEligible: true,
    isSuperintendent: false,
    isPpmv: false,
    isPatientPreferred: false,
  };
  const direct = withChannel(FIRST_ROUTING, 'direct_to_pharmacy', []);

  test.each([
    ['untouched', FIRST_ROUTING, [], 'quenmara_ppmv', false, false],
    ['to any site', withSite(FIRST_ROUTING, ''), [], undefined, false, false],
    ["to the patient's own", withSite(FIRST_ROUTING, PATIENTS_OWN), [], undefined, true, false],
    ['open', withChannel(FIRST_ROUTING, 'open_partner_network', [alpha]), [alpha], undefined, false, false],
    ['direct to a partner', withChannel(FIRST_ROUTING, 'direct_to_pharmacy', [alpha]), [alpha], 'alpha', true, false],
    ['direct to a named pharmacy', withSite(direct, 'quenmara_pharmacy'), [], 'quenmara_pharmacy', true, false],
    ['direct to a medicine store', direct, [], undefined, true, true],
    ['direct to nobody', withSite(direct, PATIENTS_OWN), [], undefined, true, true],
  ])('%s', (_, routing, options, ...expected) => {
    const { pharmacyId, isStraightToPatient, refusal } = resolveRouting(routing, options);
    expect([pharmacyId, isStraightToPatient, !!refusal]).toEqual(expected);
  });
});

test.each([
  [1234.5, undefined, [123.45, 1234.5, 'add_on']],
  [999, { ePrescriptionMarginPercent: 7.5, feeModel: 'deducted' }, [74.93, 924.07, 'deducted']],
  [500, { ePrescriptionMarginPercent: 0 }, [0, 500, 'add_on']],
])('the share of %d under %j', (amount, terms, expected) => {
  const { platformFeeAmount, netPharmacyAmount, feeModel } = revenueShare(amount, readTerms(terms));
  expect([platformFeeAmount, netPharmacyAmount, feeModel]).toEqual(expected);
});
