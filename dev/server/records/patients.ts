/** Everybody whom the stand-in's facilities care for: the one list behind every search, queue, order and chart. */
import { foundIn } from '../api';
import { kept, type World } from '../world';
import { dayIn } from './when';

/**
 * Every field is required. What is not known is held as an empty string or an empty list, not as
 * undefined.
 */
export interface Patient {
  patientId: string;
  firstName: string;
  lastName: string;
  name: string;
  gender: 'female' | 'male';
  age: number;
  /**
   * For the seeds this is derived from `age`; nothing ties the two together afterwards, so change
   * both at once.
   */
  dateOfBirth: string;
  phone: string;
  email: string;
  address: string;
  bloodGroup: string;
  genotype: string;
  allergies: string[];
  conditions: string[];
}

/**
 * The position gives the id, and other records refer to people by it, so add new ones at the end.
 * It also picks the phone, street, blood group and genotype.
 */
const PEOPLE: [name: string, gender: Patient['gender'], age: number, allergies?: string[], conditions?: string[]][] = [
  ['Chinedu Okeke', 'male', 58, ['Penicillin'], ['Hypertension', 'Type 2 diabetes']],
  ['Fatima Aliyu', 'female', 31],
  ['Blessing Akpan', 'female', 24, ['Sulfonamides'], ['Asthma']],
  ['Segun Oladipo', 'male', 42],
  ['Amaka Nwachukwu', 'female', 36, [], ['Sickle cell disease']],
  ['Tobi Adewale', 'male', 6],
  ['Hadiza Usman', 'female', 67, ['Aspirin'], ['Heart failure']],
  ['Efosa Igbinedion-Omoregie', 'male', 49, [], ['Peptic ulcer']],
  ['Yetunde Afolabi', 'female', 28],
  ['Sani Abdullahi', 'male', 54, [], ['Chronic kidney disease', 'Hypertension']],
  ['Comfort Etim', 'female', 82, ['Codeine'], ['Dementia', 'Osteoarthritis']],
  ['Josiah Ogbonna', 'male', 88, [], ["Parkinson's disease"]],
  ['Mercy Tarka', 'female', 33],
  ['Bashir Lamido', 'male', 19],
  ['Nneka Onuoha', 'female', 45, [], ['Type 2 diabetes']],
  ['Wale Akintola', 'male', 63, [], ['Hypertension']],
];

const STREETS = [
  'Awolowo Road, Ikoyi',
  'Bode Thomas Street, Surulere',
  'Allen Avenue, Ikeja',
  'Commercial Avenue, Yaba',
];

/** "pat-1" to "pat-16", in this order. */
export const patients = kept(() =>
  PEOPLE.map(([name, gender, age, allergies = [], conditions = []], place): Patient => {
    // Splits at spaces only, so "Igbinedion-Omoregie" stays whole. A third word would be missing
    // from `lastName`, though `name` keeps it.
    const [firstName = '', lastName = ''] = name.split(' ');
    // The birth date lies `age` years back plus 20 days for each place: pat-2, aged 31, gets
    // 11322.75 + 40, rounded to 11363 days. With 16 people the extra is at most 320 days, less
    // than a year, so the date still agrees with the age; from the 19th person on it would not.
    // Genotype is "SS" for anyone with sickle cell disease, otherwise "AS" at every third place
    // starting with the first, and "AA" elsewhere.
    return {
      ...{ patientId: `pat-${place + 1}`, firstName, lastName, name, gender, age, allergies, conditions },
      dateOfBirth: dayIn(-Math.round(age * 365.25 + 20 * (place + 1))),
      phone: `+234803555${String(101 + place).padStart(4, '0')}`,
      email: `${firstName.toLowerCase()}@patients.example`,
      address: `${3 * place + 4} ${STREETS[place % STREETS.length]}, Lagos`,
      bloodGroup: ['O+', 'A+', 'B+', 'O-'][place % 4] ?? '',
      genotype: conditions.includes('Sickle cell disease') ? 'SS' : place % 3 ? 'AA' : 'AS',
    };
  }),
);

export const patientOf = (world: World, id: unknown): Patient =>
  foundIn(patients(world), ({ patientId }) => patientId === id, 'Patient');

/** By a part of the name, the email or the phone, however its country is written. */
export function searchPatients(world: World, text = ''): Patient[] {
  // Phones are stored with +234 in place of the leading 0, so "0803" is cut to "803" to be found
  // inside them. Trimming comes first, or a space before the 0 would hide it. An empty search is
  // part of every text and returns everybody.
  const wanted = text.trim().toLowerCase().replace(/^0/, '');
  // The array is new but the patients in it are the stored ones, so changing a hit changes the
  // record.
  return patients(world).filter(({ name, email, phone }) => `${name} ${email} ${phone}`.toLowerCase().includes(wanted));
}

/** Somebody new, of whom only so much is known. */
export function addPatient(world: World, known: Pick<Patient, 'firstName' | 'lastName'> & Partial<Patient>): Patient {
  // `known` is spread last and replaces any of these fallbacks. Gender "female" and age 0 are
  // there because the type demands a value, so they do not show that anyone stated them.
  const patient: Patient = {
    ...{ patientId: world.newId('pat'), name: `${known.firstName} ${known.lastName}`.trim(), gender: 'female', age: 0 },
    ...{ dateOfBirth: '', phone: '', email: '', address: '', bloodGroup: '', genotype: '' },
    ...{ allergies: [], conditions: [], ...known },
  };
  // Goes to the end, unlike new orders and prescriptions, so the seeded people keep their places.
  patients(world).push(patient);
  return patient;
}
