/** Patients' requests for another supply. No screen of this app makes one: they come from the patients' own. */
import { accountNamed, FACILITIES } from '../people';
import { kept } from '../world';
import { patientOf } from './patients';
import { hoursAgo } from './when';

/**
 * A row without a doctor goes to the account named "doctor". The consultation ids match seeded
 * visits, so change them together.
 */
const SEEDS = [
  { patientId: 'pat-1', prescriptionId: 'rx-1', consultationId: 'con-20', medicationName: 'Amlodipine 10 mg' },
  {
    patientId: 'pat-3',
    prescriptionId: 'rx-6',
    consultationId: 'con-23',
    medicationName: 'Salbutamol inhaler',
    notes: 'I travel on Monday and it is nearly empty.',
  },
  { patientId: 'pat-16', prescriptionId: 'rx-7', medicationName: 'Amlodipine 10 mg', doctor: 'practice-doctor' },
];

/**
 * The account name is taken out of each row and only its user id is kept, as doctorId. Requests
 * are 5, 25 and 45 hours old, the newest first.
 */
export const refillRequests = kept((world) =>
  SEEDS.map(({ doctor = 'doctor', ...request }, place) => ({
    ...request,
    id: `refill-${place + 1}`,
    doctorId: accountNamed(doctor, world.accounts).user.userId,
    patientName: patientOf(world, request.patientId).name,
    pharmacyName: FACILITIES.pharmacy.name,
    requestedAt: hoursAgo(5 + 20 * place),
    status: 'pending',
  })),
);
