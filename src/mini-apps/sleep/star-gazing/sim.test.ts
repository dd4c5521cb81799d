import { project } from './projection';
import { basisOf, drag, endDrag, glideTo, newSky, pinch, type Sky, starAt, startDrag, startPinch, stepSky, tapSky, tonightRa } from './sim';
import { HOUR, STARS } from './sky';

const AREA = { width: 400, height: 800 };
const star = (name: string) => STARS.findIndex((one) => one.name === name);

function placeOf(sky: Sky, name: string) {
  const at = [0, 0, 0];
  const { x, y, z } = STARS[star(name)];
  project(basisOf(sky, AREA), x, y, z, at);
  return at;
}

function live(sky: Sky, seconds: number, rate = 60) {
  for (let frame = 0; frame < seconds * rate; frame++) stepSky(sky, 1 / rate, AREA, () => 0.5);
}

/** Looks at Orion. */
const winter = () => Object.assign(newSky(6 * HOUR), { dec: 0 });

test.each([
  { when: 'at noon in the year 2000, at Greenwich', now: Date.UTC(2000, 0, 1, 12), east: 0, hours: 18.697374558 },
  { when: 'at New Year 2024, at Greenwich', now: Date.UTC(2024, 0, 1), east: 0, hours: 6.6768 },
  { when: 'one hour further east', now: Date.UTC(2024, 0, 1), east: 60, hours: 7.6768 },
  { when: 'in a year before, far west', now: Date.UTC(1999, 5, 1), east: -600, hours: 6.6026 },
])('what is overhead $when', ({ now, east, hours }) => {
  expect(tonightRa(now, east) / HOUR).toBeCloseTo(hours, 3);
});

test('stars stand where they belong on the screen, and a finger finds them', () => {
  const sky = winter();
  for (const [name, x, y] of [
    ['Sirius', 116.9, 495.6],
    ['Betelgeuse', 209.1, 312.3],
  ] as const) {
    const at = placeOf(sky, name);
    expect(at[0]).toBeCloseTo(x, 1);
    expect(at[1]).toBeCloseTo(y, 1);
  }
  expect(starAt(sky, 116.9, 495.6 - 46, AREA)).toBe(star('Sirius'));
  expect(starAt(sky, 330, 560, AREA)).toBe(-1);
});

test('a drag and a pinch together never make the sky jump', () => {
  const sky = winter();
  const path: number[][] = [];
  startDrag(sky, 9, 4); // known to drag after the first few points
  for (let step = 1; step <= 60; step++) {
    if (step === 20) startPinch(sky);
    if (step >= 20) pinch(sky, 1 + (step - 20) / 40);
    if (step === 40) startPinch(sky); // a third finger
    if (step >= 40) pinch(sky, 1);
    drag(sky, 9 + step, 4 + step, AREA);
    path.push(placeOf(sky, 'Betelgeuse'));
  }
  const jumps = path.slice(1).map(([x, y], i) => Math.hypot(x - path[i][0], y - path[i][1]));
  expect(Math.max(...jumps)).toBeLessThan(8);
  expect(sky.zoom).toBe(1.5);
  pinch(sky, 9);
  expect(sky.zoom).toBe(3.2);
});

test('the sky follows the finger, coasts and comes to rest, as far on any phone', () => {
  const flung = [30, 120].map((rate) => {
    const sky = winter();
    startDrag(sky, 0, 0);
    drag(sky, 50, 0, AREA);
    expect(placeOf(sky, 'Alnilam')[0]).toBeCloseTo(placeOf(winter(), 'Alnilam')[0] + 50, 0);
    const { ra } = sky;
    endDrag(sky, 1200, 0);
    live(sky, 2, rate);
    expect(sky.flingX).toBe(0);
    return (sky.ra - ra) * (400 / 0.93);
  });
  expect(flung[0]).toBeCloseTo(200, -1);
  expect(flung[1]).toBeCloseTo(flung[0], 0);

  const sky = winter();
  startDrag(sky, 0, 0);
  drag(sky, 0, 5000, AREA);
  expect(sky.dec).toBe(1.45);
});

test('it flies the shorter way, to where the sky will have turned', () => {
  const sky = Object.assign(newSky(23 * HOUR), { drift: 0.5 });
  glideTo(sky, -3, 2, 1.35, 1.6);
  live(sky, 0.8);
  expect(sky.zoom).toBeCloseTo(1.175, 1);
  live(sky, 1);
  expect(sky).toMatchObject({ dec: 1.4, zoom: 1.35, glide: undefined });
  expect(Math.abs(sky.ra - 23 * HOUR)).toBeLessThan(Math.PI);
  expect(Math.cos(sky.ra + 0.5 + 3)).toBeCloseTo(1, 6);
});

test('a shooting star comes after six seconds, then every 7 to 19, and takes a wish', () => {
  const sky = winter();
  live(sky, 5.9);
  expect(sky.age).toBeGreaterThan(sky.life);
  live(sky, 0.3);
  expect(sky.age).toBeLessThan(0.3);
  const [x, y] = [sky.sx + sky.vx * sky.age, sky.sy + sky.vy * sky.age];
  tapSky(sky, x, y + 50, AREA);
  tapSky(sky, x, y, AREA);
  expect(sky.events).toEqual([{ what: 'wish' }, { what: 'wish' }]);
  live(sky, 12.5);
  expect(sky.age).toBeGreaterThan(12);
  live(sky, 1);
  expect(sky.age).toBeLessThan(1);
});

test('a tap chooses a star, and one low in the sky comes up above its card', () => {
  const sky = winter();
  const [x, y] = placeOf(sky, 'Betelgeuse');
  tapSky(sky, x, y, AREA);
  expect(sky.glide).toBeUndefined();
  tapSky(sky, 116.9, 495.6, AREA);
  tapSky(sky, 200, 0.89 * 800, AREA); // in the trees
  tapSky(sky, 330, 560, AREA);
  expect(sky.events).toEqual([{ what: 'star', i: star('Betelgeuse') }, { what: 'star', i: star('Sirius') }, { what: 'nothing' }]);
  live(sky, 1);
  expect(placeOf(sky, 'Sirius')[0]).toBeCloseTo(200, 3);
  expect(placeOf(sky, 'Sirius')[1]).toBeCloseTo(270, 3);
});
