import { rng } from '@/kit/numbers/random';
import { type Ball, barsAlong, type Heap, isCalm, newHeap, stepHeap, stir, type Wall } from './balls';

const BOX: Wall[] = [
  { nx: -1, ny: 0, far: 150 },
  { nx: 1, ny: 0, far: 150 },
  { nx: 0, ny: 1, far: 0 },
];

const ball = (x: number, y: number, radius: number): Ball => ({ x, y, radius, vx: 0, vy: 0, turn: 0, spin: 0 });

const live = (heap: Heap, seconds: number, fps = 60) => {
  for (let frame = 0; frame < seconds * fps; frame++) stepHeap(heap, 1 / fps);
};

function poured(count: number, sizes: number[], fps = 60) {
  const rand = rng(count);
  const heap = newHeap<Ball>([], BOX);
  for (let n = 0; n < count; n++) {
    heap.balls.push(ball(200 * (rand() - 0.5), -500, sizes[Math.floor(rand() * sizes.length)]));
    stir(heap);
    live(heap, 0.6, fps);
  }
  return heap;
}

test.each([
  ['small ones', 60, [13, 18, 24], 60],
  ['large and small ones', 25, [13, 40, 60], 60],
  ['on a quick screen', 40, [13, 30], 120],
  ['on a slow phone', 40, [13, 30], 30],
])('%s: a heap comes to rest, and stays where it is even when it is stirred', (_, count, sizes, fps) => {
  const heap = poured(count, sizes, fps);
  live(heap, 5, fps);
  expect(isCalm(heap)).toBe(true);
  for (const [at, a] of heap.balls.entries()) {
    for (const { nx, ny, far } of BOX) expect(a.x * nx + a.y * ny + a.radius).toBeLessThan(far + 4);
    for (const b of heap.balls.slice(at + 1)) expect(Math.hypot(a.x - b.x, a.y - b.y)).toBeGreaterThan(a.radius + b.radius - 4);
  }

  const before = heap.balls.map(({ x, y }) => ({ x, y }));
  for (let again = 0; again < 10; again++) {
    stir(heap);
    live(heap, 0.5, fps);
  }
  for (const [at, { x, y }] of heap.balls.entries()) expect(Math.hypot(x - before[at].x, y - before[at].y)).toBeLessThan(0.5);
});

test('one that grows inside of a heap makes room for itself and shoots nobody away', () => {
  const heap = poured(30, [13, 24]);
  live(heap, 3);
  const low = heap.balls.reduce((lowest, one) => (one.y > lowest.y ? one : lowest));
  stir(heap);
  let fastest = 0;
  for (let frame = 0; frame < 120; frame++) {
    low.radius = Math.min(60, low.radius + 3);
    stepHeap(heap, 1 / 60);
    fastest = Math.max(fastest, ...heap.balls.map(({ vx, vy }) => Math.hypot(vx, vy)));
  }
  expect(fastest).toBeLessThan(500);
  expect(low.y).toBeLessThan(-56);
});

test('what slides along the ground begins to roll, and what falls tells how hard it met the ground', () => {
  const heap = newHeap([ball(-100, -220, 20)], [{ nx: 0, ny: 1, far: 0 }]);
  const [one] = heap.balls;
  one.vx = 100;
  let met = 0;
  for (let frame = 0; frame < 60; frame++) {
    stepHeap(heap, 1 / 60);
    for (const touch of heap.touches) met = Math.max(met, touch.met);
  }
  expect(met).toBeGreaterThan(700);
  expect(met).toBeLessThan(800);
  expect(one.spin * one.radius).toBeCloseTo(one.vx, 0);
  expect(one.vx).toBeGreaterThan(30);
});

test.each([30, 60, 120])('a box of bars, however it is turned, lets nobody out at %i frames a second', (fps) => {
  const turned = (x: number, y: number) => [x * Math.cos(0.5) - y * Math.sin(0.5), x * Math.sin(0.5) + y * Math.cos(0.5)];
  const corners = [turned(-90, -70), turned(90, -70), turned(90, 70), turned(-90, 70)].flat();
  const rand = rng(3);
  const balls = Array.from({ length: 12 }, () => ({ ...ball(0, 0, 12), vx: 3000 * (rand() - 0.5), vy: 3000 * (rand() - 0.5) }));
  const heap = newHeap(balls, [], { bars: barsAlong(corners, 5, true) });
  live(heap, 8, fps);
  expect(isCalm(heap)).toBe(true);
  for (const { x, y, radius } of balls) {
    const [across, down] = [x * Math.cos(0.5) + y * Math.sin(0.5), y * Math.cos(0.5) - x * Math.sin(0.5)];
    expect(Math.abs(across)).toBeLessThan(90 - 5 - radius + 4);
    expect(Math.abs(down)).toBeLessThan(70 - 5 - radius + 4);
  }
});

test('a ball rolls along bars as if they were one, falls off the last, and passes beside it', () => {
  const floors = [barsAlong([0, 0, 300, 0], 4), barsAlong([0, 0, 90, 0, 170, 0, 300, 0], 4)];
  const [whole, pieced] = floors.map((bars) => {
    const one = { ...ball(20, -24, 20), vx: 260 };
    const heap = newHeap([one], [{ nx: 0, ny: 1, far: 200 }], { bars });
    let highest = 0;
    for (let frame = 0; frame < 240; frame++) {
      stepHeap(heap, 1 / 60);
      highest = Math.min(highest, one.y);
    }
    expect(highest).toBeGreaterThan(-24.6);
    return one;
  });
  expect(whole.y).toBeCloseTo(180, 0);
  expect(whole.x).toBeGreaterThan(320);
  expect(Math.abs(whole.x - pieced.x)).toBeLessThan(12);
});

test('a lift takes along what lies on it', () => {
  const bars = barsAlong([-60, 0, 60, 0], 6);
  const heap = newHeap([ball(-20, -22, 16), ball(20, -22, 16)], [], { bars });
  live(heap, 1);
  for (const vy of [-150, 90]) {
    bars[0].vy = vy;
    stir(heap);
    live(heap, 1);
    for (const { y } of heap.balls) expect(Math.abs(bars[0].ay - 22 - y)).toBeLessThan(1);
  }
  expect(bars[0].ay).toBeCloseTo(-60, 0);
});
