import { parseInterventionToMedication } from './medicationDraft';
import { blankRow, rowOfDraft, withChange, withDrug, withName, withQuantity, withUnitPrice } from './medicationRow';
import { readTerms, revenueShare } from './platformFee';
import { withRegimen } from './regimens';
import { FIRST_ROUTING, PATIENTS_OWN, resolveRouting, settled, withChannel, withSite } from './routing';

test.each([
  ['Amoxicillin 500mg three times daily for 5 days', 'Amoxicillin|Tablet|500mg|three times daily|5 days|false|15'],
  ['Tab. Paracetamol 1g tds x 3 days', 'Paracetamol|Tablet|1g|tds|3 days|true|9'],
  ['Diclofenac 75mg IM stat', 'Diclofenac|Injection|75mg|stat||false|1'],
  ['Ibuprofen 400 mg when required', 'Ibuprofen|Tablet|400 mg|PRN as needed|5 days|true|10'],
  ['Syr Amoxicillin 250mg/5ml, 10ml tds', 'Amoxicillin|Syrup|250mg/5ml, 10ml|tds|5 days|false|'],
  ['Gentamicin 5mg/kg IV daily', 'Gentamicin|Injection|5mg/kg|daily|5 days|false|'],
  ['Amoxicillin 1,000mg 8 hourly x 1/52', 'Amoxicillin|Tablet|1,000mg|8 hourly|1/52|false|21'],
  ['Haloperidol .5mg twice-daily', 'Haloperidol|Tablet|.5mg|twice-daily|5 days|false|10'],
  ['Prednisolone 5-10mg mane', 'Prednisolone|Tablet|5-10mg|mane|5 days|false|'],
  ['Aspirin 300mg stat, 75mg daily thereafter', 'Aspirin|Tablet|300mg stat, 75mg daily thereafter|||false|'],
  ['Coartem 4 tablets twice daily for 3 days', 'Coartem|Tablet|4 tablets|twice daily|3 days|false|24'],
  ['Coartem (20/120mg) x 4 bd for 3 days', 'Coartem|Tablet|20/120mg x 4|bd|3 days|false|24'],
  [
    'Artemether-lumefantrine 20/120mg x 4 bd for 3 days',
    'Artemether-lumefantrine|Tablet|20/120mg x 4|bd|3 days|true|24',
  ],
  ['Paracetamol 2 x 500mg tds x 3 days', 'Paracetamol|Tablet|2 x 500mg|tds|3 days|true|18'],
  ['Amoxicillin 500mg x 5 days tds', 'Amoxicillin|Tablet|500mg|tds|5 days|false|15'],
  ['Prednisolone 40mg daily x5/7 then taper', 'Prednisolone|Tablet|40mg|daily x5/7 then taper||false|'],
  ['Ibuprofen 400mg tds for 5 days to reduce fever, then review', 'Ibuprofen|Tablet|400mg|tds|5 days|true|15'],
  ['Warfarin 3mg alternate with 5mg daily', 'Warfarin|Tablet|3mg alternate with 5mg daily|||false|'],
  ['Reduce prednisolone from 20mg to 10mg', 'prednisolone|Tablet|20mg to 10mg|||false|'],
  ['Increase the dose of Metformin to 1g bd', 'Metformin|Tablet|1g|bd|5 days|false|10'],
  ['Reduce dose to 5mg', 'Reduce dose to 5mg|Tablet|5mg|||false|'],
  ['Inj. Heparin 5,000 units 12 hourly', 'Heparin|Injection|5,000 units|12 hourly|5 days|false|10'],
  ['Methotrexate 10mg in the morning, once weekly', 'Methotrexate|Tablet|10mg|morning, once weekly||false|'],
  ['Tab Methotrexate 10mg PO OW', 'Methotrexate|Tablet|10mg|OW||false|'],
  ['Syr Paracetamol 5mls tds x 3/7', 'Paracetamol|Syrup|5mls|tds|3/7|true|'],
  ['Depo-Provera 150mg IM 3 monthly for 1 year', 'Depo-Provera|Injection|150mg|3 monthly|1 year|false|4'],
  ['Fluphenazine 25mg IM every 2 weeks', 'Fluphenazine|Injection|25mg|every 2 weeks||false|'],
  ['Paracetamol 1g qds for 3 days (max 4g/day)', 'Paracetamol|Tablet|1g|qds|3 days|true|12'],
  ['Co-trimoxazole, bd for 5-7 days', 'Co-trimoxazole|Tablet||bd|5-7 days|false|'],
  ['ORS sachets, after each stool', 'ORS sachets|Sachet / Powder||after each stool|5 days|true|'],
  [
    'Benzathine penicillin 2.4 mega units IM 3-weekly',
    'Benzathine penicillin|Injection|2.4 mega units|3-weekly||false|',
  ],
  ['Zopiclone 7.5mg nocte for 3 nights', 'Zopiclone|Tablet|7.5mg|nocte|3 nights|false|3'],
  ['Doxycycline 100mg bd until reviewed', 'Doxycycline|Tablet|100mg|bd||false|'],
  ['Paracetamol/Codeine 1 tablet tds', 'Paracetamol/Codeine|Tablet|1 tablet|tds|5 days|false|15'],
  ['Start carvedilol with 3.125mg twice daily', 'carvedilol|Tablet|3.125mg|twice daily|5 days|false|10'],
  ['Bisoprolol2.5mg od', 'Bisoprolol|Tablet|2.5mg|od|5 days|false|5'],
  ['Titrate levothyroxine by 12.5mcg every 6 weeks', 'Titrate levothyroxine by 12.5mcg every 6 weeks|Tablet||||false|'],
  ['Reduce salt intake', 'Reduce salt intake|Tablet||||false|'],
  ['Ibuprofen 200 or 400mg 4-6 hourly, max 1.2g daily', 'Ibuprofen|Tablet|200 or 400mg|4-6 hourly|5 days|true|'],
  ['Paracetamol 2 tablets (1g) tds for 3 days', 'Paracetamol|Tablet|2 tablets (1g)|tds|3 days|true|18'],
  ['Paracetamol 500mg, 2 tds for 3 days', 'Paracetamol|Tablet|500mg|2 tds for 3 days||true|'],
  [
    '600mg quinine loading then 300mg tds for 7 days',
    '600mg quinine loading then 300mg tds for 7 days|Tablet|600mg quinine loading then 300mg tds for 7 days|||false|',
  ],
  ['1. Gentamicin 80mg i.m. daily, a 7-day course', 'Gentamicin|Injection|80mg|daily|7-day|false|7'],
  ['Amlodipine 5mg daily, dispense 30 tablets', 'Amlodipine|Tablet|5mg|daily||false|'],
  ['Fesolate tds x 5/7, 15 tabs', 'Fesolate tds x 5/7|Tablet|tds x 5/7, 15 tabs|||false|'],
  ['Amoxicillin 7 days: 500mg tds', 'Amoxicillin 7 days|Tablet|500mg|tds||false|'],
  ['Metronidazole 400mg tds for about a week', 'Metronidazole|Tablet|400mg|tds||false|'],
  ['Ketorolac 30mg IM 8 hourly for pain for 48 hours', 'Ketorolac|Injection|30mg|8 hourly||false|'],
  ['3 days of Azithromycin 500mg od', '3 days of Azithromycin|Tablet|500mg|od||false|'],
  ['Paracetamol 1g qds for fever, max 4 doses in 24 hours', 'Paracetamol|Tablet|1g|qds|5 days|true|20'],
  ['Augmentin 625 bd x 7 days', 'Augmentin 625 bd x 7 days|Tablet||bd|7 days|false|'],
  ['Amlodipine 5mg daily if BP > 140/90, review in 2 weeks', 'Amlodipine|Tablet|5mg|daily||false|'],
  ['Weekly methotrexate 10mg in the morning', 'Weekly methotrexate|Tablet|10mg|Weekly, morning||false|'],
  ['Albendazole 400mg stat, repeat in 2 weeks', 'Albendazole|Tablet|400mg|stat, repeat in 2 weeks||false|'],
  ['Amoxicillin 500mg for 5 days', 'Amoxicillin|Tablet|500mg||5 days|false|'],
  ['Vitamin B12 500 mcg od for 1 week', 'Vitamin B12|Tablet|500 mcg|od|1 week|false|7'],
  ['Omega-3 500 mg od', 'Omega-3|Tablet|500 mg|od|5 days|false|5'],
  ['Vitamin A 200 000 IU stat', 'Vitamin A|Tablet|200 000 IU|stat||false|'],
  ['Metformin 500mg bd for 90 days, HbA1c in 3 months', 'Metformin|Tablet|500mg|bd|90 days|false|180'],
  ['Insulin 10 units mane and 6 before supper', 'Insulin|Injection|10 units|mane and 6 before supper||false|'],
  ['Penicillin V 125mg bd until the age of 3 years', 'Penicillin V|Tablet|125mg|bd||false|'],
  ['Allopurinol 100mg od, start 2 weeks after the attack', 'Allopurinol|Tablet|100mg|od||false|'],
  ['Cefixime 400mg od for 3 days after surgery', 'Cefixime|Tablet|400mg|od|3 days|false|3'],
  [
    'Magnesium sulphate 10g IM (5g in each buttock)',
    'Magnesium sulphate|Injection|10g IM (5g in each buttock)|||false|',
  ],
  ['Bactrim 1 tablet bd 3 days a week', 'Bactrim|Tablet|1 tablet|bd 3 days a week||false|'],
  ['Digoxin 0·125mg daily', 'Digoxin|Tablet|0·125mg|daily|5 days|false|5'],
  ['Amlodipine 10mg ¼ tab od', 'Amlodipine|Tablet|10mg ¼ tab|od|5 days|false|2'],
  ['Warfarin 5mg and 2.5mg on alternate days', 'Warfarin|Tablet|5mg and 2.5mg on alternate days|||false|'],
  ['Methotrexate 10mg mane on Mon', 'Methotrexate|Tablet|10mg|mane on Mon||false|'],
  ['Amoxicillin 500mg x 3 daily for 5 days', 'Amoxicillin|Tablet|500mg|x 3 daily for 5 days||false|'],
  [
    'Omeprazole 20mg before breakfast and at night',
    'Omeprazole|Tablet|20mg|before breakfast and at night|5 days|false|',
  ],
  [
    'Metformin 500mg TDS (every 8 hours) for 7 days (21 tabs)',
    'Metformin|Tablet|500mg|TDS (every 8 hours)|7 days|false|21',
  ],
  ['Paracetamol 120mg tds (age 2 years)', 'Paracetamol|Tablet|120mg|tds||true|'],
  ['Doxycycline 100mg od for twenty one days', 'Doxycycline|Tablet|100mg|od||false|'],
  ['Hold Warfarin 5mg daily for 3 days', 'Hold Warfarin 5mg daily for 3 days|Tablet||||false|'],
  ['Ibuprofen 400mg tds x 5/7 after meals', 'Ibuprofen|Tablet|400mg|tds after meals|5/7|true|15'],
  ['Omeprazole 20mg bd for 2 weeks, od for 4 weeks', 'Omeprazole|Tablet|20mg|bd for 2 weeks, od for 4 weeks||false|'],
  ['Ceftriaxone 1g IV x 3 doses', 'Ceftriaxone|Injection|1g|IV x 3 doses||false|'],
  [`Paracetamol ${'-'.repeat(40)} 1g tds`, 'Paracetamol|Tablet|1g|tds|5 days|true|15'],
])('the line "%s" fills a row', (line, expected) => {
  const { name, form, dosage, frequency, duration, isOtc, quantity, notes } = rowOfDraft(
    parseInterventionToMedication(line),
    0,
  );
  expect([name, form, dosage, frequency, duration, isOtc, quantity].join('|')).toBe(expected);
  expect(notes).toContain(line);
});

