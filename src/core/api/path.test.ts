import { path } from './path';

test('an identifier stays one segment', () => {
  expect(path`/a/${'x/../y?z#1 é'}/b/${7}`).toBe('/a/x%2F..%2Fy%3Fz%231%20%C3%A9/b/7');
});
