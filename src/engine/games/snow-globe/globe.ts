import { hash01 } from '@/kit/numbers/random';
import { newRatchet, type Ratchet } from '../../shared/ratchet/ratchet';
import type { Busy, Room } from '../../shared/stage/room';
import { type Heap, heapsOf, packedHeaps } from './balls';
import { housed, type Walker } from './folk';
import { GLOBE, GROUND } from './looks';
import { FLAKES, type Flakes, heightAt, heightsOf, lain } from './snow';
import { AT_FIRST, CHANGES, type Village, villageOf } from './village';

// Places are in the village's own points: it turns on its foot, and whoever floats over it is left behind by the water.

/** Where the middle of the snow is on the screen, and how many points one of the globe's own takes. */
export type Place = { x: number; y: number; scale: number };

export type Kept = {
  /** How many changes have come to the village, and how many falls there were. */
  changes: number;
  falls: number;
  /** Whether the hare has the snowman's nose. */
  thief: boolean;
  /** How often the hare was found since the last fall. */
  found: number;
  /** How far the village is turned. */
  turn: number;
  /** Where the animals are, and their prints: across, behind, and for a print its size in hundredths. */
  animals: number[];
  prints: number[];
  /** What was made of gathered snow: across, behind, how many balls, and to which side it looks, in hundredths. */
  heaps: number[];
  /** The share of the snow that is in the air, how high it floats, and whether it will still change something. */
  air: number;
  high: number;
  stirred: boolean;
  /** The spring of the tune, and where in which tune it is. */
  wound: number;
  tune: number;
  beat: number;
  /** How many lights went out in the evening of this day. */
  out: number;
  evening: string;
  /** The last day on which somebody was here. */
  day: string;
};

export const FIRST: Kept = {
  changes: AT_FIRST,
  falls: 0,
  thief: false,
  found: 0,
  turn: 0,
  animals: [],
  prints: [],
  heaps: [],
  air: 0,
  high: 0,
  stirred: false,
  wound: 0,
  tune: 0,
  beat: 0,
  out: 0,
  evening: '',
  day: '',
};

/** What can be knocked on through the glass. */
export type Knocked = 'glass' | 'house' | 'tree' | 'thing' | 'bird' | 'hare' | 'fox' | 'walker';
export type GlobeEvent = { kept?: Partial<Kept> } & (
  | { what: 'shaken'; force: number }
  /** Its foot comes down on the table. */
  | { what: 'foot'; speed: number }
  | { what: 'knock'; on: Knocked }
  | { what: 'slips'; much: number }
  | { what: 'step'; who: Walker['who'] }
  /** A finger begins to gather snow, or lets a ball of so many flakes drop. */
  | { what: 'gathers' }
  /** Snow falls, and nobody has found that out yet. */
  | { what: 'waits' }
  | { what: 'drops'; many: number }
  /** It lies on the snow as a ball, the so-manieth of a snowman. */
  | { what: 'piled'; balls: number }
  | { what: 'changed'; say: string }
  /** The hare was found, for the so-manieth time; 0 when he who gave up wants to play again. */
  | { what: 'found'; times: number }
  | { what: 'home' | 'stolen' | 'nose' | 'settled' | 'asleep' | 'falls' | 'wound-up' | 'run-down' | 'stopped' }
  | { what: 'teeth'; pace: number }
  | { what: 'note'; pitch: number; loud: number }
);

export type Finger = {
  id: number;
  on: 'globe' | 'key';
  x: number;
  y: number;
  /** Where it was at the last step, and where it came down. */
  lastX: number;
  lastY: number;
  fromX: number;
  fromY: number;
  seconds: number;
  /** It rested on the glass, and gathers snow instead of turning the village. */
  gathers: boolean;
  /** Turns a second and the like, across and up; and its fastest since it last turned back. */
  speedX: number;
  speedY: number;
  fastest: number;
  left: boolean;
};

