import type { SkImage } from '@shopify/react-native-skia';
import { type Kept, NEW, NO_STEPS, newPlay, type Steps } from './play';
import { layOn, leaveSheet, moveOnSheet, newEasel, resting, type SheetEvent, stepBack, stepSheet, touchSheet } from './sim';
import type { Moment } from './water';

const mockLive = new Set<object>();
jest.mock('./pool', () => ({ newPool: () => ({ dispose() {} }) }));
jest.mock('./water', () => ({
  runOn: (): Moment => {
    const sheet = { makeNonTextureImage: () => ({ dispose() {} }) } as unknown as SkImage;
    const moment = { sheet, seen: sheet };
    mockLive.add(moment);
    return moment;
  },
  copyOf: (sheet: SkImage) => sheet.makeNonTextureImage(),
  freeMoment: (moment: Moment) => mockLive.delete(moment),
}));
jest.mock('./pack', () => ({ packSheet: () => 'packed', unpackSheet: (text: string) => text }));

const image = { makeNonTextureImage: () => ({ dispose() {} }), dispose() {} } as unknown as SkImage;

function open() {
  mockLive.clear();
  const easel = newEasel({ x: 0, y: 0, cell: 3 }, { tool: 'colour', colour: 1, size: 1 });
  layOn(easel, image, image, false);
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) stepSheet(easel, 1 / 60);
  };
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
  expect(heard()).toEqual(['touched', 'wet', 'keep']);
  live(90);
  expect(heard().slice(-2)).toEqual(['dried', 'keep']);
  expect(resting(easel)).toBe(true);
});

test('a tap that is shorter than a frame leaves its drop, and what is done to a dry sheet is kept as well', () => {
  const { easel, heard } = open();
  touchSheet(easel, 1, 50, 50);
  leaveSheet(easel, 1);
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
  moveOnSheet(easel, 1, 10, 100);
  moveOnSheet(easel, 1, 60, 100);
  expect(easel.hands).toHaveLength(1);
  leaveSheet(easel, 1);
  expect(heard().slice(0, 2)).toEqual(['touched', 'wet']);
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
  first.hear(touched(5));
  expect(kept.works[0].colours).toEqual([3, 5]);

  const second = visit();
  second.hear({ what: 'back', here: false });
  expect([laid, kept.works[0].colours]).toEqual(['packed', [3]]);
  second.hear({ what: 'back', here: false });
  expect([laid, kept.works[0].colours]).toEqual(['', []]);
  second.hear({ what: 'back', here: false });
  expect(steps.steps).toEqual([]);
});
