import { clamp, lerp, rand, type Seeded } from '@/kit/numbers/random';

/** Nine traits, which a child has from both sides. All but the count and the colours go from 0 to 1. */
export type Genes = {
  petals: number;
  /** Round, or long. */
  long: number;
  /** Open like a daisy, or closed like a tulip. */
  cup: number;
  /** Colours of the petals, and of their tips: places in `INKS`, also between two. */
  ink: number;
  tip: number;
  spots: number;
  /** A second ring of petals. */
  full: number;
  leaf: number;
  /** Shines at night. Nobody sows it. */
  glow: number;
};

/** Clay in the colours of the picture, in a ring: whoever stands between two of them has a colour of its own. */
export const INKS = [
  [0.985, 0.8, 0.82],
  [0.965, 0.42, 0.5],
  [0.95, 0.36, 0.27],
  [0.97, 0.6, 0.25],
  [0.985, 0.79, 0.33],
  [0.975, 0.95, 0.86],
  [0.72, 0.74, 0.96],
  [0.66, 0.48, 0.85],
] as const;

export function inkAt(at: number, channel: number) {
  'worklet';
  const from = Math.floor(at);
  const count = INKS.length;
  return lerp(INKS[((from % count) + count) % count][channel], INKS[(((from + 1) % count) + count) % count][channel], at - from);
}

/** Four kinds that everybody sows; the rest comes by the bee. */
const KINDS: readonly Genes[] = [
  { petals: 8, long: 0.55, cup: 0, ink: 0, tip: 0, spots: 0, full: 0, leaf: 0, glow: 0 },
  { petals: 9, long: 0.5, cup: 0.04, ink: 5, tip: 5, spots: 0, full: 0, leaf: 1, glow: 0 },
  { petals: 6, long: 0.5, cup: 1, ink: 1, tip: 1, spots: 0, full: 0, leaf: 1, glow: 0 },
  { petals: 6, long: 0.46, cup: 1, ink: 3, tip: 3.6, spots: 0, full: 0, leaf: 1, glow: 0 },
  { petals: 5, long: 0.1, cup: 0.32, ink: 2, tip: 2, spots: 0.7, full: 0, leaf: 0, glow: 0 },
  { petals: 7, long: 0.85, cup: 0.12, ink: 6, tip: 7, spots: 0, full: 1, leaf: 0, glow: 0 },
];

export function newGenes(world: Seeded, kind?: number): Genes {
  'worklet';
  const genes = { ...KINDS[(kind ?? Math.floor(rand(world) * KINDS.length)) % KINDS.length] };
  genes.long = clamp(genes.long + 0.2 * (rand(world) - 0.5), 0, 1);
  genes.tip += 0.5 * (rand(world) - 0.5);
  return genes;
}

/** Each trait from one side or the other, or from between; now and then something that neither had. */
export function childOf(world: Seeded, one: Genes, other: Genes): Genes {
  'worklet';
  const child = { ...one };
  for (const key of Object.keys(one) as (keyof Genes)[]) {
    const draw = rand(world);
    child[key] = draw < 0.35 ? one[key] : draw < 0.7 ? other[key] : (one[key] + other[key]) / 2;
  }
  child.petals = Math.round(child.petals) + (rand(world) < 0.2 ? 1 : 0);
  if (rand(world) < 0.15) child.spots = 1 - child.spots;
  if (rand(world) < 0.14) child.glow = 1;
  return child;
}

const TRAITS = ['petals', 'long', 'cup', 'ink', 'tip', 'spots', 'full', 'leaf', 'glow'] as const satisfies readonly (keyof Genes)[];

/** Genes as numbers to keep, and back. */
export const writeGenes = (genes: Genes) => {
  'worklet';
  return TRAITS.map((trait) => Math.round(100 * genes[trait]) / 100);
};

export const readGenes = (numbers: readonly number[]) =>
  Object.fromEntries(TRAITS.map((trait, n) => [trait, Number.isFinite(numbers[n]) ? numbers[n] : KINDS[0][trait]])) as Genes;

const COLOURS = ['pale pink', 'pink', 'red', 'orange', 'yellow', 'cream', 'pale blue', 'violet'];

/** What a flower is called by who can't see it. */
export function nameOf({ ink, cup, spots, glow }: Genes) {
  const colour = COLOURS[((Math.round(ink) % COLOURS.length) + COLOURS.length) % COLOURS.length];
  return `${glow > 0.5 ? 'glowing ' : ''}${spots > 0.5 ? 'spotted ' : ''}${colour} ${cup > 0.6 ? 'tulip' : cup > 0.25 ? 'poppy' : 'daisy'}`;
}
