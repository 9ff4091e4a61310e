/*
 * Acknowledges presence signals with an empty object and stores nothing. The banner route returns
 * three fixed banners to the audience 'pro' and an empty list to any other; the last banner has no
 * link, so a link is optional for whoever shows them.
 */
import { type Area } from '../api';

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
};
