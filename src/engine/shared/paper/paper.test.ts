import { forgetTurns, leanOver, type Side } from './side';
import { leadTrail, startTrail } from './trail';

/** Goes along these places, so many points a second, and tells how flat the crayon lies at the end. */
function hold(places: readonly (readonly [number, number])[], speed: number) {
  const side: Side = { flat: 0, way: [0, 0], turns: 0 };
  for (let n = 1; n < places.length; n++) {
    const [dx, dy] = [places[n][0] - places[n - 1][0], places[n][1] - places[n - 1][1]];
    leanOver(side, dx, dy, speed);
    forgetTurns(side, Math.hypot(dx, dy) / speed);
  }
  return side.flat;
}

const toAndFro = Array.from({ length: 60 }, (_, n) => [Math.abs((n % 20) - 10) * 9, n] as const);
const corners = Array.from({ length: 60 }, (_, n) => [n < 30 ? 9 * n : 270, n < 30 ? 0 : 9 * (n - 30)] as const);

test.each([
  { who: 'a quick hand that goes to and fro', places: toAndFro, speed: 1200, flat: true },
  { who: 'a slow hand that goes to and fro', places: toAndFro, speed: 200, flat: false },
  { who: 'a quick hand around a corner', places: corners, speed: 1200, flat: false },
  { who: 'a hand that rests in between', places: toAndFro.flatMap((place) => [place, place]), speed: 1200, flat: true },
])('$who: does it shade? $flat', ({ places, speed, flat }) => {
  expect(hold(places, speed) > 0.5).toBe(flat);
});

test('a trail is one line in short pieces, and its last bit reaches from there to the finger', () => {
  const trail = startTrail(0, 0);
  let [x, y] = [0, 0];
  for (const [toX, toY] of [
    [40, 5],
    [70, 60],
    [72, 61],
    [72, 61],
    [10, 200],
  ]) {
    const places: number[] = [];
    leadTrail(trail, toX, toY, places);
    for (let n = 0; n < places.length; n += 2) {
      expect(Math.hypot(places[n] - x, places[n + 1] - y)).toBeLessThan(20);
      [x, y] = [places[n], places[n + 1]];
    }
    expect([trail.x, trail.y]).toEqual([x, y]);
    expect([trail.tipX, trail.tipY]).toEqual([toX, toY]);
  }
});
