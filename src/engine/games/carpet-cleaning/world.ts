import type { SkPaint } from '@shopify/react-native-skia';
import { hash01 } from '@/kit/numbers/random';
import { packGrime, unpackGrime } from '../../shared/jet/keep';
import type { Room } from '../../shared/stage/room';
import type { Coat, Kind } from '../../shared/wiping/coat';
import { type Cat, catOn } from './cat';
import { BLADE, RUG } from './looks';

/** What lies on the rug: dirt, foam, and which way its pile leans (255: towards you), in a grid. */
export const GRID = { cell: 7, cols: 48, rows: 69 } as const;
/** The water before the scraper, in strips from left to right. */
export const STRIPS = 32;
export const STRIP = BLADE / STRIPS;
export const GUTTER = 24;
export const TASSELS = 42;

/** Water in strips: how much, how much dirt and froth are in it, and how fast it runs to the right. */
export type Water = { much: number[]; dirt: number[]; froth: number[]; speed: number[] };

/** Where the rug lies in the window: its middle, and how many points a point of it is. */
export type Place = { x: number; y: number; scale: number; still: boolean };

/** The rug is as large as the window allows, with its gutter and the sponge below it, and a line of words. */
export function placeRug({ width, height, top, bottom, still }: Room): Place {
  const high = Math.min(height, bottom + 16) - top - 40;
  const scale = Math.min(width / 366, high / 622, 1.8);
  const spare = high - 622 * scale;
  return { x: width / 2, y: top + (282 + 0.35 * Math.max(0, spare)) * scale, scale, still };
}

export type Phase = 'washing' | 'combing' | 'hanging';

/** `seeds` are all rugs so far; the last one lies here. `clear` says which thirds are done, `found` whether the wool has given back what it hid. */
export type Kept = { seeds: number[]; phase: Phase; coat: string; clear: boolean[]; found: boolean; fringe: number[] };
export const FIRST: Kept = { seeds: [1], phase: 'washing', coat: '', clear: [], found: false, fringe: [] };

export type RugEvent =
  | { what: 'scrub' | 'pull' | 'pour' | 'comb'; strength: number; dirt: number }
  | { what: 'take'; tool: World['hand']['tool'] }
  | { what: 'clear'; third: number }
  | { what: 'lathered' | 'combing' | 'hanging' | 'birds' | 'stands' | 'caught' | 'left' | 'purr' | 'moved' }
  | { what: 'found'; thing: number }
  | { what: 'kept'; kept: Omit<Kept, 'seeds'> };

export type World = {
  place: Place;
  seed: number;
  phase: Phase;
  since: number;
  time: number;
  cells: Uint8Array;
  /** The cells have changed since they were last drawn. */
  stirred: boolean;
  hand: {
    id: number;
    down: boolean;
    tool: 'sponge' | 'scraper' | 'comb' | 'none';
    x: number;
    y: number;
    vx: number;
    vy: number;
    at: number;
  };
  sponge: { x: number; y: number; turn: number; held: number };
  /** Its lip; `lift` is how high it is over the rug. */
  scraper: { x: number; y: number; turn: number; lift: number; home: boolean };
  /** The water before the lip, where it lies, and how far it has rolled. */
  roll: Water & { x: number; y: number; turned: number };
  pour: Water;
  gutter: Water;
  /** How far each tassel lies to the side, those at the top first. */
  fringe: number[];
  /** Thirds that run clear. */
  clear: boolean[];
  /** Something small that was lost in the wool: it rolls before the lip, and falls into the gutter. */
  lost: { x: number; y: number; fall: number; at: 'wool' | 'lip' | 'air' | 'gutter' };
  cat?: Cat;
  /** Which rows melt next, and seconds since the last touch. */
  sweep: number;
  idle: number;
  /** When the hand and the water were last spoken of. */
  untold: [hand: number, water: number];
  lathered: boolean;
  /** What shows its cells and its waters: its own, since a portrait is drawn on another thread. */
  paints?: SkPaint[];
  /** The art that they show. */
  painted?: number;
  events: RugEvent[];
};

