import type { SkImage, SkShader } from '@shopify/react-native-skia';
import type { Busy, Room } from '../../shared/stage/room';
import { FIRST_BITS } from './first';
import { DRUM } from './looks';

/** One bit in the drum. It falls as a disc and is drawn as what it is. */
export type Bit = {
  kind: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  radius: number;
  turn: number;
  spin: number;
  fromX: number;
  fromY: number;
};

/** A star that was kept: the bits as they lay, how the tube was turned, and which mirrors stood in it. Its pictures are painted when they are first drawn: as one sees it, as its light falls on the wall, and as it shines. */
export type Star = { bits: number[]; turn: number; mirrors: number; image?: SkImage; light?: SkShader; rays?: SkImage };

export function freeStar({ image, light, rays }: Star) {
  'worklet';
  image?.dispose();
  light?.dispose();
  rays?.dispose();
}

export type Kept = {
  bits: number[];
  turn: number;
  /** All that was ever turned, to either side, in radians. */
  turned: number;
  /** The last stars, one for each light of the window; how many there were in all. */
  stars: (Pick<Star, 'bits' | 'turn'> & {
    mirrors?: number;
    /** As it was kept when there were two kinds of mirrors. */
    square?: boolean;
  })[];
  shown: number;
  seed: number;
};

export const FIRST: Kept = { bits: FIRST_BITS, turn: 0, turned: 0, stars: [], shown: 0, seed: 29 };

/** The drawer in the table, in points: six things lie in it. */
export const TRAY = { width: 348, height: 62, each: 56 };
/** The window of the room has so many lights. */
export const LIGHTS = 3;

export type TubeEvent = { kept?: Partial<Kept> } /** How hard two bits met, which kind, and where, from -1 to 1. */ & (
  | { what: 'clack'; speed: number; kind: number; x: number }
  | { what: 'star'; kinds: number[] }
  | { what: 'dropped'; kind: number }
  | { what: 'turns' | 'round' | 'drawer' | 'taken' | 'pressed' | 'dark' | 'window' | 'beetle' | 'calm' | 'kept' }
);

/** Where the middle of the eyepiece is, and how many points one of the tube's own takes; the same for the drawer. */
export type Place = { x: number; y: number; scale: number; tray: { x: number; y: number; scale: number } };

export type World = {
  place: Place;
  seed: number;
  bits: Bit[];
  /** Radians, clockwise, and radians a second. */
  turn: number;
  spin: number;
  turned: number;
  /** The finger on the tube, and how far it has turned since the last step. */
  hand?: { id: number; x: number; y: number; way: number; fromX: number; fromY: number; seconds: number };
  /** A thing of the drawer in the fingers, in points of the window. */
  carried?: { id: number; kind: number; x: number; y: number };
  /** How far the phone leans to the right, from -1 to 1. */
  lean: number;
  /** From 0 to 1: the eyepiece is pressed in. */
  press: number;
  pressing: boolean;
  /** Seconds for which the kept star still shines, and how strongly, from 0 to 1. */
  shines: number;
  shine: number;
  stars: Star[];
  shown: number;
  /** Which mirrors stand in the tube, counted on from the first: for stars of six, of eight, of five points, and on the way between. */
  mirrors: number;
  /** How far the drawer is out, from 0 to 1, and how many photographs lie in it. */
  drawer: number;
  photos: number;
  /** Somebody walks over the glass: how far, from 0 to 1; -1 if nobody does. */
  beetle: number;
  /** From 0 to 1: how long the tube has not been touched. */
  still: number;
  /** Seconds since anything moved. */
  calm: number;
  time: number;
  keptAt: number;
  quiet: boolean;
  /** With reduced motion the tube stops with the hand. */
  steady: boolean;
  events: TubeEvent[];
};

/** From the end of the barrel to the middle of the eyepiece, and from there to the drawer and its lower edge. */
const HIGH = { barrel: 272, tray: 230, below: 261 };

/** The tube lies above its drawer, with the light of the window over it, and room for a line of words below. */
export function placeTube({ width, top, bottom }: Room): Place {
  const room = bottom - top;
  const scale = Math.min(width / 392, (room - 80) / (HIGH.barrel + HIGH.below), 1.9);
  const free = room - (HIGH.barrel + HIGH.below) * scale;
  const y = bottom - Math.max(60, 0.4 * free) - HIGH.below * scale;
  return { x: width / 2 - 8 * scale, y, scale, tray: { x: width / 2, y: y + HIGH.tray * scale, scale } };
}

/** The light on the wall is no place for words either. */
export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - HIGH.barrel * scale, bottom: y + HIGH.below * scale });

/** Five whole numbers a bit: its kind, its radius, where it lies, and how it is turned. */
export function packed(bits: readonly Bit[]) {
  'worklet';
  const around = 2 * Math.PI;
  return bits.flatMap(({ kind, radius, x, y, turn }) => [
    kind,
    Math.round(10 * radius),
    Math.round(10 * x),
    Math.round(10 * y),
    Math.round(100 * (((turn % around) + around) % around)),
  ]);
}

export function unpacked(numbers: readonly number[]) {
  'worklet';
  const bits: Bit[] = [];
  for (let i = 0; i + 4 < numbers.length; i += 5) {
    const [x, y] = [numbers[i + 2] / 10, numbers[i + 3] / 10];
    bits.push({
      kind: numbers[i],
      radius: numbers[i + 1] / 10,
      x,
      y,
      turn: numbers[i + 4] / 100,
      vx: 0,
      vy: 0,
      spin: 0,
      fromX: x,
      fromY: y,
    });
  }
  return bits;
}

/** After each whole window the tube gets other mirrors. */
export function mirrorsFor(shown: number) {
  'worklet';
  return Math.floor(shown / LIGHTS);
}

export function newWorld({ bits, turn, turned, stars, shown, seed }: Kept, place: Place, steady: boolean, photos = 0): World {
  return {
    place,
    seed,
    bits: unpacked(bits),
    turn,
    spin: 0,
    turned,
    hand: undefined,
    carried: undefined,
    lean: 0,
    press: 0,
    pressing: false,
    shines: 0,
    shine: 0,
    stars: stars.map(({ bits, turn, mirrors, square }) => ({ bits, turn, mirrors: mirrors ?? (square ? 1 : 0) })),
    shown,
    mirrors: mirrorsFor(shown),
    drawer: turned > 2 * Math.PI ? 1 : 0,
    photos,
    beetle: -1,
    still: 1,
    calm: 0,
    time: 0,
    keptAt: 0,
    quiet: true,
    steady,
    events: [],
  };
}

export function keptOf({ bits, turn, turned, stars, shown, seed }: World): Partial<Kept> {
  'worklet';
  return {
    bits: packed(bits),
    turn,
    turned,
    stars: stars.map((star) => ({ bits: star.bits, turn: star.turn, mirrors: star.mirrors })),
    shown,
    seed,
  };
}

/** How far from the middle of the drum a bit can lie. */
export const reachOf = (radius: number) => {
  'worklet';
  return DRUM - 0.86 * radius;
};
