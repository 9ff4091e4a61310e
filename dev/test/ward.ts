import { StandIn } from '../server/standIn';
import { openScreen } from './app';
import { tap } from './sheet';

/** Opens an admission's chart on one of its tabs. */
export async function openChart(as: string, tab: string, { server = new StandIn(), id = 'adm-1' } = {}) {
  await openScreen(`/admission/${id}`, { as, server });
  await tap(new RegExp(`^${tab}`), 'tab');
  return server;
}

export const keysOf = (server: StandIn, route: string) =>
  server.requests(route).map(({ headers }) => headers['idempotency-key']);

/** The next request to a route arrives, and its answer is lost on the way back. */
export function loseAnswer(server: StandIn, route: string): void {
  const respond = server.respond.bind(server);
  const before = server.requests(route).length;
  server.respond = async (request) => {
    const answer = await respond(request);
    if (server.requests(route).length === before) return answer;
    server.respond = respond;
    return undefined;
  };
}
