import { coveredByKeyboard } from './keyboard';

test.each([
  ['ends above the keyboard', 490, 0, 0],
  ['ends under the keyboard', 700, 0, 200],
  ["ends at the bottom of the screen, under the system's bar", 828, 0, 328],
  ['wants more room', 600, 12.6, 113],
])('a chat that %s', (_, bottom, extra, room) => {
  expect(coveredByKeyboard(bottom, { visible: true, height: 280, screenY: 500 }, extra)).toBe(room);
});
