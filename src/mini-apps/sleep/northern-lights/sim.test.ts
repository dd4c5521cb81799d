import { type Aurora, coloursOf, letGo, newAurora, PALETTES, slide, stepAurora, touch } from './sim';

const AREA = { width: 400, height: 800 };

/** Lets time pass at 60 frames a second. */
function live(aurora: Aurora, seconds: number, each?: () => void) {
  for (let frame = 0; frame < seconds * 60; frame++) {
    stepAurora(aurora, 1 / 60, AREA, () => 0.5);
    each?.();
  }
}

const happened = ({ events }: Aurora) => events.map((event) => (event.what === 'chime' ? event.column : event.what));

test.each([
  { t: 48, palette: 0, evolve: true, is: 0 },
  { t: 70, palette: 0, evolve: true, is: 1 },
  { t: 70, palette: 3, evolve: true, is: 0 },
  { t: 900, palette: 2, evolve: false, is: 2 },
])('after $t s from palette $palette the sky has the colours of $is', ({ is, ...now }) => {
  const { a, b } = coloursOf(now);
  for (let c = 0; c < 3; c++) {
    expect(a[c]).toBeCloseTo(PALETTES[is].a[c]);
    expect(b[c]).toBeCloseTo(PALETTES[is].b[c]);
  }
});

test('each column of the sky rings once as a finger slides over it', () => {
  const aurora = newAurora();
  live(aurora, 1);
  touch(aurora, 1, 199, 200);
  live(aurora, 1);
  expect(happened(aurora)).toEqual([]);
  for (const x of [199, 190, 200, 450, 440]) {
    slide(aurora, 1, x, 200, AREA);
    live(aurora, 0.2);
  }
  expect(happened(aurora)).toEqual([3, 4, 7]);
  slide(aurora, 1, 10, 200, AREA);
  slide(aurora, 1, 100, 200, AREA); // too soon
  live(aurora, 0.2);
  slide(aurora, 1, 100, 500, AREA); // on the lake
  slide(aurora, 2, 100, 200, AREA); // another finger
  expect(happened(aurora)).toEqual([3, 4, 7, 0]);
});

test.each([
  { what: 'a tap on the lake', y: 600, to: 605, ripples: true },
  { what: 'a slide on the lake', y: 600, to: 620, ripples: false },
  { what: 'a tap on the sky', y: 300, to: 300, ripples: false },
  { what: 'a tap on the snow', y: 700, to: 700, ripples: false },
  { what: 'a finger that the system takes', y: 600, to: 600, taken: true, ripples: false },
])('$what', ({ y, to, taken, ripples }) => {
  const aurora = { ...newAurora(), shimmer: false };
  touch(aurora, 1, 100, y);
  if (to !== y) slide(aurora, 1, 100, to, AREA);
  letGo(aurora, 1, AREA, taken);
  expect(happened(aurora)).toEqual(ripples ? ['ripple'] : []);
  expect(aurora.ripple.age).toBe(ripples ? 0 : 99);
});

test('the lights come to a finger, and forget it', () => {
  const aurora = newAurora();
  touch(aurora, 1, 100, 200);
  live(aurora, 0.5);
  expect(aurora.pull).toBeCloseTo(1);
  slide(aurora, 1, 300, 250, AREA);
  live(aurora, 1);
  expect(aurora.bend.x).toBeCloseTo(300, 0);
  letGo(aurora, 1, AREA);
  live(aurora, 1.3);
  expect(aurora.pull).toBeCloseTo(0.5);
  live(aurora, 1.4);
  expect(aurora).toMatchObject({ pull: 0, drag: 0 });
});

test('shooting stars fall now and then, at any speed of the night', () => {
  const aurora = { ...newAurora(), speed: 0.5 };
  const began: number[] = [];
  live(aurora, 60, () => aurora.star.age === 0 && began.push(Math.round(aurora.seconds)));
  expect(began).toEqual([8, 32, 56]);
  expect(aurora.t).toBeCloseTo(30);
  expect(aurora.star.vy).toBeGreaterThan(0);
});