const drugOf = (name: string, dosage: string, frequency: string) => ({
  name,
  commonDosages: [dosage],
  commonFrequencies: [frequency],
  standardDuration: '5 days',
});
const AMOXICILLIN = drugOf('Amoxicillin', '500mg', 'tds');

test('a quantity is suggested for the whole of what is typed, and a typed one comes back when there is none', () => {
  const amoxicillin = withDrug(blankRow(), AMOXICILLIN);
  const month = withChange(amoxicillin, { duration: '1' });
  expect([month, withChange(month, { duration: '1/' }), withChange(month, { duration: '1/12' })]).toMatchObject([
    { quantity: '3' },
    { quantity: '' },
    { quantity: '90' },
  ]);
  const typed = withQuantity(amoxicillin, '20');
  expect(withChange(typed, { notes: 'With food' }).quantity).toBe('20');
  expect(withChange(withChange(typed, { duration: '1' }), { duration: '1 pack' }).quantity).toBe('20');
  expect(withChange(amoxicillin, { form: 'Syrup' }).quantity).toBe('');
});

test('another drug takes over what was suggested for the first, and what was typed stays', () => {
  const first = withChange(withDrug(blankRow(), AMOXICILLIN), { duration: '10 days' });
  const amlodipine = drugOf('Amlodipine', '5mg', 'od');
  expect(withDrug(first, amlodipine)).toMatchObject({ dosage: '5mg', frequency: 'od', duration: '10 days' });
  expect(withDrug(first, drugOf('Salbutamol inhaler', '2 puffs', 'qds'))).toMatchObject({
    form: 'Inhaler',
    quantity: '',
  });
  const retyped = withName(first, 'Amlodip');
  expect(retyped).toMatchObject({ dosage: '', frequency: '', duration: '10 days' });
  expect(withName(retyped, 'amoxicillin')).toMatchObject({ dosage: '500mg', frequency: 'tds' });

  const paracetamol = rowOfDraft(parseInterventionToMedication('Paracetamol 1g tds'), 0);
  expect(withName(paracetamol, 'Tramadol')).toMatchObject({ isOtc: false, dosage: '', notes: '' });
});