export type Globe = Flakes & {
  place: Place;
  village: Village;
  /** What has been knocked off the roofs and the things, from 0 to 1 each. */
  roofs: number[];
  bare: number[];
  /** For how many more seconds somebody stands at the window of each house. */
  awake: number[];
  walkers: Walker[];
  /** Across, behind and size of each print in the snow. */
  prints: number[];
  heaps: Heap[];
  /** A house whose light waits for somebody to come home; -1 for none. */
  waits: number;
  turn: number;
  spin: number;
  /** How far it turns by itself, to show what is new. */
  shows?: number;
  /** The globe rocks on its foot. */
  tilt: number;
  tilting: number;
  /** What lies on roofs and branches, from 0 to 1. */
  cover: number;
  wound: number;
  /** How much more the key shall be turned, and how it stands. */
  winding: number;
  key: number;
  ratchet: Ratchet;
  tune: number;
  beat: number;
  finger?: Finger;
  /** Whether a finger has ever gathered snow since it was opened. */
  gathered: boolean;
  changes: number;
  falls: number;
  thief: boolean;
  found: number;
  /** Seconds since the last change, and what came: one sees it rise. Then the seconds since the last touch. */
  since: number;
  newest: 'house' | 'thing' | 'light';
  idle: number;
  /** Late in the evening, lights go out. */
  late: boolean;
  out: number;
  nextOut: number;
  /** Whether the snow was up, so that its rest will change something; and whether it will count. */
  stirred: boolean;
  falling: boolean;
  keptAt: number;
  /** Birds fly up when somebody knocks. */
  startled: number;
  /** Seconds since it began to snow outside, too; -1 when it does not. A shake whirls that snow as well. */
  outside: number;
  gust: number;
  time: number;
  /** With reduced motion the snow only drifts. */
  still: boolean;
  events: GlobeEvent[];
};

export function placeGlobe({ width, top, bottom }: Room): Place {
  const room = bottom - top;
  const scale = Math.min(width / 384, room / 532);
  return { x: width / 2, y: top + 302 * scale + 0.5 * (room - 532 * scale), scale };
}

/** The glass and its foot. */
export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 296 * scale, bottom: y + 150 * scale });

/** `late` is whether it is so late that the village goes to bed. */
export function newGlobe(kept: Kept, place: Place, still: boolean, late = false): Globe {
  const changes = Math.min(kept.changes, CHANGES.length);
  const village = villageOf(changes, kept.out);
  const heights = heightsOf(changes);
  const flakes: number[] = [];
  const lying: number[] = [];
  const up = Math.round(kept.air * FLAKES);
  for (let i = 0; i < FLAKES; i++) {
    const turn = 6.283 * hash01(i + 500);
    if (i < up) {
      // In the air again, as high as it was
      const high = Math.min(2 * GLOBE.up + 50, 2 * kept.high * hash01(i + 77));
      const wide = Math.sqrt(Math.max(0, (GLOBE.radius - 12) ** 2 - (high - GLOBE.up) ** 2)) * Math.sqrt(hash01(i + 1));
      const [x, z] = [wide * Math.cos(turn), wide * Math.sin(turn)];
      flakes.push(x, Math.max(high, heightAt(heights, x, z) + 2), z, 0, 0, 0);
      lying.push(-1);
    } else {
      const far = GROUND * 0.96 * Math.sqrt(hash01(i + 1));
      const [x, z] = [far * Math.cos(turn), far * Math.sin(turn)];
      flakes.push(x, heightAt(heights, x, z), z, 0, 0, 0);
      lying.push(99);
    }
  }
  return {
    place,
    flakes,
    lying,
    heights,
    swirl: 0,
    well: 0,
    ball: undefined,
    floating: up,
    village,
    roofs: [],
    bare: [],
    awake: [],
    walkers: housed(village, kept),
    prints: kept.prints.map((number, i) => (i % 3 === 2 ? number / 100 : number)),
    heaps: heapsOf(kept.heaps),
    waits: -1,
    turn: kept.turn,
    spin: 0,
    shows: undefined,
    tilt: 0,
    tilting: 0,
    cover: lain(up),
    wound: kept.wound,
    winding: 0,
    key: 0,
    ratchet: newRatchet(),
    tune: kept.tune,
    beat: kept.beat,
    finger: undefined,
    gathered: false,
    changes,
    falls: kept.falls,
    thief: kept.thief,
    found: kept.found,
    since: 99,
    newest: 'light',
    idle: 0,
    late,
    out: kept.out,
    nextOut: 8,
    stirred: kept.stirred,
    falling: up > 0,
    keptAt: 0,
    startled: 0,
    outside: -1,
    gust: 0,
    time: 0,
    still,
    events: [],
  };
}

/** What the next opening needs to go on from here. */
export function keptOf(globe: Globe): Partial<Kept> {
  'worklet';
  const { changes, falls, thief, found, turn, floating, flakes, lying, stirred, wound, tune, beat, out } = globe;
  let high = 0;
  for (let i = 0; i < FLAKES; i++) if (lying[i] < 0) high += flakes[6 * i + 1];
  const air = floating / FLAKES;
  const animals = globe.walkers.flatMap(({ who, x, z, way }) =>
    who === 'walker' ? [] : [way.at(-2) ?? x, way.at(-1) ?? z].map(Math.round),
  );
  const prints = globe.prints.map((number, i) => Math.round(i % 3 === 2 ? 100 * number : number));
  return {
    animals,
    prints,
    heaps: packedHeaps(globe.heaps),
    changes,
    falls,
    thief,
    found,
    turn,
    air,
    high: floating ? high / floating : 0,
    stirred,
    wound,
    tune,
    beat,
    out,
  };
}
