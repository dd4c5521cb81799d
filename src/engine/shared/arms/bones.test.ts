import { bonesOf } from './bones';

const SIZE = 0.5;

test('an arm begins at its hand, ends where it comes out, and never jumps while it reaches', () => {
  const from = { x: 200, y: 100 };
  let before = bonesOf({ x: 60, y: 130, from, long: 560, pose: 'open', side: 1 }, SIZE);
  for (let step = 1; step <= 400; step++) {
    const [x, y] = [60 + 0.6 * step, 130 + step];
    const bones = bonesOf({ x, y, from, long: 560, pose: 'open', side: 1 }, SIZE);
    const first = bones.way[0];
    expect(Math.hypot(first.x - x, first.y - y)).toBeCloseTo(74 * SIZE);
    expect(Math.min(...bones.way.map((place) => Math.hypot(place.x - from.x, place.y - from.y)))).toBeLessThan(30);
    expect(Math.abs(bones.turn - before.turn)).toBeLessThan(4);
    expect(Math.hypot(first.x - before.way[0].x, first.y - before.way[0].y)).toBeLessThan(5);
    before = bones;
  }
});

test('wherever it reaches on a board, its elbow stays on the screen and moves without a jump', () => {
  const [wide, pitch] = [360, 47];
  let before = 0;
  for (let x = 0.7 * pitch; x < wide - 0.7 * pitch; x++) {
    const { way } = bonesOf({ x, y: 130, from: { x: wide / 2 + 1.5 * pitch, y: 480 }, long: 7.4 * pitch, pose: 'up' }, SIZE);
    for (const place of way) expect(place.x > 0 && place.x < wide).toBe(true);
    const elbow = way[Math.floor(way.length / 2)].x;
    if (before) expect(Math.abs(elbow - before)).toBeLessThan(12);
    before = elbow;
  }
});
