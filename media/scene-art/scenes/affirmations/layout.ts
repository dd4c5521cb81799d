import { hashSeed, rng } from '@/kit/numbers/random';

export type Pool = { x: number; y: number; radius: number };

/** Where the water stood on a card, in its points. */
export type Layout = {
  /** The first is light, the others are pigment. */
  pools: Pool[];
  /** The height of the first wash, and where its waves begin. */
  washTop: number;
  washPhase: number;
  /** The base runs down from the left (1) or from the right (0). */
  angle: 0 | 1;
  /** Offsets the paper, from 0 to 100. */
  seed: number;
};

/** Thirteen numbers from the card's id, always in this order: a card painted again keeps its washes. */
export function layoutOf(id: string, width: number, height: number): Layout {
  const next = rng(hashSeed(id));
  const pools = [0, 1, 2].map((i) => {
    const x = width * (0.15 + 0.7 * next());
    const y = height * (i === 0 ? 0.1 + 0.25 * next() : 0.55 + 0.4 * next());
    return { x, y, radius: width * (0.45 + 0.35 * next()) };
  });
  const washTop = height * (0.72 + 0.1 * next());
  const washPhase = 6 * next();
  const angle = next() > 0.5 ? 1 : 0;
  return { pools, washTop, washPhase, angle, seed: 100 * next() };
}
