import { live, settle } from '../../shared/stage/live.testing';
import { layTable } from './places';
import { dragTo, grab, type Jigsaw, layPiece, letGo, newJigsaw, resting, shake, stepAndTell } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616 },
  { width: 1100, height: 700, top: 56, bottom: 690 },
];
const boxIn = (room: (typeof ROOMS)[number], columns: number, rows: number, loose: readonly number[] = [], twist = 'open') => {
  const places = layTable(room);
  const cut = { columns, rows, width: places.width, height: places.height, seed: 4 };
  return newJigsaw(cut, places, { clumps: Array.from({ length: columns * rows }, (_, n) => n), loose, twist });
};
const inside = ({ clumps, places }: Jigsaw) =>
  clumps.every(({ x, y }) => x > 0 && x < places.area.width && y > 0 && y < places.toolsTop + 8);

test.each(ROOMS)('a corner led to its place clicks into the tray, at any rate, in $width × $height', (room) => {
  for (const rate of [30, 60, 120]) {
    const world = boxIn(room, 3, 4);
    const corner = world.clumps.find(({ pieces }) => pieces[0] === 0);
    if (!corner) throw new Error('no corner');
    world.clumps.push(...world.clumps.splice(world.clumps.indexOf(corner), 1)); // on top
    grab(world, 1, corner.x, corner.y);
    // It hangs above the finger; a quick hand aims with the fingertip, and is right as well.
    const [x, y] = [world.places.x + corner.mx, world.places.y + corner.my + (rate === 60 ? 0 : 46)];
    live(world, stepAndTell, 1, { rate, each: () => dragTo(world, 1, x, y) });
    letGo(world, 1);
    const seen = settle(world, stepAndTell, resting, 90, rate);
    expect(seen).toContainEqual({ what: 'join', piece: 0, to: -1 });
  }
});

test('ninety-six pieces come out of the box by and by, are shaken, stay on the table, and are found as they lay', () => {
  const world = boxIn(ROOMS[0], 8, 12, [], 'turned');
  expect(world.clumps.length).toBeLessThan(24);
  shake(world);
  const told = settle(world, stepAndTell, resting, 90).findLast((event) => event.what === 'lies');
  expect(inside(world)).toBe(true);
  const again = boxIn(ROOMS[0], 8, 12, told?.what === 'lies' ? told.loose : [], 'turned');
  for (const clump of world.clumps) {
    const same = again.clumps.find(({ pieces }) => pieces[0] === clump.pieces[0]);
    expect(Math.hypot((same?.x ?? 0) - clump.x, (same?.y ?? 0) - clump.y)).toBeLessThan(2);
  }
});

test('a piece that slides to just where it belongs stays there; a playful cat only sends the last ones across the table', () => {
  const world = boxIn(ROOMS[0], 3, 4, [], 'faces');
  const corner = world.clumps.find(({ pieces }) => pieces[0] === 0);
  if (!corner) throw new Error('no corner');
  Object.assign(corner, { x: world.places.x + corner.mx + 6, y: world.places.y + corner.my + 6, down: false, vx: 12 });
  expect(settle(world, stepAndTell, resting, 90)).toContainEqual({ what: 'join', piece: 0, to: -1 });
  for (let piece = 1; piece < 11; piece++) layPiece(world, piece);
  const seen = settle(world, stepAndTell, resting, 90).map(({ what }) => what);
  expect(seen).toContain('pat');
  expect(seen).not.toContain('sits');
  expect(inside(world)).toBe(true);
});

test('the picture is seen before the first piece, when the frame closes, and under a finger that rests on the tray', () => {
  const world = boxIn(ROOMS[0], 4, 6);
  const { places } = world;
  live(world, stepAndTell, 2);
  expect(world.glimpse).toBe(1);
  settle(world, stepAndTell, resting, 90);
  expect(world.glimpse).toBe(0);
  grab(world, 1, places.x + 60, places.y + 60);
  live(world, stepAndTell, 2);
  expect(world.glimpse).toBe(1);
  letGo(world, 1);
  settle(world, stepAndTell, resting, 90);
  const inner = [5, 6, 9, 10, 13, 14, 17, 18];
  const edges = world.clumps.map(({ pieces }) => pieces[0]).filter((piece) => !inner.includes(piece));
  for (const piece of edges.slice(1)) layPiece(world, piece);
  expect(world.events.map(({ what }) => what)).not.toContain('framed');
  layPiece(world, edges[0]);
  layPiece(world, inner[0]);
  expect(world.events.filter(({ what }) => what === 'framed')).toHaveLength(1);
});

test('a piece that is still in the air is kept where the hand has left it', () => {
  const world = boxIn(ROOMS[0], 3, 4);
  const piece = world.clumps[world.clumps.length - 1];
  grab(world, 1, piece.x, piece.y);
  dragTo(world, 1, 180, 200);
  live(world, stepAndTell, 0.6);
  letGo(world, 1);
  const told = world.events.findLast((event) => event.what === 'lies');
  const again = boxIn(ROOMS[0], 3, 4, told?.what === 'lies' ? told.loose : []);
  expect(again.clumps.find(({ pieces }) => pieces[0] === piece.pieces[0])?.y).toBeCloseTo(piece.y, 0);
});
