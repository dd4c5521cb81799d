import { live, settle } from '../../shared/stage/live.testing';
import { wishCut } from './blade';
import { HEAP } from './heap';
import { placeSand } from './room';
import { callMould, cutAll, cutAt, HANDS, resting, stepSand } from './sim';
import { seenX, seenY } from './view';
import { FIRST, type Kept, newSand, type Sand } from './world';

const SMALL = { width: 360, height: 640, top: 64, bottom: 616, still: false };
const WIDE = { width: 900, height: 700, top: 64, bottom: 680, still: false };
const castle = (kept: Partial<Kept> = {}, room = SMALL) => newSand({ ...FIRST, ...kept }, placeSand(room), room.still);
const wholeOf = (n: number) => ({ castle: n, pieces: [[-104, 104, 0]] as Kept['pieces'] });

/** A finger at a place along the castle. */
function at({ place }: Sand, x: number, high = 20) {
  return [place.x + place.scale * seenX(x, 0), place.y + place.scale * seenY(x, high, 0)] as const;
}

function tap(sand: Sand, x: number, finger = 1) {
  HANDS.down(sand, finger, ...at(sand, x));
  live(sand, stepSand, 0.05);
  HANDS.up(sand, finger);
}

const volume = ({ heap }: Sand) => heap.heights.reduce((sum, high) => sum + high, 0) * HEAP.cell ** 2;

test.each([SMALL, WIDE])('a slow finger sinks the blade; a thin slice stands for a moment and runs apart ($width points)', (room) => {
  const sand = castle({}, room);
  HANDS.down(sand, 1, ...at(sand, -70, 200));
  live(sand, stepSand, 1, { each: (seconds) => HANDS.move(sand, 1, ...at(sand, -70, 200 - 220 * seconds)) });
  expect(sand.pieces).toHaveLength(2);
  HANDS.up(sand, 1);
  live(sand, stepSand, 0.4);
  expect(sand.lumps).toEqual([]);
  const events = settle(sand, stepSand, resting);
  expect(sand.pieces).toHaveLength(1);
  expect(events.some(({ what }) => what === 'thud')).toBe(true);
});

test('a castle falls alike at any number of frames, stays on its plate and comes to rest', () => {
  const fallen = [30, 60, 120].map((rate) => {
    const sand = castle();
    live(sand, stepSand, 0.1, { rate });
    cutAll(sand);
    const events = settle(sand, stepSand, resting, 60, rate);
    expect(events.filter(({ what }) => what === 'heap')).toHaveLength(1);
    expect(sand.heap.heights.every((high, n) => high >= 0 && !(high && sand.heap.brim[n]))).toBe(true);
    return volume(sand);
  });
  expect(Math.max(...fallen) / Math.min(...fallen)).toBeLessThan(1.02);
});

test('what was cut while it began to lean still falls, also after a reload', () => {
  const sand = castle({ pieces: [[-40, 0, 0]] });
  Object.assign(sand.pieces[0], { way: -1, lean: 0.01, spin: 0.1 });
  Object.assign(sand.blade, { x: -20, toX: -20, y: 2, to: 0, set: true, loose: true });
  live(sand, stepSand, 0.05);
  expect(sand.pieces).toHaveLength(2);
  const again = castle({ pieces: sand.pieces.map(({ from, to, aside }) => [from, to, aside] as const) });
  for (const one of [sand, again]) {
    settle(one, stepSand, resting);
    expect(one.pieces).toEqual([]);
  }
});

test('a wet layer holds the blade up until the hand leans on it', () => {
  const secondsTo = (n: number, below: number) => {
    const sand = castle(wholeOf(n));
    HANDS.down(sand, 1, ...at(sand, 0, 200));
    let done = 0;
    live(sand, stepSand, 4, {
      each: (seconds) => {
        HANDS.move(sand, 1, ...at(sand, 0, sand.blade.set ? sand.blade.y - below : 200));
        if (!sand.blade.through) done = seconds;
      },
    });
    return done;
  };
  expect(secondsTo(1, 60)).toBeGreaterThan(secondsTo(0, 60));
  expect(secondsTo(1, 20)).toBeGreaterThan(secondsTo(1, 60) + 0.2);
});

test('slices hold each other up: cut from the middle, they go in one row', () => {
  const sand = castle();
  for (const x of [0, 20, -20, 40, -40]) tap(sand, x);
  live(sand, stepSand, 3);
  expect(sand.pieces).toHaveLength(6);
  tap(sand, 100);
  const rows = settle(sand, stepSand, resting).flatMap((event) => (event.what === 'cracks' ? event.row : []));
  expect(Math.max(...rows)).toBeGreaterThanOrEqual(5);
});

