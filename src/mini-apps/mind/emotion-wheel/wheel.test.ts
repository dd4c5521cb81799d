/*
 * Checks the wheel's geometry without rendering anything: how the space is shared out, what lies
 * under a finger, and where a turn ends.
 */
import { FIRST_TURN, familyAt, hit, layoutOf, PLATES, plateAt, shiftOf, turnTo } from './wheel';

const layout = layoutOf({ width: 400, height: 700 });
const { R, x, y } = layout;
/**
 * The wheel as it stands when opened.
 */
const whole = { rot: FIRST_TURN, scale: 1, offX: 0 };
const nameAt = (turned: typeof whole, point: readonly [number, number]) => {
  const found = hit(layout, turned, point);
  return typeof found === 'object' ? found.name : found;
};

test('the wheel takes what the panel leaves', () => {
  // 0.36 of 700 is 252 for the panel, which leaves 448; half the smaller side, 200, less 12 gives
  // the radius.
  expect(layout).toMatchObject({ panel: 252, height: 448, R: 188, compact: false });
  expect(layoutOf({ width: 360, height: 588 })).toMatchObject({ panel: 212, compact: true });
  // 212 times 1.3 is 276, still under the cap of 0.52 of the height, about 306.
  expect(layoutOf({ width: 360, height: 588 }, 1.3).panel).toBe(276);
});

test.each([
  { at: [200, 177], name: 'Happy' },
  { at: [210, 74], name: 'Accomplished' },
  { at: [x, y - 0.12 * R], name: 'hub' },
  { at: [x, y - 1.01 * R], name: 'Accomplished' },
  { at: [x, y - 1.03 * R], name: undefined },
] as const)('a finger at $at finds $name', ({ at, name }) => expect(nameAt(whole, at)).toBe(name));

test('the name of a core feeling stands for it, and for no more than it covers', () => {
  const happy = y - PLATES * R;
  const found = (point: readonly [number, number], rot = FIRST_TURN) => plateAt(layout, rot, point)?.name;
  // Five letters reach 30 points to each side and 16 up or down, so only the first point is on the
  // plate.
  expect([found([x + 25, happy + 12]), found([x, happy - 20]), found([x + 40, happy]), found([200, 177]), found([210, 74])]).toEqual([
    'Happy',
    ...Array(4).fill(undefined),
  ]);
  expect(found([x + PLATES * R, y], turnTo(3, 0))).toBe('Fearful');
});

test('a zoomed wheel is undone before it is searched', () => {
  const fearful = { rot: turnTo(3, 40), scale: layout.famScale[3], offX: shiftOf(layout, 3) };
  const across = (part: number) => x + fearful.offX + part * R * fearful.scale;
  expect([0.25, 0.5, 0.9].map((part) => nameAt(fearful, [across(part), y + 4]))).toEqual(['Fearful', 'Weak', 'Worthless']);
  // The part from 0.15 to 1 of the radius spans the 400 points but for 14 at each side.
  expect([across(0.15), across(1)]).toEqual([expect.closeTo(14), expect.closeTo(386)]);
});

test('a turn ends at the nearest family, the short way round', () => {
  expect([0, 1, 2, 3, 4, 5, 6].map((family) => familyAt(turnTo(family, -25.3) + 0.2))).toEqual([0, 1, 2, 3, 4, 5, 6]);
  // 1000 is many turns away from 0, and the way to the family must still be at most half a turn.
  for (const from of [-25.3, 0, 3, 1000]) expect(Math.abs(turnTo(2, from) - from)).toBeLessThanOrEqual(Math.PI);
});
