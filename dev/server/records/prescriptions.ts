/** From the prescriber's pen, over the central pharmacist's desk, to a site's counter. */
import { foundIn } from '../api';
import { FACILITIES } from '../people';
import { kept, type World } from '../world';
import { identityOf, tierOf } from './identities';
import { patientOf } from './patients';
import { minutesAgo, now } from './when';

export interface Medication {
  name: string;
  dosage?: string;
  frequency?: string;
  duration?: string;
  route?: string;
  quantity?: number;
  dispensedQty?: number;
  remainingQty?: number;
  unitPrice?: number;
  /**
   * Set by `write` from the medicine's name; a value passed in is replaced.
   */
  controlled?: boolean;
}

export interface Prescription {
  prescriptionId: string;
  prescriptionNumber: string;
  consultationId?: string;
  patientId: string;
  patientName: string;
  patientPhone: string;
  /**
   * Taken when the prescription is written, and not updated if the patient's identity is verified
   * further afterwards.
   */
  patientVerificationTier: number;
  doctorName: string;
  /** The site that dispenses it, once it has been routed or claimed. */
  pharmacyId?: string;
  preferredLocalPharmacyId?: string;
  routingChannel?: string;
  claimCode?: string;
  transferPin?: string;
  status: string;
  /**
   * The step on the way to the patient, which `moveOn` changes. `status` is separate and stays as
   * it is when the step changes.
   */
  workflowStatus?: string;
  medications: Medication[];
  instructions?: string;
  isControlled: boolean;
  requiresOtp: boolean;
  controlledMedications: string[];
  fulfillmentMethod?: 'pickup' | 'delivery';
  deliveryId?: string;
  createdAt: string;
  statusHistory: { status: string; at: string; actorRole: string; note?: string }[];
  reauthorizationHistory?: { additionalRefills: number; reauthorizedAt: string; reason?: string }[];
  /**
   * Lets through extra fields such as `reviewStatus` and `pricingConfirmationStatus`. It also
   * means that a misspelt field name is not caught by the compiler.
   */
  [more: string]: unknown;
}

type Written = Pick<Prescription, 'patientId' | 'medications'> & Partial<Prescription>;

/**
 * Matches anywhere in the name and in any case, so "Tramadol 50 mg" counts. Leave out the `g`
 * flag: with it `test` would remember its position between calls and could miss a match.
 */
const CONTROLLED = /tramadol|morphine|codeine|diazepam|pentazocine/i;

const line = (name: string, regimen: string, quantity: number, unitPrice: number): Medication => {
  // The regimen needs its three parts in this order, parted by a comma and a space: "10 mg, once
  // daily, 30 days". A part left out leaves its field undefined.
  const [dosage, frequency, duration] = regimen.split(', ');
  return { name, dosage, frequency, duration, route: 'oral', quantity, unitPrice };
};

/**
 * These lines are shared by several seeds. That works because `write` copies each medication, so
 * dispensing from one prescription does not touch another.
 */
const amlodipine = line('Amlodipine 10 mg', '10 mg, once daily, 30 days', 30, 60);
const metformin = line('Metformin 500 mg', '500 mg, twice daily, 30 days', 60, 35);
const antimalarial = line('Artemether-lumefantrine 80/480 mg', '1 tablet, twice daily, 3 days', 6, 450);
const paracetamol = line('Paracetamol 500 mg', '1 g, three times daily, 3 days', 18, 15);
const tramadol = line('Tramadol 50 mg', '50 mg, every 8 hours, 5 days', 15, 120);
const omeprazole = line('Omeprazole 20 mg', '20 mg, once daily, 14 days', 14, 80);
const amoxicillin = line('Amoxicillin 500 mg', '500 mg, three times daily, 7 days', 21, 70);
const inhaler = line('Salbutamol inhaler', '2 puffs, when needed, 30 days', 1, 3800);

const alpha = FACILITIES.pharmacy.id;
/**
 * The order matters: `prescriptions` uses the index of a step to tell which steps came before it.
 */
const WAY = ['pending_pharmacist_review', 'sent_to_local_pharmacy', 'preparing', 'ready_for_pickup'];

