import { live, settle } from '../../shared/stage/live.testing';
import { FIGURES } from './figures';
import { placeTangram } from './places';
import { beThere, hands, lay, newTangram, stepTangram, type Tangram } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616, still: false },
  { width: 1100, height: 700, top: 56, bottom: 690, still: false },
];
const BEGINS = { seed: 14, afloat: false, swims: false, laid: [] };
const [SWAN] = FIGURES;
const swanIn = (room: (typeof ROOMS)[number]) => newTangram(placeTangram(room, SWAN), { ...BEGINS, figure: SWAN });

/** A calm hand carries a piece to a place in units. */
function carry(world: Tangram, kind: number, x: number, y: number, rate = 60) {
  const { pieces, place } = world;
  const [fromX, fromY] = [pieces[kind].x, pieces[kind].y];
  const [toX, toY] = [place.x + x * place.unit, place.y + y * place.unit];
  hands.down(world, 1, fromX, fromY);
  const seen = live(world, stepTangram, 0.9, {
    rate,
    each: (s) => hands.move(world, 1, fromX + Math.min(1, s / 0.5) * (toX - fromX), fromY + Math.min(1, s / 0.5) * (toY - fromY)),
  });
  hands.up(world, 1);
  return [...seen, ...settle(world, stepTangram, hands.resting, 60, rate)];
}

test.each(ROOMS)('a piece that is carried near its place lies down there in $width × $height', (room) => {
  for (const rate of [30, 60, 120]) {
    const world = swanIn(room);
    const laid = carry(world, 1, 4.2, 0.8, rate).find(({ what }) => what === 'laid');
    expect(laid).toMatchObject({ kind: 1, lying: [expect.closeTo(4, 2), expect.closeTo(2 / 3, 2), 4, false] });
  }
});

test('a tap turns, a long one turns over', () => {
  const world = swanIn(ROOMS[0]);
  const [slant] = world.pieces.slice(6);
  const { eighth } = slant;
  hands.down(world, 1, slant.x, slant.y);
  live(world, stepTangram, 0.1);
  hands.up(world, 1);
  settle(world, stepTangram, hands.resting);
  expect(slant.eighth).toBe(eighth + 1);
  hands.down(world, 1, slant.x, slant.y);
  live(world, stepTangram, 1);
  hands.up(world, 1);
  settle(world, stepTangram, hands.resting);
  expect(slant.over).toBe(true);
});

test.each(FIGURES.slice(0, 6).map((figure) => [figure.name, figure] as const))(
  'the %s sets out when all seven lie, and is found there',
  (_, figure) => {
    const place = placeTangram(ROOMS[0], figure);
    const world = newTangram(place, { ...BEGINS, figure });
    lay(world, figure.lying);
    const seen = settle(world, stepTangram, hands.resting).map(({ what }) => what);
    expect(seen).toContain('whole');
    expect(seen).toContain(figure.gait === 'pours' ? 'poured' : 'floats');
    const later = newTangram(place, { ...BEGINS, figure, laid: figure.lying });
    beThere(later);
    expect(hands.resting(later)).toBe(true);
  },
);

test('without a shadow whatever is laid is right, and walks', () => {
  const world = newTangram(placeTangram(ROOMS[0], SWAN), BEGINS);
  const seen = world.pieces.flatMap((_, kind) => carry(world, kind, 1.4 + (kind % 3) * 1.4, -2.6 + 1.5 * Math.floor(kind / 3)));
  expect(seen.filter(({ what }) => what === 'laid').length).toBeGreaterThanOrEqual(6);
});

test('a shadow that swims takes along what lies in it', () => {
  const world = newTangram(placeTangram(ROOMS[0], SWAN), {
    ...BEGINS,
    figure: SWAN,
    swims: true,
    laid: SWAN.lying.map((at, kind) => (kind ? null : at)),
  });
  const before = world.pieces[0].x;
  live(world, stepTangram, 1);
  expect(world.pieces[0].x - before).toBeCloseTo(world.off.x, 1);
  expect(Math.abs(world.off.x)).toBeGreaterThan(5);
});

test('a piece that was pushed aside beside its place finds it', () => {
  const world = newTangram(placeTangram(ROOMS[0], SWAN), { ...BEGINS, figure: SWAN });
  const { place, pieces } = world;
  const [x, y] = SWAN.lying[1];
  Object.assign(pieces[1], { x: place.x + (x - 0.3) * place.unit, y: place.y + (y + 0.2) * place.unit, eighth: 4 });
  pieces[1].turn.at = Math.PI;
  lay(
    world,
    SWAN.lying.map((lying, kind) => (kind ? null : lying)),
  );
  pieces[1].home = undefined;
  settle(world, stepTangram, hands.resting);
  expect(pieces[1].laid).toBe(true);
});
