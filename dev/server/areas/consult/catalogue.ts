/*
 * Answers the searches behind an order from fixed tables, keeping no state of its own. Drugs,
 * tests and facilities all pass through the same name filter. Test codes are numbered before
 * filtering, so the third test is `T3` whatever was searched for. Facilities are cut to the limit
 * after filtering, so the limit counts matches and not sites looked at.
 */
import type { Area } from '../../api';
import { FACILITIES } from '../../people';
import { LAB_TESTS } from '../../records/labOrders';

/**
 * Read by position in the drug search, so a new row must keep the column order: name, category,
 * dosages, frequencies, duration. Only the name is searched; asking for "antibiotic" finds no row
 * by its category.
 */
const DRUGS: [name: string, category: string, dosages: string[], frequencies: string[], duration: string][] = [
  ['Amlodipine', 'Antihypertensive', ['5mg', '10mg'], ['Once daily'], '1 month'],
  ['Amoxicillin', 'Antibiotic', ['500mg', '250mg'], ['Three times daily', 'Twice daily'], '5 days'],
  ['Artemether/Lumefantrine', 'Antimalarial', ['80/480mg', '20/120mg'], ['Twice daily'], '3 days'],
  ['Ciprofloxacin', 'Antibiotic', ['500mg'], ['Twice daily'], '7 days'],
  ['Ibuprofen', 'Analgesic', ['400mg', '200mg'], ['Three times daily'], '5 days'],
  ['Lisinopril', 'Antihypertensive', ['10mg', '20mg'], ['Once daily'], '1 month'],
  ['Metformin', 'Antidiabetic', ['500mg', '1g'], ['Twice daily', 'Once daily'], '1 month'],
  ['Omeprazole', 'Proton pump inhibitor', ['20mg', '40mg'], ['Once daily'], '2 weeks'],
  ['Paracetamol', 'Analgesic', ['2 tablets', '1 tablet'], ['Three times daily', 'Every 6 hours'], '3 days'],
  ['Salbutamol inhaler', 'Bronchodilator', ['2 puffs'], ['Every 6 hours'], 'ongoing'],
];

/**
 * Ignores case and the spaces around the wanted text, so " AMOX " finds Amoxicillin. It matches
 * anywhere in the name, and a search made of spaces alone trims to nothing and matches every name.
 */
const holds = (name: string, wanted = '') => name.toLowerCase().includes(wanted.trim().toLowerCase());

/**
 * The pharmacy is offered as the preferred partner and may be sent to directly; the two stores may
 * not. Commercial terms single out `store` by its id, and any other id gets the 10 percent markup.
 */
const { pharmacy, store, ownStore } = FACILITIES;

/** What a doctor's orders are chosen from: drugs, tests, pharmacies and the network's facilities. */
export const catalogueHandlers: Area = {
  'GET /catalog/drugs': ({ query }) =>
    DRUGS.filter(([name]) => holds(name, query.q)).map(
      ([name, category, commonDosages, commonFrequencies, standardDuration]) => ({
        name,
        category,
        commonDosages,
        commonFrequencies,
        standardDuration,
      }),
    ),

  'GET /catalog/lab-tests': ({ query }) =>
    LAB_TESTS.map(([name], place) => ({
      name,
      code: `T${place + 1}`,
      specimen: /urin/i.test(name) ? 'Urine' : 'Blood',
    })).filter(({ name }) => holds(name, query.q)),

  'GET /prescriptions/partner-routing-options': () => ({
    preferredPharmacyId: pharmacy.id,
    options: [
      {
        facilityId: pharmacy.id,
        name: pharmacy.name,
        isPatientPreferred: true,
        directPharmacyEligible: true,
        eligibilityMode: 'pharmacist_and_admin',
      },
      ...[ownStore, store].map(({ id, name }) => ({
        facilityId: id,
        name,
        isPpmv: true,
        directPharmacyEligible: false,
      })),
    ],
  }),

  'GET /pharmacies/:id/commercial-terms': ({ param }) =>
    param('id') === store.id
      ? { ePrescriptionMarginPercent: 7.5, collectionMode: 'commission_deducted' }
      : { ePrescriptionMarginPercent: 10, collectionMode: 'markup_on_top' },

  'GET /public/facilities/search': ({ query }) => ({
    facilities: Object.values(FACILITIES)
      .filter((site) => site !== FACILITIES.central && (!query.type || site.type === query.type))
      .filter(({ name }) => holds(`${name} Lagos`, query.q))
      .slice(0, Number(query.limit ?? 20))
      .map(({ id, name, type }) => ({ facilityId: id, name, type, city: 'Ikeja', state: 'Lagos' })),
  }),
};
