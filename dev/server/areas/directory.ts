/*
 * Lists the facilities and remembers, for each signed-in user, the one last opened.
 */
import { foundIn, signedIn, type Area } from '../api';
import { FACILITIES } from '../people';
import { kept } from '../world';

/**
 * Central is left out by object identity, so it can be neither listed nor opened as a context.
 */
const sites = Object.values(FACILITIES).filter((site) => site !== FACILITIES.central);

/** The facility that each of the platform's staff has opened. */
const contexts = kept(() => new Map<string, object>());

/** What central staff choose a facility from. */
export const directoryArea: Area = {
  'GET /platform/facility-context': (asked, world) => contexts(world).get(signedIn(asked).user.userId),
  'POST /platform/facility-context': (asked, world) => {
    // The name and type are taken from the directory, so the request decides only which site is
    // opened.
    const { id, name, type } = foundIn(sites, (site) => site.id === asked.body.facilityId, 'Facility');
    const context = { facilityId: id, facilityName: name, facilityType: type };
    // Opening another facility replaces the user's earlier choice.
    contexts(world).set(signedIn(asked).user.userId, context);
    return context;
  },
  'POST /auth/app-handoff': (_, world) => ({ handoffToken: world.newId('handoff') }),
  'GET /admin/facilities': ({ query }) =>
    sites
      .filter(({ type }) => !query.type || type === query.type)
      .map(({ id, name, type }) => ({ facilityId: id, name, type, status: 'active' })),
};
