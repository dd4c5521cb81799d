/*
 * Drives the easel and the shelf through whole gestures, without a real canvas, and compares the
 * events, the counts of pictures and the places of dabs that come out. Touches go into the easel
 * in points; its steps and lifted fingers call a mocked water that records each dab and hands back
 * an empty picture. What the easel reports waits in its queue until a test empties it. One test
 * feeds such events by hand to the play instead.
 */
import type { SkImage } from '@shopify/react-native-skia';
import { placesIn } from './places';
import { type Kept, NEW, NO_STEPS, newPlay, type Steps } from './play';
import type { Dab } from './sheet';
import { hangUp, layOn, leaveSheet, moveOnSheet, newEasel, resting, type SheetEvent, stepBack, stepSheet, touchSheet } from './sim';
import type { Moment } from './water';

/**
 * Moments that the water made and nobody freed yet. The sheet that is laid on is not among them,
 * since it does not come from a run. Jest lifts its mocks above the imports, and lets their
 * factories use outer variables only if their names begin with mock.
 */
const mockLive = new Set<object>();
const mockDabs: (Dab | undefined)[] = [];
jest.mock('@/kit/canvas/pool', () => ({ newPool: () => ({ dispose() {} }) }));
jest.mock('./water', () => ({
  runOn: (_pool: unknown, _from: unknown, _fibres: unknown, dabs: (Dab | undefined)[]): Moment => {
    mockDabs.push(...dabs);
    const sheet = { makeNonTextureImage: () => ({ dispose() {} }) } as unknown as SkImage;
    const moment = { sheet, seen: sheet };
    mockLive.add(moment);
    return moment;
  },
  copyOf: (sheet: SkImage) => sheet.makeNonTextureImage(),
  freeMoment: (moment: Moment) => mockLive.delete(moment),
}));
jest.mock('./pack', () => ({
  // Yields once before it is done, so a sheet can still be half packed when the next event comes.
  *packSheet() {
    yield;
    return 'packed';
  },
  unpackSheet: (text: string) => text,
}));

const image = { makeNonTextureImage: () => ({ dispose() {} }), dispose() {} } as unknown as SkImage;

function open() {
  mockLive.clear();
  const easel = newEasel({ x: 0, y: 0, cell: 3, line: { x: 40, y: 50, cell: 2.4 } }, { tool: 'colour', colour: 1, size: 1 });
  layOn(easel, image, image, false);
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) stepSheet(easel, 1 / 60);
  };
  // Takes the events out of the queue, so each call tells only what happened since the last one.
  const heard = () => easel.events.splice(0).map(({ what }) => what);
  const stroke = (seconds = 0.3) => {
    touchSheet(easel, 1, 100, 100);
    live(seconds / 2);
    moveOnSheet(easel, 1, 200, 120);
    live(seconds / 2);
    leaveSheet(easel, 1);
  };
  return { easel, live, heard, stroke };
}

test('a stroke dries by itself, is kept on the way, and then nothing moves', () => {
  const { easel, live, heard, stroke } = open();
  expect(resting(easel)).toBe(true);
  stroke();
  live(1);
  // Lifting the finger sets the clock for keeping to 2.85 of 3 seconds, so the picture follows
  // soon after the stroke and no second one fits into this second.
  expect(heard()).toEqual(['touched', 'wet', 'keep']);
  // A full cell counts as wet for 78 seconds at most, so 90 are enough whatever the brush poured.
  live(90);
  expect(heard().slice(-2)).toEqual(['dried', 'keep']);
  expect(resting(easel)).toBe(true);
});

test('a tap that is shorter than a frame leaves its drop, and what is done to a dry sheet is kept as well', () => {
  const { easel, heard } = open();
  touchSheet(easel, 1, 50, 50);
  // No step came between, so the hand has no dab yet: leaving has to run one itself.
  leaveSheet(easel, 1);
  // Wetness is 78 times the water poured, so this asks for more than about 0.38 of a full cell.
  expect(easel.wet).toBeGreaterThan(30);
  const dry = open();
  dry.easel.tool = 'salt';
  dry.stroke();
  expect(dry.heard()).toContain('keep');
  expect(heard()).toContain('wet');
});

test('a stroke that begins beside the sheet paints as soon as it is on it', () => {
  const { easel, heard } = open();
  touchSheet(easel, 1, -40, 100);
  moveOnSheet(easel, 1, -20, 100);
  expect(heard()).toEqual([]);
  // 10 points are column 3.3 at 3 points a cell; -20 was column -6.7, beyond the margin of 3
  // cells.
  moveOnSheet(easel, 1, 10, 100);
  moveOnSheet(easel, 1, 60, 100);
  expect(easel.hands).toHaveLength(1);
  leaveSheet(easel, 1);
  expect(heard().slice(0, 2)).toEqual(['touched', 'wet']);
  // Leaving forgets the waiting finger, so the later move with the same id must not begin a
  // stroke.
  touchSheet(easel, 1, -40, 100);
  leaveSheet(easel, 1);
  moveOnSheet(easel, 1, 60, 100);
  expect(easel.hands).toEqual([]);
});

