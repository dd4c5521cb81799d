import { type Grip, newSoft, type SoftBody, stepSoft } from './soft';

const ROOM = { half: 190, gravity: 1500 };

/** A disc of 24 points. */
const disc = (radius: number, x: number, y: number) =>
  newSoft(
    Array.from({ length: 24 }, (_, i) => [radius * Math.cos((i * Math.PI) / 12), radius * Math.sin((i * Math.PI) / 12)] as const),
    x,
    y,
    900,
    4,
  );

const sizeOf = ({ points }: SoftBody) =>
  points.reduce((sum, { x, y }, i) => {
    const next = points[(i + 1) % points.length];
    return sum + (x * next.y - next.x * y) / 2;
  }, 0);

function live(bodies: SoftBody[], grips: Grip[], seconds: number, fps = 60) {
  for (let frame = 0; frame < seconds * fps; frame++) stepSoft(bodies, grips, ROOM, 1 / fps);
}

test.each([30, 60, 120])('ten fingers that pull at once leave it whole, at %d frames a second', (fps) => {
  const body = disc(60, 0, -60);
  const grips = Array.from({ length: 10 }, (_, finger): Grip => {
    const shares = body.points.map((_, i) => (i === 2 * finger ? 1 : 0));
    return { body, shares, x: 400 * Math.cos(finger * 2.4), y: -300 + 400 * Math.sin(finger * 2.4), firm: 1500 };
  });
  live([body], grips, 4, fps);
  for (const { x, y } of body.points) expect(Math.hypot(x, y)).toBeLessThan(900);
  live([body], [], 6, fps);
  expect(sizeOf(body) / body.size).toBeCloseTo(1, 1);
  for (const { x, y } of body.points) expect(Math.abs(Math.hypot(x - body.x, y - body.y) - 60)).toBeLessThan(20);
});

test('what falls on another one lies beside or on it, not in it', () => {
  const bodies = [disc(60, 0, -60), disc(30, 8, -300), disc(40, -90, -200)];
  live(bodies, [], 12);
  for (const [i, one] of bodies.entries()) {
    expect(one.y).toBeLessThan(-20);
    for (const other of bodies.slice(i + 1)) {
      expect(Math.hypot(one.x - other.x, one.y - other.y)).toBeGreaterThan(
        0.85 * (Math.sqrt(one.size / Math.PI) + Math.sqrt(other.size / Math.PI)),
      );
    }
  }
});