test("a plan's line leaves the notes once its course is changed, and picking its drug keeps that", () => {
  const drafted = rowOfDraft(parseInterventionToMedication('Amlodipine 5mg od for 30 days', 'For life'), 0);
  const changed = withChange(drafted, { frequency: 'bd' });
  expect([drafted.notes, changed.notes]).toEqual(['For life. Plan: Amlodipine 5mg od for 30 days', 'For life.']);
  expect(withName(changed, 'Gentamicin').notes).toBe('');

  const capped = rowOfDraft(
    parseInterventionToMedication('Paracetamol 1g every 6 hours PRN, max 3 doses in 24 hours for 5 days'),
    0,
  );
  const shorter = withChange(capped, { duration: '3 days' });
  expect(shorter).toMatchObject({ notes: 'Take as needed for symptoms. max 3 doses in 24 hours', quantity: '9' });
  expect(withChange(shorter, { dosage: '500mg' }).notes).toBe('Take as needed for symptoms.');

  const picked = withDrug(drafted, drugOf('Amlodipine', '10mg', 'bd'));
  expect(picked).toMatchObject({ dosage: '5mg', frequency: 'od', duration: '30 days', notes: drafted.notes });
  expect(withName(picked, 'Gentamicin')).toMatchObject({ dosage: '', frequency: '', duration: '' });
});