/** Kinds of things that are lost in rugs. */
export const THINGS = 8;

export const newWater = (strips: number): Water => ({
  much: new Array(strips).fill(0),
  dirt: new Array(strips).fill(0),
  froth: new Array(strips).fill(0),
  speed: new Array(strips).fill(0),
});

/** A used sponge is laid aside, half out of the window: the gutter shows what it has loosened. */
export const HOME = { sponge: { x: -104, y: 322 }, aside: { x: -160, y: 378 }, scraper: { x: 0, y: -232 } } as const;

const KINDS: readonly Kind[] = [0, 1];
const coatOf = (cells: Uint8Array): Coat => {
  'worklet';
  return { cols: GRID.cols, rows: GRID.rows, cell: GRID.cell, cells, sums: [0, 0, 0] };
};

export function keepRug(world: World) {
  'worklet';
  const { phase, cells, clear, lost, fringe } = world;
  const coat = packGrime(coatOf(cells), KINDS);
  const found = lost.at === 'gutter' || lost.at === 'air';
  const turns = phase === 'combing' ? fringe.map((turn) => Math.round(100 * turn) / 100) : [];
  world.events.push({ what: 'kept', kept: { phase, coat, clear: clear.slice(), found, fringe: turns } });
}

/** Seconds on the line until nothing new happens, and until the wind has gone. */
export const STANDS = 8;
export const LULL = 40;

export function newWorld(kept: Kept, place: Place): World {
  const seed = kept.seeds.at(-1) ?? 1;
  const { cols, rows, cell } = GRID;
  const cells = new Uint8Array(4 * cols * rows).fill(255);
  for (let at = 0; at < cols * rows; at++) {
    const [x, y] = [(at % cols) * cell, Math.floor(at / cols) * cell];
    const spots = Math.sin(0.031 * x + seed) * Math.sin(0.027 * y + 2 * seed) + 0.6 * Math.sin(0.06 * (x - y) + seed);
    cells[4 * at] = Math.min(255, 222 + 26 * spots + 12 * hash01(at));
    cells[4 * at + 1] = 0;
    cells[4 * at + 2] = 110 + 30 * Math.sin(0.02 * x + 0.035 * y) + 20 * hash01(at + 9);
  }
  const known = kept.coat !== '' && unpackGrime(coatOf(cells), kept.coat, KINDS);
  const phase = known && ['combing', 'hanging'].includes(kept.phase) ? kept.phase : 'washing';
  const tangled = Array.from({ length: 2 * TASSELS }, (_, i) => 1.1 * (hash01(i + seed) - 0.5) + 0.35 * Math.sin(0.7 * i));
  return {
    place,
    seed,
    phase,
    since: phase === 'hanging' ? STANDS : 0,
    time: 0,
    cells,
    stirred: true,
    hand: { id: 0, down: false, tool: 'none', x: 0, y: 0, vx: 0, vy: 0, at: 0 },
    sponge: { ...(known ? HOME.aside : HOME.sponge), turn: 0, held: 0 },
    scraper: { ...HOME.scraper, turn: 0, lift: 1, home: true },
    roll: { ...newWater(STRIPS), x: 0, y: 0, turned: 0 },
    pour: newWater(STRIPS),
    gutter: newWater(GUTTER),
    fringe: phase === 'combing' && kept.fringe.length === tangled.length ? kept.fringe.slice() : tangled,
    clear: [0, 1, 2].map((third) => phase !== 'washing' || (known && kept.clear[third] === true)),
    lost: {
      x: RUG.width * (0.76 * hash01(seed + 0.3) - 0.38),
      y: RUG.height * (0.5 * hash01(seed + 0.6) - 0.3),
      fall: 0,
      at: known && kept.found ? 'gutter' : 'wool',
    },
    cat: catOn(kept.seeds.length),
    sweep: 0,
    idle: 0,
    untold: [0, 0],
    lathered: known,
    paints: undefined,
    events: [],
  };
}

export const BOTTOM = RUG.height / 2;
