import { live, settle } from '../../shared/stage/live.testing';
import { FINDS } from './finds';
import { placeMetal } from './place';
import {
  FIRST,
  helpMetal,
  KEY,
  type Kept,
  leaveMetal,
  type Metal,
  type MetalEvent,
  moveMetal,
  newMetal,
  restingMetal,
  stepMetal,
  touchMetal,
} from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 600, still: false },
  { width: 840, height: 600, top: 60, bottom: 560, still: true },
];
const keptOf = (kept: Kept, events: MetalEvent[]): Kept =>
  Object.assign({ ...kept }, ...events.flatMap((event) => (event.what === 'kept' ? event.kept : [])));

/** To and fro, all the way down the find. */
function rub(metal: Metal, rate = 60) {
  const { x, y, scale } = metal.place;
  const at = (t: number) => [x + scale * (54 + 160 * Math.sin(9 * t)), y + scale * (-100 + 70 * t)] as const;
  touchMetal(metal, 1, ...at(0));
  const events = live(metal, stepMetal, 6, { rate, each: (t) => moveMetal(metal, 1, ...at(t)) });
  leaveMetal(metal, 1);
  return [...events, ...live(metal, stepMetal, 0.2, { rate })];
}

test.each([30, 60, 120])('at %i steps a second as much rust comes off, and its dust lies on the plate', (rate) => {
  const metal = newMetal(FIRST, placeMetal(ROOMS[0]));
  rub(metal, rate);
  expect(metal.rusty).toBeGreaterThan(0.05);
  expect(metal.rusty).toBeLessThan(0.3);
  settle(metal, stepMetal, restingMetal, 30, rate);
  for (const { y, state } of metal.grains) expect([state, y > 280 && y < 370]).toEqual(['lies', true]);
});

test.each(FINDS.map(({ name }, round) => ({ name, round })))(
  'a rubbed $name works again, and its key opens the next drawer',
  ({ round }) => {
    for (const room of ROOMS) {
      const place = placeMetal(room);
      let kept: Kept = { ...FIRST, round };
      let metal = newMetal(kept, place, room.still);
      const heard = new Set<MetalEvent['what']>();
      for (let n = 0; n < 36 && metal.done < 0; n++) {
        const events = rub(metal);
        for (const { what } of events) heard.add(what);
        kept = keptOf(kept, events);
        if (n === 1 && metal.done < 0) metal = newMetal(kept, place, room.still); // a call comes in between
      }
      for (const { what } of live(metal, stepMetal, 8)) heard.add(what);
      for (let n = 0; n < 3; n++) {
        touchMetal(metal, 2, place.x + place.scale * KEY.x, place.y + place.scale * KEY.y);
        leaveMetal(metal, 2);
      }
      for (const { what } of live(metal, stepMetal, 3)) heard.add(what);
      expect([...heard]).toEqual(expect.arrayContaining(['rub', 'bare', 'bright', 'works', 'key', 'scrape', 'fits', 'next']));
    }
  },
);

test.each([
  { when: 'rusty, is stuck', rust: 1, from: 0, to: 0.6 },
  { when: 'bare, runs on', rust: 0, from: 1.5, to: 13 },
])('a fan that is pushed round and $when, and a finger that then holds still goes on polishing', ({ rust, from, to }) => {
  const metal = newMetal({ ...FIRST, round: FINDS.findIndex(({ deed }) => deed === 'blows') }, placeMetal(ROOMS[0]));
  metal.rust.fill(rust);
  metal.rusty = rust;
  const { x, y, scale } = metal.place;
  const [hx, hy] = metal.find.hook ?? [0, 0];
  const at = (t: number) => [x + scale * (hx + 80 * Math.cos(4 * t)), y + scale * (hy + 80 * Math.sin(4 * t))] as const;
  touchMetal(metal, 1, ...at(0));
  live(metal, stepMetal, 0.7, { each: (t) => moveMetal(metal, 1, ...at(t)) });
  const shine = () => metal.shine.reduce((sum, one) => sum + one, 0);
  const before = shine();
  live(metal, stepMetal, 1);
  expect(metal.sway.speed).toBeGreaterThanOrEqual(from);
  expect(metal.sway.speed).toBeLessThan(to);
  expect(shine() > before + 20).toBe(rust === 0);
});

const findOf = (deed: string) => newMetal({ ...FIRST, round: FINDS.findIndex((find) => find.deed === deed) }, placeMetal(ROOMS[0]));
const onIt = ({ place }: Metal, x: number, y: number) => [place.x + x * place.scale, place.y + y * place.scale] as const;

test('a gong loses its rust to blows alone, and bells to swinging', () => {
  const gong = findOf('booms');
  for (let n = 0; n < 14; n++) {
    touchMetal(gong, n, ...onIt(gong, 54 + 80 * Math.sin(2.4 * n), 142 + 80 * Math.cos(2.4 * n)));
    leaveMetal(gong, n);
    live(gong, stepMetal, 0.5);
  }
  expect(gong.rusty).toBeLessThan(0.25);
  expect(gong.bright).toBe(0);

  const bells = findOf('jingles');
  for (let n = 0; n < 8; n++) {
    bells.sway.speed = 2.6;
    live(bells, stepMetal, 1.2);
  }
  expect(bells.rusty).toBeLessThan(0.4);
});

