/*
 * Serves the operating theatres' board and case list, both read-only, with times counted from the
 * moment of the request. The board leaves out completed cases, while the case list holds them too.
 * Away from the hospital, `atHospital` empties rooms and cases, yet the board still carries its
 * date.
 */
import type { Area } from '../../api';
import { dayIn, daysAgo, hoursAgo } from '../../records/when';
import { atHospital } from './hospital';

const ROOMS = [1, 2].map((number) => ({ roomId: `theatre-${number}`, name: `Theatre ${number}` }));

/**
 * The phases follow one another, so a single count describes them: 2 gives signIn and timeOut as
 * done and signOut as open.
 */
const signed = (phases: number) => ({ signIn: phases > 0, timeOut: phases > 1, signOut: phases > 2 });

/**
 * A function and not a constant, so createdAt is worked out at each call and stays two hours or
 * five days back however long the server runs.
 */
const cases = () => [
  {
    caseId: 'op-1',
    procedure: { text: 'Exploratory laparotomy' },
    patientName: 'Efosa Igbinedion-Omoregie',
    roomId: 'theatre-1',
    status: 'in_theatre',
    priority: 'emergency',
    sscPhases: signed(2),
    countsStatus: 'initial_count_done',
    preopRecorded: true,
    createdAt: hoursAgo(2),
  },
  {
    caseId: 'op-2',
    procedure: { text: 'Inguinal hernia repair' },
    patientName: 'Segun Oladipo',
    roomId: 'theatre-2',
    status: 'booked',
    priority: 'elective',
    sscPhases: signed(0),
    preopRecorded: false,
    createdAt: daysAgo(5),
  },
  {
    caseId: 'op-3',
    procedure: { text: 'Appendicectomy' },
    patientName: 'Bashir Lamido',
    roomId: 'theatre-1',
    status: 'completed',
    priority: 'urgent',
    sscPhases: signed(3),
    countsStatus: 'correct',
    preopRecorded: true,
    createdAt: daysAgo(1),
  },
];

export const theatreHandlers: Area = {
  'GET /theatre/:facility/board': (asked) => ({
    date: dayIn(0),
    rooms: atHospital(asked, ROOMS),
    cases: atHospital(asked, cases()).filter(({ status }) => status !== 'completed'),
  }),
  'GET /theatre/:facility/cases': (asked) => atHospital(asked, cases()),
};