test.each([
  ['max 1200mg/day for 5 days', 'max 1200mg/day'],
  ['max 1200mg/day x 3/7, with food', 'max 1200mg/day, with food'],
  ['max 1200mg/day, 5 days', 'max 1200mg/day'],
  ['max 1200mg/day 5/7', 'max 1200mg/day'],
  ['max 1 tablet, 3 days/week', 'max 1 tablet, 3 days/week'],
  ['not more than 3 days a week', 'not more than 3 days a week'],
  ['max 1200mg/day, max 5 days', 'max 1200mg/day, max 5 days'],
  ['do not exceed 1.2g daily for 5 days', 'do not exceed 1.2g daily'],
  ['not with Maxolon', ''],
])('of a plan that says "%s", "%s" outlives its course', (said, stays) => {
  const drafted = rowOfDraft(parseInterventionToMedication(`Ibuprofen 400mg tds, ${said}`), 0);
  expect(withChange(drafted, { frequency: 'bd' }).notes).toBe(stays);
});

test('a total that was worked out follows the quantity, and a typed one stays', () => {
  const priced = withUnitPrice(blankRow(), '1,500');
  const course = { frequency: 'bd', duration: '7 days' };
  expect(withChange(priced, course).totalPrice).toBe('21000');
  expect(withChange({ ...priced, totalPrice: '900', totalFollows: false }, course).totalPrice).toBe('900');
});

test('a regimen fills only what is blank, and goes without a trace', () => {
  const own = { ...blankRow(), frequency: 'q8h', duration: '5 days' };
  const prn = withRegimen(own, 'prn');
  expect(prn).toMatchObject({
    frequency: 'q8h',
    notes: 'Pain score >= 6 or fever > 38°C (Max 4 doses in 24 hours)',
    quantity: '20',
  });
  expect(withChange(prn, { notes: 'For migraine, max 2 tablets a day' }).quantity).toBe('10');
  expect(withRegimen(withRegimen(own, 'variable'), 'fixed')).toMatchObject({ dosage: '', frequency: 'q8h', notes: '' });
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
  const store = { ...alpha, facilityId: 'store', isPpmv: true };

  test.each([
    ['untouched', FIRST_ROUTING, [], 'quenmara_ppmv', false, false],
    ['untouched, where the partners are others', FIRST_ROUTING, [alpha], 'quenmara_ppmv', false, false],
    ['to any site', withSite(FIRST_ROUTING, ''), [], undefined, false, false],
    ["to the patient's own", withSite(FIRST_ROUTING, PATIENTS_OWN), [], undefined, true, false],
    ['open', withChannel(FIRST_ROUTING, 'open_partner_network', [alpha]), [alpha], undefined, false, false],
    ['direct to a partner', withChannel(FIRST_ROUTING, 'direct_to_pharmacy', [alpha]), [alpha], 'alpha', true, false],
    ['direct to a named pharmacy', withSite(direct, 'quenmara_pharmacy'), [], 'quenmara_pharmacy', true, false],
    ['direct to a medicine store', direct, [], undefined, true, true],
    ['direct to nobody', withSite(direct, PATIENTS_OWN), [], undefined, true, true],
    ['direct, before the partners came', direct, [store, alpha], 'alpha', true, false],
    ["to the patient's own, before they came", withSite(FIRST_ROUTING, PATIENTS_OWN), [alpha], undefined, false, false],
    ['direct, where only a store would take it', direct, [store], undefined, true, true],
    ['to a typed pharmacy', { ...direct, siteId: 'beta' }, [alpha], 'beta', true, false],
  ])('%s', (_, routing, options, ...expected) => {
    const { pharmacyId, isStraightToPatient, refusal } = resolveRouting(settled(routing, options), options);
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
