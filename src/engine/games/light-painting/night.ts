import type { SkImage, SkSurface } from '@shopify/react-native-skia';
import { lerp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { SPROUT } from './bean';
import { ladderIn, newWorms } from './company';
import { FROGS } from './frogs';
import { type Guide, guideTo } from './guide';
import { type Exposure, exposureOf, type Film, type Sweep } from './kept';
import { LAND, type Land, NIGHTS, PLACES, type PlaceName, STANDS } from './looks';
import { moonIn } from './moon';
import { type Moth, newMoths } from './moths';
import { railsTo } from './rides';
import { SKYLINES } from './skylines';
import { starsIn } from './stars';
import { WINDOWS } from './street';
import type { Flight } from './tosses';

/**
 * `size`: points of the window for one of the land, whose picture begins at `left`, `corner`; `high` is all that can be seen. In a wide
 * window the camera covers its sides.
 */
export type Place = Room & { name: PlaceName; size: number; left: number; corner: number; high: number };

/** What a place was waiting for, and all that stands there is seen. */
export type Wonder =
  'burns' | 'rounds' | 'veils' | 'dances' | 'sings' | 'merry' | 'flees' | 'peals' | 'blooms' | 'moons' | 'dawns' | 'choir';

export type NightEvent =
  | { what: 'opens' | 'undone' | 'closes' | 'printed' | 'on' | 'off' | 'wakes' | 'breathes in' | 'breathes out' }
  | { what: 'climbs' | 'sits' | 'smokes' | 'swims' | 'dare' | 'arrives' | 'waves' }
  | { what: 'warms' | 'flies' | 'answers' | 'lands' | 'settles' | 'glows' | 'shows' }
  | { what: 'leaps' | 'splashes' | 'throws' | 'repeats' | 'fizzes' | 'lifts' | 'shivers' | 'stirs' | Wonder }
  | { what: 'links' | 'hangs' | 'croaks' | 'sprouts'; nth: number }
  | { what: 'plays' | 'sleeps'; high: number; tone: number; again?: boolean }
  | { what: 'tolls'; loud: number }
  | { what: 'shines'; speed: number; air: boolean }
  | { what: 'found'; thing: number; name: string }
  | { what: 'steps'; stand: number }
  | { what: 'exposed'; film: Exposure; seconds: number; stands: number; woken: boolean; gone: number; found: boolean[] };

export type Torch = {
  id: number;
  x: number;
  y: number;
  toX: number;
  toY: number;
  /** How bright it shines now, from 0 to 1. */
  light: number;
  /** The light and the way since its last flash. */
  due: number;
  gone: number;
  /** Points a second. */
  speedX: number;
  speedY: number;
};

export type Night = {
  place: Place;
  land: Land;
  /** The shutter waits, is open, has closed (for a second all is black), or the photograph is there. */
  stage: 'waiting' | 'open' | 'black' | 'photograph';
  /** Seconds in this stage, and for which the film was exposed. */
  since: number;
  seconds: number;
  /** Unheld, it goes back to its place. */
  torch: Torch;
  sweeps: Sweep[];
  /** All light so far: x, y and how much. */
  flashes: number[];
  /** Changes when light is taken away. */
  edition: number;
  /** How much light each thing got, and whether it was seen. */
  lights: number[];
  found: boolean[];
  /** How many places the snowman has had, how much light he got at the last one, and for how long nobody looked. */
  stands: number;
  stared: number;
  unseen: number;
  /** The lighthouse is awake: where its light points to, in radians, and seconds until it next falls on something. At other places: how far the wheel or the ghost has gone round, and how near the ghost has come. */
  woken: boolean;
  beam: number;
  beams: number;
  /** Somebody large breathes: seconds of this breath. */
  breath: number;
  /** How far whoever moves has come, or whatever grows has grown, from 0 to 1; how fast it rises, and how far it will come. */
  gone: number;
  rises: number;
  comes: number;
  /** Flashes that the ship has counted, those it still has to give back, and seconds since the last of them; or frogs in the right order. */
  counted: number;
  answers: number;
  blink: number;
  moths: Moth[];
  /** The way of light that a cat takes to the moon, x and y again and again, and how much each glow-worm shines. */
  ladder: number[];
  glows: number[];
  /** Stars that belong together, and those that this sweep has joined; or parts of the rails that were lit. */
  stars: number[][];
  linked: boolean[];
  /** What somebody has made here, as it is kept; what is in the air; which window or frog the torch is on, and the last beat that was played. */
  own: number[];
  flights: Flight[];
  touched: number;
  played: number;
  /** A firefly shows what could be done. */
  guide?: Guide;
  quiet: number;
  unkept: number;
  events: NightEvent[];
  drawn: Drawn;
};

/** What drawing remembers: how much of the light and of the torch's ways lies on their sheets already, and pictures of these. */
export type Drawn = {
  film?: SkSurface;
  light: number;
  glowing?: SkImage;
  ways?: SkSurface;
  sweep: number;
  point: number;
  hanging?: SkImage;
  /** So far the light in the air reaches: left, top, right and bottom. */
  air: [number, number, number, number];
  edition: number;
};

export const NOWHERE = [999, 999, -999, -999] as const;

/** Below lies the camera, with its release in the middle; nothing is seen through its last points. */
export const [CAMERA, COVERED] = [74, 20];

/** So much of a place has to be seen from top to bottom, in its points. */
const LEAST_HIGH = 700;

export function placeIn(room: Room, land: number): Place {
  const size = Math.max(0.1, Math.min(room.width / LAND.width, room.height / LEAST_HIGH));
  const [left, corner] = [(room.width - LAND.width * size) / 2, room.height - LAND.height * size];
  return { ...room, name: NIGHTS[land % NIGHTS.length], size, left, corner, high: room.height / size };
}

export const busyOn = ({ top, bottom }: Place) => ({ top, bottom: bottom - CAMERA });

/** Where the release is, in points of the window. */
export const releaseAt = ({ width, bottom }: Room) => {
  'worklet';
  return { x: width / 2, y: bottom - 38 };
};

/** Below this line there is only ground, and no sky has to be drawn; but water shows what hangs over it. */
export const skyEnd = ({ mirror }: Land) => {
  'worklet';
  return mirror ? LAND.height : 446;
};

/** Where the balloon's basket stands or the keel of whoever swims lies, and how large it is. */
export function walkerAt({ place, gone }: Pick<Night, 'place' | 'gone'>) {
  'worklet';
  if (place.name === 'pasture') {
    const up = gone * gone * (3 - 2 * gone);
    return { x: lerp(237, 285, up), y: lerp(573, moonIn(place.high).y + 195, up), size: lerp(1, 0.72, up) };
  }
  if (place.name === 'lake') return { x: lerp(520, 232, gone), y: 616, size: 0.94 };
  // on the sea, who is nearer is larger and lies lower
  const size = lerp(0.16, 0.86, gone);
  return { x: lerp(92, 200, gone), y: 435 + 111 * size, size };
}

/** Where the torch lies, in points of the land: first so that it is found, and later where it covers little of what there is to see. */
export const restOf = ({ bottom, size, corner }: Place, found: boolean) => {
  'worklet';
  const [side, up] = found ? [30, 46] : [96, 88];
  return { x: LAND.width - side / size, y: (bottom - CAMERA - up - corner) / size };
};

/** Higher than this, nothing stands on the ground. */
const OPEN_SKY = 190;

/** A place in the sky of a window so high, in ours: from the moon on, up and down, all is a little nearer or further. */
const fitted = (high: number) => (y: number, before: number) => {
  if (!before || Math.abs(before - high) < 1 || y > OPEN_SKY) return y;
  const [was, is] = [moonIn(before).y, moonIn(high).y];
  if (y > was) return lerp(is, OPEN_SKY, (y - was) / (OPEN_SKY - was));
  const [wasTop, isTop] = [LAND.height - before, LAND.height - high];
  return lerp(isTop, is, (y - wasTop) / (was - wasTop));
};

/** Whether there is only air at a place: there the way of the torch hangs glowing; elsewhere its light falls on something. */
export function inAir(name: PlaceName, x: number, y: number) {
  'worklet';
  const line = SKYLINES[name];
  return y < line[Math.max(0, Math.min(line.length - 1, Math.floor(x / 8)))];
}

/** Those who wait until a light wakes them. */
const ASLEEP: Partial<Record<PlaceName, number[]>> = { street: WINDOWS.map(() => 0), pond: FROGS.map(() => 0) };

export function newNight(film: Film, place: Place): Night {
  const { flashes, sweeps, own } = exposureOf(film, fitted(place.high));
  const land: Land = PLACES[place.name];
  const rest = restOf(place, sweeps.length > 0);
  const stars = place.name === 'hilltop' ? starsIn(place.high) : [];
  // before anybody shines, all glow-worms do
  const gone = place.name === 'oak' && !sweeps.length ? 1 : film.gone;
  return {
    place,
    land,
    stage: film.taken ? 'photograph' : sweeps.length ? 'open' : 'waiting',
    since: film.taken ? 99 : 0,
    seconds: film.seconds,
    torch: { id: -1, ...rest, toX: rest.x, toY: rest.y, light: 0, due: 0, gone: 0, speedX: 0, speedY: 0 },
    flashes: [...flashes],
    sweeps: [...sweeps],
    edition: 1,
    lights: land.things.map((_, n) => (film.found[n] ? 1 : 0)),
    found: land.things.map((_, n) => film.found[n] ?? false),
    stands: Math.min(STANDS.length, Math.max(1, film.stands)),
    stared: 0,
    unseen: 0,
    woken: film.woken,
    beam: 0,
    beams: gone,
    breath: 0,
    gone,
    rises: 0,
    comes: gone,
    counted: 0,
    answers: 0,
    blink: 0,
    moths: place.name === 'garden' ? newMoths(film.gone) : [],
    ladder: place.name === 'roofs' && gone > 0 ? ladderIn(sweeps, place.high) : [],
    glows: place.name === 'oak' ? newWorms(gone) : (ASLEEP[place.name] ?? []).slice(),
    stars,
    linked: place.name === 'valley' ? railsTo(gone) : stars.map(() => gone === 1),
    own: place.name === 'patch' && !own.length ? [...SPROUT] : [...own],
    flights: [],
    touched: -2,
    played: -1,
    guide: guideTo(place, stars),
    quiet: 0,
    unkept: 0,
    events: [],
    drawn: { light: 0, sweep: 0, point: 0, air: [...NOWHERE], edition: 0 },
  };
}