test.each([
  { deed: 'opens', rust: 1, says: 'oil' },
  { deed: 'mirrors', rust: 0, says: 'breath' },
])('a finger that rests first does more with its next strokes: $says', ({ deed, rust, says }) => {
  const [dry, wet] = [false, true].map((rests) => {
    const metal = findOf(deed);
    metal.rust.fill(rust);
    const at = (t: number) => onIt(metal, 54 + 50 * Math.sin(9 * t), 230);
    touchMetal(metal, 1, ...at(0));
    const heard = rests ? live(metal, stepMetal, 1.5).map(({ what }) => what) : [];
    expect(heard.includes(says as never)).toBe(rests);
    live(metal, stepMetal, 1, { each: (t) => moveMetal(metal, 1, ...at(t)) });
    return metal.shine.reduce((sum, one, n) => sum + one + 1 - metal.rust[n], 0) - (rust ? 0 : metal.rust.length);
  });
  expect(wet).toBeGreaterThan(1.4 * dry);
});

test('what is left in a corner shimmers, then goes by itself', () => {
  const metal = newMetal({ ...FIRST, round: 1 }, placeMetal(ROOMS[0]));
  // everything but the ring that it hangs from
  for (let n = 0; n < metal.solid.length; n++) {
    if (n < 11 * 44) continue;
    metal.rust[n] = 0;
    metal.shine[n] = 0.95;
  }
  const { x, y, scale } = metal.place;
  touchMetal(metal, 1, x + 54 * scale, y + 150 * scale);
  live(metal, stepMetal, 0.5, { each: (t) => moveMetal(metal, 1, x + (54 + 60 * t) * scale, y + 150 * scale) });
  leaveMetal(metal, 1);
  live(metal, stepMetal, 1);
  expect([metal.done, metal.hint !== undefined]).toEqual([-1, true]);
  expect(live(metal, stepMetal, 8).some(({ what }) => what === 'bright')).toBe(true);
});

test('the second rub shows metal, and a return finds it as it was', () => {
  const place = placeMetal(ROOMS[0]);
  const metal = newMetal(FIRST, place);
  const { x, y, scale } = place;
  const events = [1, 2].flatMap((id) => {
    touchMetal(metal, id, x - 40 * scale, y + 10 * scale);
    const seen = live(metal, stepMetal, 0.6, { each: (t) => moveMetal(metal, id, x + (220 * t - 40) * scale, y + (10 + 60 * t) * scale) });
    leaveMetal(metal, id);
    return [...seen, ...live(metal, stepMetal, 0.1)];
  });
  expect(Math.min(...metal.rust.filter((_, n) => metal.solid[n]))).toBeLessThan(0.15);
  const again = newMetal(keptOf(FIRST, events), place);
  const away = metal.rust.reduce((sum, rust, n) => sum + Math.abs(rust - again.rust[n]), 0);
  expect(away / metal.rust.length).toBeLessThan(0.03);
});

test('a helping hand does it too; what can’t be read begins anew', () => {
  const broken = { round: 'x', coat: 9, done: null } as unknown as Kept;
  const metal = newMetal(broken, placeMetal(ROOMS[0]));
  expect(metal.rusty).toBe(1);
  for (let n = 0; n < 14 && metal.done < 0; n++) {
    helpMetal(metal);
    live(metal, stepMetal, 1);
  }
  live(metal, stepMetal, 8);
  for (let n = 0; n < 3; n++) helpMetal(metal);
  expect(live(metal, stepMetal, 3).some(({ what }) => what === 'next')).toBe(true);
});

test('what hangs on the wall still works, and the dust makes room for the key', () => {
  const place = placeMetal(ROOMS[0]);
  for (const round of [3, FINDS.length]) {
    const metal = newMetal({ ...FIRST, round }, place);
    const heard = new Set<string>();
    for (let y = -190; y < -110; y += 22) {
      for (let x = -136; x < 96; x += 15) {
        touchMetal(metal, 1, place.x + x * place.scale, place.y + y * place.scale);
        leaveMetal(metal, 1);
        const { since, ...at } = metal.heard;
        if (since === 0) heard.add(JSON.stringify(at));
      }
    }
    expect(heard.size).toBe(round);
    expect(metal.rusty).toBe(1);
  }
  const metal = newMetal(FIRST, place);
  while (metal.done < 0) {
    helpMetal(metal);
    live(metal, stepMetal, 0.5);
  }
  const near = () => metal.grains.filter(({ x, y }) => Math.hypot(x - KEY.x, 2 * (y - KEY.y)) < 50).length;
  for (let n = 0; n < 40; n++)
    metal.grains.push({ x: KEY.x + 2 * (n - 20), y: KEY.y - 12, vx: 0, vy: 0, size: 1, state: 'lies', red: 0.5 });
  const before = near();
  live(metal, stepMetal, 8);
  expect(near()).toBeLessThan(0.3 * before);
});

test('wide strokes from beside it polish narrow things too', () => {
  for (const deed of ['ticks', 'jingles', 'rings']) {
    const metal = findOf(deed);
    const { x, y, scale } = metal.place;
    for (let pass = 0; pass < 4 && metal.done < 0; pass++) {
      for (let row = -110; row < 360 && metal.done < 0; row += 24) {
        const at = (t: number) => [x + scale * (54 + 165 * Math.cos(8 * t)), y + scale * (row + 12 * t)] as const;
        touchMetal(metal, 1, ...at(0));
        live(metal, stepMetal, 0.8, { each: (t) => moveMetal(metal, 1, ...at(t)) });
        leaveMetal(metal, 1);
      }
    }
    expect(metal.done).toBeGreaterThanOrEqual(0);
  }
});
