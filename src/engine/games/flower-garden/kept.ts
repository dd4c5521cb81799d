/*
 * Turns the garden into plain numbers to keep, and back again. A flower becomes one flat row whose
 * order `writeFlower` and `readFlower` must share. What passes quickly, such as wind, hands,
 * events and growing stems, is not kept and starts afresh.
 */
import { readGenes, writeGenes } from './genes';
import { LAWN } from './looks';
import type { Flower, Garden, Place, Sprout } from './meadow';
import { JOINTS } from './meadow';

/** A flower as numbers: where it stands, its measures, its genes and its joints. */
type Numbers = number[];

/** The meadow as it is kept. */
export type Grown = {
  seed: number;
  phase: Garden['phase'];
  mornings: number;
  flowers: Numbers[];
  sprouts: { x: number; y: number; one: Numbers; other: Numbers }[];
  picked: Numbers[];
  /**
   * Kept only while he wears a hat.
   */
  mole?: { x: number; y: number; hat: Numbers };
};

export const BARE: Grown = { seed: 7, phase: 'day', mornings: 0, flowers: [], sprouts: [], picked: [] };

/**
 * So many numbers stand before the genes in a row; with 9 genes and two for each of 9 joints, a
 * row has 33.
 */
const MEASURES = 6;
const GENES = 9;

/**
 * A new measure here also needs its place in `readFlower` and a higher `MEASURES`, or rows no
 * longer fit.
 */
export const writeFlower = ({ x, y, depth, long, swell, side, genes, joints }: Flower): Numbers => {
  'worklet';
  const fine = (value: number) => Math.round(100 * value) / 100;
  return [
    Math.round(x),
    Math.round(y),
    fine(depth),
    Math.round(long),
    fine(swell),
    side,
    ...writeGenes(genes),
    ...joints.map((joint) => Math.round(joint)),
  ];
};

/** It stands open, as it was. Nothing, if these are no flower. */
export function readFlower(numbers: readonly number[]): Flower | undefined {
  // Refuses a row of any other length, or with a number that is not finite; callers then leave the
  // flower out.
  if (!Array.isArray(numbers) || numbers.length !== MEASURES + GENES + 2 * JOINTS || !numbers.every(Number.isFinite)) return undefined;
  const [x, y, depth, long, swell, side] = numbers;
  return {
    x: Math.max(-LAWN.x, Math.min(LAWN.x, x)),
    y: Math.max(-LAWN.y, Math.min(LAWN.y, y)),
    depth,
    long,
    swell,
    side,
    genes: readGenes(numbers.slice(MEASURES, MEASURES + GENES)),
    joints: numbers.slice(MEASURES + GENES),
    bend: 0,
    turn: 0,
    open: 1,
    opening: 0,
    rise: 1,
    lifts: 0,
    ringing: 0,
    ripe: true,
  };
}

/**
 * A flower whose stem still grows is left out, found by identity, so it must be the same object in
 * both lists.
 */
export const grownNow = ({ seed, phase, mornings, flowers, sprouts, picked, mole, stems }: Garden): Grown => {
  'worklet';
  return {
    seed,
    phase,
    mornings,
    flowers: flowers.filter((flower) => !stems.some((stem) => stem.flower === flower)).map(writeFlower),
    sprouts: sprouts.map(({ x, y, one, other }) => ({ x, y, one: writeFlower(one), other: writeFlower(other) })),
    picked: picked.map(writeFlower),
    mole: mole?.hat && { x: mole.x, y: mole.y, hat: writeFlower(mole.hat) },
  };
};

export function readGarden(grown: Grown, place: Place): Garden {
  const all = (list: readonly Numbers[]) => list.flatMap((numbers) => readFlower(numbers) ?? []);
  // A sprout needs both parents; if one can't be read, it is dropped.
  const sprouts = grown.sprouts.flatMap(({ x, y, one, other }): Sprout[] => {
    const [first, second] = [readFlower(one), readFlower(other)];
    return first && second ? [{ x, y, one: first, other: second, grown: 1 }] : [];
  });
  // Without a readable hat there is no mole.
  const hat = grown.mole && readFlower(grown.mole.hat);
  // Also used for `night`, so a meadow kept at dusk opens at 0.55 already and doesn't darken from
  // 0.
  const evening = grown.phase === 'day' ? 0 : grown.phase === 'dusk' ? 0.55 : 1;
  // Flowers are sorted by y again, since drawing order and touch rely on back to front.
  return {
    place,
    seed: grown.seed,
    time: 0,
    phase: grown.phase,
    mornings: grown.mornings,
    flowers: all(grown.flowers).sort((one, other) => one.y - other.y),
    stems: [],
    picked: all(grown.picked),
    mole: grown.mole && hat && { x: grown.mole.x, y: grown.mole.y, up: 1, hat },
    hands: [],
    gusts: [],
    motes: [],
    bee: undefined,
    sprouts,
    evening,
    night: evening,
    left: 0,
    unkept: 0,
    seeks: 0,
    sown: 0,
    quiet: 0,
    events: [],
  };
}
