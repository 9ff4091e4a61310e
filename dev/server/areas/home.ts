import { type Area } from '../api';
import { kept } from '../world';

/** Who waits for a doctor anywhere on the platform. */
const platformQueue = kept(() =>
  [
    ['Chinedu Okeke', 'waiting', 64, 'urgent', 'breached'],
    ['Fatima Aliyu', 'waiting', 27, 'routine', 'at_risk'],
    ['Blessing Akpan', 'assigned', 9, 'routine', 'on_track'],
    ['Segun Oladipo', 'waiting', 3, 'routine', 'on_track'],
  ].map(([patientName, status, waitedMinutes, triageBand, state], place) => ({
    ...{ queueId: `queue-${place + 1}`, patientName, status, waitedMinutes, triageBand, sla: { state } },
  })),
);

export const homeArea: Area = {
  'POST /presence/heartbeat': () => ({}),
  'POST /presence/offline': () => ({}),
  'GET /content-banners/active': ({ query }) =>
    query.audience === 'pro'
      ? [
          {
            bannerId: 'banner-1',
            title: 'Malaria season has begun',
            body: 'Test every fever. The updated treatment chart is in the learning library.',
            emoji: '🦟',
            linkType: 'article',
            linkValue: 'malaria-chart',
          },
          {
            bannerId: 'banner-2',
            title: 'Choose what reaches your phone',
            body: 'Alerts can now be set one by one.',
            linkType: 'screen',
            linkValue: '/notification-settings',
          },
          { bannerId: 'banner-3', title: 'Maintenance on Sunday, 2 to 3 am', emoji: '🛠️' },
        ]
      : [],
  'GET /admin/analytics/platform': () => ({ totalConsultations: 4821, totalRevenue: 48_250_000 }),
  'GET /telehealth-queue/sla-dashboard': ({ query }, world) => {
    const queue = query.facilityId ? [] : platformQueue(world);
    return { summary: { total: queue.length, breached: 0 }, queue };
  },
  'DELETE /telehealth-queue/clear': (_, world) => ({ cleared: platformQueue(world).splice(0).length }),
};
