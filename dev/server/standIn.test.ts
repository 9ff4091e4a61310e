import { AREAS } from './routes';
import { StandIn } from './standIn';

test('no route has two handlers, of which one would never answer', () => {
  const routes = AREAS.flatMap(Object.keys).map((where) => where.replace(/:\w+/g, ':'));
  expect(routes.filter((where, place) => routes.indexOf(where) !== place)).toEqual([]);
});

test.each([
  ['a write that no area knows', '/nowhere', '{}'],
  ['a malformed body', '/auth/login', '{'],
])('%s is answered with 500 and noted', async (_, url, body) => {
  const server = new StandIn();
  const answer = await server.respond({ method: 'POST', url, headers: { 'content-type': 'application/json' }, body });
  expect([answer?.status, server.faults.length]).toEqual([500, 1]);
});
