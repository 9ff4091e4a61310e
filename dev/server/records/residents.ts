/** Who lives in the care home. A resident goes by their patient id. */
import { foundIn } from '../api';
import { FACILITIES } from '../people';
import { kept, type World } from '../world';
import { patientOf } from './patients';
import { daysAgo, hoursAgo } from './when';

/**
 * Charts have no fixed shape. One reading of vitals holds bloodSugar and no oxygenSaturation,
 * another the reverse, so a reader must allow for a missing field.
 */
type Entry = Record<string, unknown>;

export interface Resident {
  /**
   * The same value as the patient id, which is how the name and allergies are found.
   */
  residentId: string;
  careHomeId: string;
  name: string;
  patientName: string;
  room: string;
  bed: string;
  codeStatus: string;
  allergies: string[];
  /** The newest first. */
  vitals: Entry[];
  /**
   * Tasks of the day, each with a taskId, a category, a time written as "HH:MM" and a status.
   */
  carePlans: Entry[];
  /**
   * A dose already given has the status "administered"; one still due may have only its
   * scheduledTime and no status.
   */
  medications: Entry[];
  incidents: Entry[];
  addendums: Entry[];
}

/**
 * Built from the patients' records, so each resident here needs a patient with the same id.
 */
export const residents = kept((world): Resident[] => {
  const resident = (residentId: string, room: string, codeStatus: string, more: Partial<Resident> = {}): Resident => {
    // Read once, as the list is built. A patient who is renamed later keeps the old name here.
    const { name, allergies } = patientOf(world, residentId);
    const careHomeId = FACILITIES.home.id;
    // Every call makes new empty lists, so residents never share one. Whatever comes in more
    // replaces the empty list of that name: pat-12 brings vitals and care plans, and starts with
    // no medications or incidents.
    const chart = { vitals: [], carePlans: [], medications: [], incidents: [], addendums: [], ...more };
    // The name is given twice, as name and as patientName, so a change to one has to be made to
    // the other. The chart is spread last and would win over any field before it.
    return { residentId, careHomeId, name, patientName: name, room, bed: 'Bed A', codeStatus, allergies, ...chart };
  };
  return [
    resident('pat-11', 'Room 4', 'comfort_care', {
      vitals: [
        {
          recordedAt: hoursAgo(3),
          bloodPressure: '138/82',
          heartRate: 76,
          temperature: 36.6,
          oxygenSaturation: 96,
          weight: 54,
        },
        { recordedAt: daysAgo(1), bloodPressure: '144/86', heartRate: 80, temperature: 36.8, oxygenSaturation: 95 },
        { recordedAt: daysAgo(2), bloodPressure: '150/88', heartRate: 78, temperature: 36.5, bloodSugar: 6.1 },
      ],
      carePlans: [
        {
          taskId: 'care-1',
          title: 'Assisted wash and dressing',
          category: 'personal_care',
          scheduledTime: '07:30',
          status: 'completed',
        },
        {
          taskId: 'care-2',
          title: 'Walk in the garden with the frame',
          category: 'mobility',
          scheduledTime: '11:00',
          status: 'pending',
        },
        {
          taskId: 'care-3',
          title: 'Soft lunch, supervised',
          category: 'nutrition',
          scheduledTime: '13:00',
          status: 'pending',
        },
      ],
      medications: [
        {
          recordId: 'med-1',
          drugName: 'Donepezil',
          dosage: '10mg',
          route: 'oral',
          frequency: 'OD',
          scheduledTime: '20:00',
        },
        {
          recordId: 'med-2',
          drugName: 'Paracetamol',
          dosage: '1g',
          route: 'oral',
          frequency: 'TDS',
          status: 'administered',
        },
      ],
      incidents: [
        {
          incidentId: 'fall-1',
          type: 'Near fall',
          createdAt: daysAgo(4),
          description: 'Slipped beside the bed and was caught. Not hurt.',
        },
      ],
    }),
    resident('pat-12', 'Room 7', 'full_code', {
      vitals: [{ recordedAt: hoursAgo(20), bloodPressure: '126/78', heartRate: 68, temperature: 36.4 }],
      carePlans: [
        { taskId: 'care-4', title: 'Speech exercises', category: 'therapy', scheduledTime: '15:00', status: 'pending' },
      ],
    }),
  ];
});

/**
 * Compares strictly, so only the exact string id matches.
 */
export const residentOf = (world: World, id: unknown): Resident =>
  foundIn(residents(world), ({ residentId }) => residentId === id, 'Resident');
