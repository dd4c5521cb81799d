import type { SkImage, SkPicture } from '@shopify/react-native-skia';
import { hash01 } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { bareClay, type Clay, type Currents, combTo, copyOf, currentsOf } from './clay';
import { type Sheet, type Stroke, sheetOf, type Work } from './kept';
import { SHEET } from './looks';
import { type Ground, layThings, readThing, type Thing } from './things';

/** What combs: it goes on from where it was. */
export type Pen = { x: number; y: number; stroke?: Stroke };
/** A finger: it combs, pours when it stays, holds a thing, or turns the vase. */
export type Hand = Pen & { id: number; moved: number; rested: number; turn: number; thing?: Thing; speedX: number; speedY: number };

/** `scale`: points of the window for one of the sheet, of which `wide` and `high` can be seen. */
export type Place = Room & { scale: number; high: number; ground: Ground };

export type FieldEvent =
  | { what: 'poured' | 'wells' | 'woke' | 'tucked' | 'undone' | 'rolls up' | 'lies' }
  | { what: 'combs' | 'glides' | 'rolls' | 'turns'; speed: number }
  | { what: 'flows'; running: number; swing: number }
  | { what: 'knocks'; force: number; glass: boolean }
  | { what: 'flowers'; ink: number; high: number; size: number }
  | { what: 'changed' | 'stands'; sheet: Sheet };

export type World = {
  place: Place;
  round: number;
  clay: Clay;
  /** The currents below the strokes that can be taken back, and whether others have sunk in. */
  below: Currents;
  sunk: boolean;
  strokes: Stroke[];
  things: Thing[];
  hands: Hand[];
  /** Where paint was poured last. */
  poured: [number, number][];
  /** The way of the snail's foot. */
  foot?: Pen;
  full: number;
  /** Whether things still move. */
  moving: boolean;
  /** Seconds since a hand was here. */
  quiet: number;
  /** Seconds until what has changed is kept; 0 if nothing has. */
  unkept: number;
  /** From 0 to 1: the full sheet rolls up and becomes a vase. It can be laid down again at first, and hurried later. */
  vase: number;
  goes: 'up' | 'down' | 'quickly';
  set: string;
  today: string;
  /** How far the vase has been turned, in radians, and how fast it turns. */
  turn: number;
  spin: number;
  /** Seconds since the vase stands. */
  stood: number;
  /** What somebody put in overnight. */
  present?: SkImage;
  /** A new sheet is pushed over what stood there before, from 0 to 1. */
  comes: number;
  before?: SkPicture;
  /** Seconds that are not yet played, all that were, and until the ear is told again. */
  left: number;
  seconds: number;
  tells: number;
  events: FieldEvent[];
};

/** So many strokes can be taken back; older ones sink into the clay. */
export const MOST_STROKES = 30;
/** Below the sheet lie the tools, in points of the window. */
export const TOOLS = 62;

export function placeSheet(room: Room): Place {
  const scale = Math.max(room.width / SHEET.width, room.height / SHEET.height, 0.1);
  return {
    ...room,
    scale,
    high: room.height / scale,
    ground: { top: room.top / scale, bottom: (room.bottom - TOOLS) / scale, wide: room.width / scale },
  };
}

/** Words and the way on lie below the vase. */
export const busyOn = ({ top, bottom }: Place) => ({ top, bottom: bottom - 78 });

export function combAlong(currents: Currents, { sense, points }: Stroke) {
  'worklet';
  for (let i = 2; i < points.length; i += 2) combTo(currents, points[i - 2], points[i - 1], points[i], points[i + 1], sense);
}

/** So many kinds of flowers may be brought overnight. */
const GIFTS = 5;

/** Which flower somebody has put into a vase since another day, or -1. */
export const giftFor = ({ round, set }: Work, today: string) => (set && set !== today ? Math.floor(hash01(round + 0.5) * GIFTS) : -1);

export function newWorld(work: Work, place: Place, today: string): World {
  const clay = bareClay(hash01(3 + work.round));
  const kept = sheetOf(work);
  let below = clay.currents;
  // of a vase, also of one that was taken down again, only the threads are known
  const rolled = work.level !== '' && work.paint === '';
  if (kept) {
    clay.level = kept.level;
    clay.paint = kept.paint;
    below = kept.below ?? (rolled ? currentsOf(kept.level) : below);
    clay.swings = !work.set;
    clay.runs = !work.set && work.full > 0;
  }
  clay.currents = copyOf(below);
  for (const stroke of kept?.strokes ?? []) combAlong(clay.currents, stroke);
  return {
    place,
    round: work.round,
    clay,
    below,
    sunk: rolled || work.below !== '',
    strokes: kept?.strokes ?? [],
    things: layThings(work.round, place.ground).map((laid, n) => (work.things[n] ? readThing(laid, work.things[n]) : laid)),
    hands: [],
    poured: [],
    full: work.full,
    moving: false,
    quiet: 0,
    unkept: 0,
    vase: work.set ? 1 : 0,
    goes: 'up',
    set: work.set,
    today,
    turn: 0,
    spin: 0,
    stood: work.set ? 9 : 0,
    comes: 1,
    left: 0,
    seconds: 0,
    tells: 0,
    events: [],
  };
}
