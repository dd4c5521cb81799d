import { clamp, hash01 } from '@/kit/numbers/random';
import { SHOE } from './looks';

/** From where to where the shoe reaches, in points from its middle, in rows of eight points from the top. */
const ROWS = [
  [0, 0],
  [0, 0],
  [0, 0],
  [-148, -19],
  [-154, -11],
  [-157, -3],
  [-158, 15],
  [-160, 17],
  [-161, 37],
  [-162, 37],
  [-164, 60],
  [-165, 59],
  [-167, 82],
  [-168, 93],
  [-169, 113],
  [-170, 130],
  [-174, 141],
  [-176, 151],
  [-176, 158],
  [-176, 169],
  [-176, 174],
  [-176, 175],
  [-174, 175],
  [-165, 175],
  [-138, 175],
  [-91, 174],
  [-39, 170],
  [-4, 160],
  [32, 140],
  [75, 100],
  [0, 0],
  [0, 0],
  [0, 0],
];

export type Spot = { x: number; y: number };
/** A piece of dry mud: its middle, and its corners around that. */
export type Crust = Spot & { corners: Spot[]; reach: number; near: number[] };

export function onShoe(x: number, y: number) {
  'worklet';
  const row = Math.floor((y + SHOE.y) / 8);
  if (row < 0 || row >= ROWS.length) return false;
  if (y < -96 && x > -126 && x < -44) return false; // there the foot goes in
  return x > ROWS[row][0] && x < ROWS[row][1];
}

const STEP = 25;

/** Mud breaks where it is equally far from the middles of two pieces. */
export function crusts(seed: number): Crust[] {
  const middles: Spot[] = [];
  for (let row = 0; row * STEP < SHOE.height; row++) {
    for (let col = 0; col * STEP < SHOE.width; col++) {
      const own = seed + 31 * row + col;
      const x = (col + 0.5 * (row % 2) + 0.95 * hash01(own)) * STEP - SHOE.x;
      const y = (row + 0.95 * hash01(own + 900)) * STEP - SHOE.y;
      if (onShoe(x, y) || onShoe(x + 8, y - 8) || onShoe(x - 8, y - 8)) middles.push({ x, y });
    }
  }
  return middles.map((middle, own) => {
    let corners: Spot[] = [
      { x: -26, y: -26 },
      { x: 26, y: -26 },
      { x: 26, y: 26 },
      { x: -26, y: 26 },
    ];
    const near: number[] = [];
    middles.forEach((other, n) => {
      const dx = other.x - middle.x;
      const dy = other.y - middle.y;
      const far = dx * dx + dy * dy;
      if (n === own || far > 3600) return;
      if (far < 1700) near.push(n);
      const side = ({ x, y }: Spot) => x * dx + y * dy - far / 2;
      const kept: Spot[] = [];
      corners.forEach((a, i) => {
        const b = corners[(i + 1) % corners.length];
        const [p, q] = [side(a), side(b)];
        if (p <= 0) kept.push(a);
        if (p < 0 !== q < 0) {
          const t = clamp(p / (p - q), 0, 1);
          kept.push({ x: a.x + t * (b.x - a.x), y: a.y + t * (b.y - a.y) });
        }
      });
      corners = kept;
    });
    return { ...middle, corners, near, reach: Math.max(...corners.map(({ x, y }) => Math.hypot(x, y))) };
  });
}
