/*
 * Serves the dialysis unit: its board of chairs, the sessions, and the patients at risk of
 * dropping out. Sessions are built from the `SESSIONS` table and kept, so a complication posted to
 * one shows in later lists; the at-risk list is made anew for each request.
 */
import { foundIn, type Area } from '../../api';
import { daysAgo, hoursAgo } from '../../records/when';
import { kept } from '../../world';
import { atHospital } from './hospital';

const STATIONS = [1, 2, 3].map((number) => ({
  stationId: `chair-${number}`,
  name: `Chair ${number}`,
  isolationRoom: number === 3,
}));

/**
 * The last number is hours before now, so -2 puts a session two hours ahead.
 */
const SESSIONS: [name: string, status: string, chair: number, hoursAgo: number][] = [
  ['Wale Akintola', 'completed', 1, 6],
  ['Sani Abdullahi', 'in_progress', 3, 1.5],
  ['Chinedu Okeke', 'scheduled', 2, -2],
];

/**
 * A session that has begun started 0.2 hours, or 12 minutes, after its slot: 6 hours ago becomes
 * 5.8. Each row gets its own complications array, because the POST route pushes into it.
 */
const sessions = kept(() =>
  SESSIONS.map(([patientName, status, chair, ago], place) => ({
    sessionId: `session-${place + 1}`,
    patientName,
    status,
    stationId: `chair-${chair}`,
    scheduledAt: hoursAgo(ago),
    startedAt: status === 'scheduled' ? undefined : hoursAgo(ago - 0.2),
    durationMinutes: 240,
    complications: status === 'completed' ? [{ code: 'cramps' }] : new Array<object>(),
    balanceNegative: status === 'scheduled',
  })),
);

const atRisk = () => [
  {
    dialysisPatientId: 'dial-4',
    patientName: 'Hadiza Usman',
    dropoutRiskFlags: ['missed_sessions', 'balance_exhausted'],
    lastCompletedSessionAt: daysAgo(6),
    adequacyAlert: { urr: 58 },
  },
];

export const dialysisHandlers: Area = {
  'GET /dialysis/:facility/board': (asked) => ({
    stations: atHospital(asked, STATIONS).map((station) => ({ station })),
    atRiskCount: atHospital(asked, atRisk()).length,
  }),
  'GET /dialysis/:facility/sessions': (asked, world) => atHospital(asked, sessions(world)),
  'GET /dialysis/:facility/at-risk': (asked) => atHospital(asked, atRisk()),
  'POST /dialysis/:facility/sessions/:id/complications': ({ param, body }, world) => {
    const session = foundIn(sessions(world), ({ sessionId }) => sessionId === param('id'), 'Session');
    session.complications.push(body);
    return session;
  },
};