test.each([
  { hand: 'aslant through it', from: [-170, 190], to: [170, 10] },
  { hand: 'across its upper half', from: [-170, 130], to: [170, 130] },
])('a careless hand that goes $hand cuts, and the blade comes back over the castle', ({ from, to }) => {
  const sand = castle();
  HANDS.down(sand, 1, ...at(sand, from[0], from[1]));
  const share = (a: number, b: number, seconds: number) => a + (b - a) * Math.min(1, seconds / 0.4);
  const events = live(sand, stepSand, 0.42, {
    each: (now) => HANDS.move(sand, 1, ...at(sand, share(from[0], to[0], now), share(from[1], to[1], now))),
  });
  HANDS.up(sand, 1);
  events.push(...settle(sand, stepSand, resting));
  expect(events.filter(({ what }) => what === 'through')).toHaveLength(1);
  expect(Math.abs(sand.blade.x)).toBeLessThan(sand.castle.long);
});

test('five fingers at once lose no cut', () => {
  const sand = castle();
  const places = [0, 15, -15, 30, -30];
  for (const [finger, x] of places.entries()) HANDS.down(sand, finger, ...at(sand, x));
  live(sand, stepSand, 0.1);
  for (const finger of places.keys()) HANDS.up(sand, finger);
  expect(live(sand, stepSand, 4).filter(({ what }) => what === 'through')).toHaveLength(5);
});

test('a heap becomes the next castle, which wears its colours; let go early, the mould leaves', () => {
  const sand = castle({ ...wholeOf(0) });
  cutAll(sand);
  settle(sand, stepSand, resting);
  HANDS.down(sand, 1, 180, 500);
  live(sand, stepSand, 0.4);
  HANDS.up(sand, 1);
  settle(sand, stepSand, resting);
  expect(sand.n).toBe(0);
  callMould(sand);
  const kept = settle(sand, stepSand, resting).flatMap((event) => (event.what === 'stands' ? event.kept : []))[0];
  expect(kept).toMatchObject({ castle: 1, pieces: [[-104, 104, 0]] });
  expect(new Set(kept.made).size).toBeGreaterThan(3);
});

test('a finger that rests too soon is waited for, and a tap under the lifting mould cuts when it has gone', () => {
  const sand = castle();
  cutAll(sand);
  live(sand, stepSand, 20, { each: () => !sand.pieces.length && sand.lumps.length && !sand.packing && HANDS.down(sand, 1, 180, 500) });
  expect(sand.n).toBe(1);
  HANDS.up(sand, 1);
  cutAll(sand);
  settle(sand, stepSand, resting);
  callMould(sand);
  live(sand, stepSand, 1.2);
  expect([sand.n, sand.mould > 0]).toEqual([2, true]);
  tap(sand, 0);
  expect(settle(sand, stepSand, resting).filter(({ what }) => what === 'through')).toHaveLength(1);
});

test('an arch that loses its feet does not wait', () => {
  const sand = castle({ castle: 3, pieces: [[-108, 108, 0]] });
  tap(sand, -28);
  tap(sand, 28);
  const events = live(sand, stepSand, 1.2);
  expect(events.some(({ what }) => what === 'cracks')).toBe(true);
  expect(sand.pieces).toHaveLength(2);
});

test('it goes on where it was left, also in the middle, and after something broken', () => {
  const sand = castle();
  cutAt(sand, 0.2);
  const again = castle(
    settle(sand, stepSand, resting)
      .flatMap((event) => (event.what === 'rests' ? event.kept : []))
      .at(-1),
  );
  expect(again.pieces.map(({ from, to }) => [from, to])).toEqual(sand.pieces.map(({ from, to }) => [Math.round(from), Math.round(to)]));
  expect(volume(again) / volume(sand)).toBeCloseTo(1, 1);
  expect(settle(again, stepSand, resting)).toEqual([]);
  expect(castle({ pieces: [null] as unknown as Kept['pieces'] }).pieces).toHaveLength(1);
});

test('without motion nothing flies, and it still gets done', () => {
  const sand = castle({}, { ...SMALL, still: true });
  cutAll(sand);
  let flying = 0;
  live(sand, stepSand, 12, { each: () => (flying += sand.grains.length + sand.lumps.filter(({ vx, spin }) => vx || spin).length) });
  expect(flying).toBe(0);
  expect(sand.pieces).toEqual([]);
});

test('a cut through the middle of what a castle hides is told when its face is bare', () => {
  const sees = (n: number, aside: number) => {
    const sand = castle(wholeOf(n));
    const at = sand.castle.hides[0] + aside;
    for (let x = at; x > -92; x -= 32) wishCut(sand, x);
    return settle(sand, stepSand, resting).some(({ what }) => what === 'middle');
  };
  for (let n = 0; n < 12; n++) expect([n, sees(n, 0)]).toEqual([n, true]);
  expect(sees(0, 18)).toBe(false);
});