test('two fingers that come together lean the sheet, or take the last touch back, and never paint', () => {
  const { easel, live, heard, stroke } = open();
  stroke();
  live(1);
  heard();
  const before = easel.past.length;
  // Without a way the fingers count as a tap, which takes the earlier stroke back. With 60 points
  // both move 20 cells, past the 4 that make it a lean: the water then feels up to 20 / 30, about
  // 0.67, and no further step is lost.
  for (const way of [0, 60]) {
    touchSheet(easel, 1, 100, 100);
    live(0.05);
    touchSheet(easel, 2, 180, 100);
    for (const id of [1, 2]) moveOnSheet(easel, id, 100 + 80 * (id - 1) + way, 100);
    live(0.5);
    expect(easel.lean[0] > 0.3).toBe(way > 0);
    for (const id of [1, 2]) leaveSheet(easel, id);
    expect(easel.past.length).toBe(before - 1);
    expect(heard().filter((what) => what === 'back')).toHaveLength(way ? 0 : 1);
  }
});

test('twenty touches can be taken back, and no more pictures than those stay in memory', () => {
  const { easel, live, stroke } = open();
  for (let n = 0; n < 50; n++) {
    stroke();
    live(0.2);
  }
  expect(easel.past).toHaveLength(20);
  // Twenty to go back to, and the one that is seen.
  expect(mockLive.size).toBeLessThanOrEqual(21);
  for (let n = 0; n < 21; n++) stepBack(easel);
  expect(easel.events.filter((event) => event.what === 'back' && event.here)).toHaveLength(20);
  expect(mockLive.size).toBe(1);
});

test('after the game was closed, steps back go on from the sheets that were kept', () => {
  let [kept, steps]: [Kept, Steps] = [NEW, NO_STEPS];
  let laid: unknown;
  const visit = () =>
    newPlay(kept, steps, {
      onLay: (sheet) => {
        laid = sheet;
      },
      onKeep: (now) => {
        kept = now;
      },
      onSteps: (now) => {
        steps = now;
      },
    });
  const touched = (colour: number): SheetEvent => ({ what: 'touched', tool: 'colour', colour, damp: false });
  const first = visit();
  first.hear(touched(3));
  first.hear({ what: 'keep', image, wet: true });
  // This touch first ends the packing, so the step it records already holds the packed sheet with
  // colour 3.
  first.hear(touched(5));
  expect(kept.works[0].colours).toEqual([3, 5]);

  // A new play knows only what the callbacks handed out, as after a restart.
  const second = visit();
  second.hear({ what: 'back', here: false });
  expect([laid, kept.works[0].colours]).toEqual(['packed', [3]]);
  second.hear({ what: 'back', here: false });
  expect([laid, kept.works[0].colours]).toEqual(['', []]);
  second.hear({ what: 'back', here: false });
  expect(steps.steps).toEqual([]);
});

test.each([
  { window: 'a small phone', width: 360, height: 640 },
  { window: 'a wide tablet', width: 1280, height: 800 },
])('on $window colour lies where the finger was', ({ width, height }) => {
  const places = placesIn({ width, height, top: 60, bottom: height - 10, still: false });
  const easel = newEasel(places, { tool: 'colour', colour: 1, size: 1 });
  layOn(easel, image, image, false);
  // Laying a sheet on already ran two empty steps, and earlier tests left their dabs here.
  mockDabs.length = 0;
  const at = (col: number, row: number) => [places.x + col * places.cell, places.y + row * places.cell] as const;
  touchSheet(easel, 1, ...at(20, 90));
  for (let n = 1; n <= 40; n++) {
    moveOnSheet(easel, 1, ...at(20 + 2 * n, 90 - n));
    stepSheet(easel, 1 / 60);
  }
  leaveSheet(easel, 1);
  const ways = mockDabs.flatMap((dab) => (dab?.radius ? [dab.way] : []));
  const [fromX, fromY] = ways[0];
  const [, , toX, toY] = ways[ways.length - 1];
  expect([fromX, fromY].map(Math.round)).toEqual([20, 90]);
  // The last move ends at column 20 + 2 * 40 = 100 and row 90 - 40 = 50.
  expect(Math.hypot(toX - 100, toY - 50)).toBeLessThan(4);
});

test('on the line a sheet dries quickly, and a touch takes it down without painting', () => {
  const { easel, live, heard, stroke } = open();
  stroke();
  live(1);
  heard();
  hangUp(easel, []);
  // Drying goes six times as fast here: 78 / 6 = 13 seconds at most, after the 1.1 that the way up
  // takes.
  live(20);
  expect(heard().filter((what) => what !== 'keep')).toEqual(['lifted', 'hangs', 'dried']);
  expect(resting(easel)).toBe(true);
  // The touch only takes the sheet down and makes no hand, so the rest of this stroke finds
  // nothing to move.
  stroke();
  live(3);
  expect(heard()).toEqual(['down']);
  expect([easel.up, resting(easel)]).toEqual([0, true]);
});
