import { live, settle } from '../../shared/stage/live.testing';
import { FIRST, type Kept, KINDS, type MagnetEvent, type Magnets, newMagnets, trayOf } from './beads';
import { goOn, leaveMagnets, moveMagnets, recall, touchMagnets } from './hands';
import { LEAN } from './looks';
import { resting, stepMagnets } from './sim';
import { SOLIDS, shadowOf, solidAt } from './solids';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 620, still: false },
  { width: 412, height: 915, top: 88, bottom: 890, still: false },
];
const tray = (kept: Partial<Kept> = {}, window = 0) => newMagnets({ ...FIRST, ...kept }, trayOf(WINDOWS[window]));
const has = (events: MagnetEvent[], what: MagnetEvent['what']) => events.some((event) => event.what === what);
const seen = ({ x, y, z }: { x: number; y: number; z: number }) => [x, y * LEAN - z * Math.sqrt(1 - LEAN * LEAN)] as const;

/** A finger goes from one loose bead to the next, as a person would. */
function gather(world: Magnets, seconds: number, rate = 60) {
  const [x, y] = seen(world.chain[0]);
  touchMagnets(world, 1, x, y);
  const at = { x, y };
  const events = live(world, stepMagnets, seconds, {
    rate,
    each: () => {
      let near = 1e9;
      let to = [at.x, at.y] as const;
      for (const bead of world.beads) {
        const [bx, by] = seen(bead);
        const far = Math.hypot(bx - at.x, by - at.y);
        if (bead.at >= 0 || far >= near) continue;
        near = far;
        to = [bx, by];
      }
      const step = Math.min(1, 420 / rate / (near || 1));
      at.x += step * (to[0] - at.x);
      at.y += step * (to[1] - at.y);
      moveMagnets(world, 1, at.x, at.y);
    },
  });
  leaveMagnets(world, 1);
  return [...events, ...live(world, stepMagnets, 1 / rate, { rate })];
}

test.each([30, 60, 120])('all sixty leap onto the chain, and it never stretches, at %i frames a second', (rate) => {
  for (const window of WINDOWS.keys()) {
    const world = tray({}, window);
    const events = gather(world, 40, rate);
    expect(world.chain).toHaveLength(60);
    expect(events.filter(({ what }) => what === 'tick').length).toBeGreaterThan(58);
    world.chain.slice(1).forEach((bead, n) => {
      const before = world.chain[n];
      expect(Math.hypot(bead.x - before.x, bead.y - before.y)).toBeLessThan(2.2 * world.tray.radius);
    });
  }
});

test('whoever leads one end straight to the other closes the ring', () => {
  for (const seed of [1, 2, 3]) {
    const world = tray({ seed }, seed % 2);
    gather(world, 40);
    live(world, stepMagnets, 1);
    const { chain } = world;
    const [held, other] = seed < 3 ? [chain[0], chain[59]] : [chain[59], chain[0]];
    const [x, y] = seen(held);
    const at = { x, y };
    touchMagnets(world, 1, x, y);
    const events = live(world, stepMagnets, 5, {
      each: () => {
        const [tx, ty] = seen(other);
        const step = Math.min(1, 6 / Math.hypot(tx - at.x, ty - at.y));
        at.x += step * (tx - at.x);
        at.y += step * (ty - at.y);
        moveMagnets(world, 1, at.x, at.y);
      },
    });
    expect([seed, has(events, 'ring')]).toEqual([seed, true]);
  }
});

test('what hangs together is found so the next time', () => {
  const world = tray();
  const left = gather(world, 6).findLast(({ what }) => what === 'left');
  const again = tray(left?.kept);
  expect(again.chain).toHaveLength(world.chain.length);
  expect(again.chain.length).toBeGreaterThan(5);
  again.chain.forEach((bead, n) => {
    expect(Math.hypot(bead.x - world.chain[n].x, bead.y - world.chain[n].y)).toBeLessThan(3);
  });
});

test('each round has its end, and another begins', () => {
  const world = tray();
  for (const [round, kind] of KINDS.entries()) {
    expect(world.round).toBe(round);
    const events: MagnetEvent[] = [];
    for (let steps = 0; steps < 12 && world.round === round; steps++) {
      goOn(world);
      events.push(...settle(world, stepMagnets, resting, 40));
    }
    expect(has(events, kind === 'wheel' || kind === 'fountain' ? 'gone' : 'stands')).toBe(true);
    for (const { x, y } of world.beads) {
      expect(x).toBeGreaterThan(world.tray.left);
      expect(x).toBeLessThan(world.tray.right);
      expect(y).toBeGreaterThan(world.tray.far);
      expect(y).toBeLessThan(world.tray.near);
    }
  }
  expect(world.made).toBe(4);
});

test('below the tray, a finger brings beads to the red one; and all shy ones can be caught', () => {
  const herd = tray({ round: 2 });
  const [head] = herd.chain;
  const [hx, hy] = seen(head);
  for (let n = 0; n < 8; n++) {
    const turn = (n * Math.PI) / 4;
    touchMagnets(herd, 1, hx + 100 * Math.cos(turn), hy + 80 * Math.sin(turn));
    live(herd, stepMagnets, 1.4, {
      each: (seconds) => {
        const out = 100 * Math.max(0, 1 - seconds);
        moveMagnets(herd, 1, hx + out * Math.cos(turn), hy + 0.8 * out * Math.sin(turn));
      },
    });
    leaveMagnets(herd, 1);
  }
  expect(herd.chain.length).toBeGreaterThan(8);
  const tail = tray({ round: 4 });
  expect(tail.beads.filter(({ shy }) => shy)).toHaveLength(59);
  gather(tail, 90);
  expect(tail.chain.length).toBeGreaterThan(40);
});

test('the tray remembers each of its figures', () => {
  for (let n = 0; n < SOLIDS.length; n++) {
    const world = tray({ seed: n });
    recall(world, shadowOf(solidAt(n)));
    expect(world.pulls.length).toBeGreaterThan(11);
    settle(world, stepMagnets, resting, 40);
    expect(world.chain).toHaveLength(1);
    const near = world.pulls.filter(({ bead, x, y }) => Math.hypot(bead.x - x, bead.y - y) < 3 * world.tray.radius);
    expect(near.length).toBeGreaterThan(0.7 * world.pulls.length);
  }
});