/** "rx-1" to "rx-11". */
const SEEDS: Written[] = [
  {
    patientId: 'pat-1',
    consultationId: 'con-20',
    medications: [amlodipine, metformin],
    pharmacyId: alpha,
    workflowStatus: 'ready_for_pickup',
    instructions: 'Take metformin with meals. Return for a blood pressure check in four weeks.',
  },
  {
    patientId: 'pat-2',
    medications: [antimalarial, paracetamol],
    pharmacyId: alpha,
    workflowStatus: 'sent_to_local_pharmacy',
    pricingConfirmationStatus: 'awaiting_pharmacy_price_confirmation',
  },
  { patientId: 'pat-5', medications: [tramadol, paracetamol], pharmacyId: alpha, workflowStatus: 'preparing' },
  { patientId: 'pat-8', medications: [omeprazole, amoxicillin], preferredLocalPharmacyId: alpha },
  { patientId: 'pat-4', medications: [tramadol], routingChannel: 'open_partner_network' },
  { patientId: 'pat-3', medications: [inhaler], workflowStatus: 'sent_to_local_pharmacy', claimCode: 'RXC-7K2M-94QD' },
  ...['pat-16', 'pat-15', 'pat-9', 'pat-7', 'pat-13'].map((patientId, place) => ({
    patientId,
    medications: [[amlodipine], [metformin], [amoxicillin]][place % 3] ?? [],
    pharmacyId: alpha,
    status: 'dispensed',
    workflowStatus: place < 4 ? 'out_for_delivery' : 'delivered',
    fulfillmentMethod: 'delivery' as const,
    deliveryId: `del-${place + 1}`,
  })),
];

export const prescriptions = kept((world) =>
  SEEDS.map((seed, place) => {
    // Each seed is 20 minutes older than the one before: "rx-1" is 25 minutes old and "rx-4" 85.
    // The time stands before the seed's own fields, so a seed could set another.
    const made = write(world, `rx-${place + 1}`, { createdAt: minutesAgo(25 + 20 * place), ...seed });
    const step = WAY.indexOf(made.workflowStatus ?? '');
    // "preparing" has index 2 and gets the first three steps. A status outside `WAY`, such as
    // "out_for_delivery", has index -1 and gets all four and then itself.
    const way = step < 0 ? [...WAY, made.workflowStatus ?? ''] : WAY.slice(0, step + 1);
    // Replaces the single entry from `write`, whose time is the present. Steps lie five minutes
    // apart, starting at the default creation time: "rx-1" has 25, 20, 15 and 10 minutes ago. The
    // first step is the doctor's, the second the platform pharmacist's and the rest the
    // pharmacist's.
    made.statusHistory = way.map((status, index) => ({
      status,
      at: minutesAgo(25 + 20 * place - 5 * index),
      actorRole: ['doctor', 'platform_pharmacist'][index] ?? 'pharmacist',
    }));
    // Index 0 means that the review is still due, as for "rx-4" and "rx-5". The test is not `step
    // > 0`, because the delivered ones have -1 and were approved as well.
    if (step !== 0) made.reviewStatus = 'approved';
    return made;
  }),
);

export const prescriptionOf = (world: World, id: unknown): Prescription =>
  foundIn(prescriptions(world), ({ prescriptionId }) => prescriptionId === id, 'Prescription');

/** A new one waits for the central pharmacist's review, unless it is given another `workflowStatus`. */
export function addPrescription(world: World, written: Written): Prescription {
  const prescription = write(world, world.newId('rx'), written);
  // Newest first, so the latest prescription heads the list.
  prescriptions(world).unshift(prescription);
  return prescription;
}

/**
 * Changes the step and its history together, so that the last entry always names the current step;
 * use it instead of setting `workflowStatus` by hand. Any step is accepted, so the caller has to
 * know that the move is allowed.
 */
export function moveOn(prescription: Prescription, workflowStatus: string, actorRole: string, note?: string): void {
  prescription.workflowStatus = workflowStatus;
  prescription.statusHistory.push({ status: workflowStatus, at: now(), actorRole, note });
}

/**
 * Completes a prescription without storing it, for the seeds and `addPrescription` alike.
 */
function write(world: World, prescriptionId: string, written: Written): Prescription {
  const patient = patientOf(world, written.patientId);
  // Copies each medication and judges it by name. For "rx-3" only the tramadol is controlled,
  // which is enough to set `isControlled` and `requiresOtp` for the whole prescription.
  const medications = written.medications.map((one) => ({ ...one, controlled: CONTROLLED.test(one.name) }));
  const controlledMedications = medications.filter(({ controlled }) => controlled).map(({ name }) => name);
  // Settled before the object is built, because both the first history entry and the field itself
  // need it.
  const workflowStatus = written.workflowStatus ?? 'pending_pharmacist_review';
  // What stands before `...written` is a default that the caller may replace, as the seeds do with
  // `status: 'dispensed'`. `workflowStatus` and `medications` come after it, or the raw values
  // would overwrite the ones worked out above. The number drops the three characters of "rx-":
  // "rx-7" becomes "RX-26-0007".
  return {
    prescriptionId,
    prescriptionNumber: `RX-26-${prescriptionId.slice(3).padStart(4, '0')}`,
    patientName: patient.name,
    patientPhone: patient.phone,
    patientVerificationTier: tierOf(identityOf(world, patient.patientId)),
    doctorName: 'Dr. Adaeze Okonkwo',
    status: 'active',
    isControlled: controlledMedications.length > 0,
    requiresOtp: controlledMedications.length > 0,
    controlledMedications,
    createdAt: now(),
    statusHistory: [{ status: workflowStatus, at: now(), actorRole: 'doctor' }],
    ...written,
    workflowStatus,
    medications,
  };
}
