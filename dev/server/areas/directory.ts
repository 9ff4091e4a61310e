import type { Area } from '../api';
import { FACILITIES } from '../people';

const sites = Object.values(FACILITIES).filter((site) => site !== FACILITIES.central);

/** What central staff choose a facility from. */
export const directoryArea: Area = {
  'GET /admin/facilities': ({ query }) =>
    sites
      .filter(({ type }) => !query.type || type === query.type)
      .map(({ id, name, type }) => ({ facilityId: id, name, type, status: 'active' })),
  'GET /facility-wallets': () =>
    sites.map(({ id, name }, index) => ({ facilityId: id, facilityName: name, balance: 125_000 * (index + 1) })),
};
