/*
 * Serves remote monitoring: alerts that can be acknowledged or resolved, and the readings of an
 * enrolment. Alerts are kept, so a changed status lasts, while readings are computed from `SERIES`
 * at each request. The two are separate data, so a value changed in one has to be changed by hand
 * in the other's text.
 */
import { type Area, type Asked, found, foundIn } from '../../api';
import { daysAgo, hoursAgo, minutesAgo } from '../../records/when';
import { kept, type World } from '../../world';

const alerts = kept(() =>
  [
    ['enrol-2', 'warning', 'open', 'Nneka Onuoha: fasting glucose 11.8 mmol/L, above her limit of 10.', hoursAgo(2)],
    ['enrol-1', 'critical', 'open', 'Wale Akintola: blood pressure 186/112 mmHg.', minutesAgo(14)],
    ['enrol-3', 'warning', 'acknowledged', 'Hadiza Usman: weight up 2.1 kg in three days.', hoursAgo(9)],
    ['enrol-1', 'warning', 'resolved', 'Wale Akintola: blood pressure 162/98 mmHg.', daysAgo(3)],
  ].map(([enrollmentId, severity, status, message, createdAt], place) => ({
    id: `alert-${place + 1}`,
    enrollmentId,
    severity,
    status,
    message,
    createdAt,
  })),
);

/** A reading a day, the oldest first, and the values from which one is a warning and critical. */
const SERIES: Record<string, { type: string; values: (string | number)[]; limits: [number, number] }> = {
  'enrol-1': {
    type: 'Blood pressure',
    values: ['138/86', '142/90', '136/84', '148/92', '151/94', '162/98', '154/96', '158/97', '186/112'],
    limits: [160, 180],
  },
  'enrol-2': { type: 'Glucose', values: [7.2, 6.8, 8.1, 7.7, 9.4, 11.8], limits: [10, 16] },
  'enrol-3': { type: 'Weight', values: [71, 71.2, 70.9, 71.8, 72.4, 73], limits: [73, 75] },
};

/**
 * Makes a handler for one fixed status. Object.assign changes the kept alert itself and returns
 * it, so the reply and later lists agree.
 */
const setStatus = (status: string) => (asked: Asked, world: World) =>
  Object.assign(
    foundIn(alerts(world), ({ id }) => id === asked.param('id'), 'Alert'),
    { status },
  );

export const monitoringHandlers: Area = {
  'GET /rpm/alerts': (_, world) => alerts(world),
  'PATCH /rpm/alerts/:id/acknowledge': setStatus('acknowledged'),
  'PATCH /rpm/alerts/:id/resolve': setStatus('resolved'),
  'GET /rpm/enrollments/:id/readings': ({ param }) => {
    const { type, values, limits } = found(SERIES[param('id')], 'Enrolment');
    // The newest value is 15 minutes old and those before it step back a day at a time. The number
    // of limits reached picks the severity: parseFloat reads 162/98 as 162, which reaches 160 but
    // not 180 and is a warning, while 186/112 reaches both and is critical. A value equal to a
    // limit counts, so a weight of 73 is a warning.
    return values.map((value, place) => ({
      id: `reading-${place + 1}`,
      type,
      value,
      recordedAt: hoursAgo(24 * (values.length - 1 - place) + 0.25),
      severity: ['normal', 'warning', 'critical'][limits.filter((limit) => parseFloat(String(value)) >= limit).length],
    }));
  },
};
