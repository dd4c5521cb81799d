import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { BOX, CELL, COLUMNS, CRANK, LANES, laneX, PAPER, STAGE, STEEP, seen } from './looks';
import { type Comb, leftToHand, type Strip, stripOf, taskOf } from './strips';

/** One turn of the handle draws in so many columns. */
const TURN = 8;
/** Where the paper is read, above the middle of the slot. */
export const READ = 16;
export const START = -PAPER.ahead;
export const END = COLUMNS - 1 + PAPER.behind;

type Tooth = {
  /** How far the wheel has bent it just now. */
  lift: number;
  /** How loud it rings. */
  ring: number;
  age: number;
};
/** A disc of paper: it falls, lies, hops when its hole sounds, and is a star at the end. */
export type Dot = {
  hole: number;
  x: number;
  y: number;
  floor: number;
  up: number;
  speed: number;
  turn: number;
  /** How far it is on its way to the wall, or back into its hole. */
  star: number;
  back: number;
};

export type Kept = {
  round: number;
  /** A hole is `lane + 15 * column`. */
  holes: number[];
  /** Those among them that were played on the comb while the strip ran: its second voice. */
  voice: number[];
  marks: number[];
  comb: Comb;
  /** Which column is read, once it has been wound. */
  at: number;
  over: boolean;
  /** Strips that have run through: small signs in the sky, newest last. */
  sky: Hung[];
};
export type Hung = { comb: Comb; holes: number[] };

export type BoxEvent =
  | { what: 'note'; lane: number; comb: Comb; loud: number }
  /** A finger on a tooth. What is played while the paper runs, stays in it. */
  | { what: 'pluck'; lane: number; comb: Comb; kept?: Partial<Kept> }
  /** A tooth that a ring has promised a note. */
  | { what: 'gap' }
  /** The finger is on a lane, and hears it before it punches. */
  | { what: 'lane'; lane: number; comb: Comb }
  | { what: 'punch' | 'patch'; lane: number; kept: Partial<Kept> }
  /** The last ring has become a hole. */
  | { what: 'whole' }
  | { what: 'land' }
  | { what: 'wheel'; speed: number }
  | { what: 'left'; kept: Partial<Kept> }
  | { what: 'dizzy' }
  | { what: 'dancer' }
  | { what: 'star'; lane: number; comb: Comb }
  | { what: 'through'; kept: Partial<Kept> }
  /** All stars are in their places. */
  | { what: 'stands' }
  | { what: 'hung'; kept: Partial<Kept> };

/** Where the slot is on the screen, how many points one of its own takes, and how high above it the rod hangs. */
export type Place = { x: number; y: number; scale: number; rod: number };

export type MusicBox = {
  place: Place;
  still: boolean;
  round: number;
  comb: Comb;
  sky: Hung[];
  holes: number[];
  voice: number[];
  marks: number[];
  /** From its first hole to its last: so wide is the tune on the wall. */
  span: { from: number; wide: number };
  /** The column of the last hole or ring. */
  last: number;
  /** Grows when a hole is new. */
  cut: number;
  at: number;
  angle: number;
  want: number;
  speed: number;
  held: boolean;
  teeth: Tooth[];
  dots: Dot[];
  /** The cell under the finger, and how deep the punch is. */
  lane: number;
  column: number;
  press: number;
  pressed: boolean;
  dancer: number;
  /** She was turned too fast: from 0 to 1. */
  dizzy: number;
  /** For those who wind without a finger on the glass. */
  winds: boolean;
  /** The column that is punched next without one. */
  typed: number;
  /** Which finger is where, or -1: one hand may wind while the other plays. */
  fingers: { paper: number; crank: number; comb: number };
  /** The tooth that was played last. */
  tooth: number;
  /** Earlier strips are a belt of signs: how far it has been drawn along, and by whom. */
  belt: { far: number; finger: number; x: number; way: number };
  /** Turned round, the box winds itself for whoever plays the comb. */
  duet: boolean;
  /** So long a light still runs along the comb: come and play. */
  invites: number;
  /** A jerk that runs up the paper. */
  jerk: number;
  jerkAge: number;
  night: number;
  over: boolean;
  /** While the strip is turned, from 0 to 1. */
  flip: number;
  way: 'over' | 'about' | 'fresh' | '';
  time: number;
  /** Seconds since anything moved. */
  calm: number;
  events: BoxEvent[];
};

const lying = (hole: number, n: number): Dot => {
  'worklet';
  const floor = 224 + 52 * hash01(7 * hole + 3 * n);
  return { hole, x: 184 * (2 * hash01(hole + 17 * n + 5) - 1), y: floor, floor, up: 0, speed: 0, turn: 6 * hash01(hole), star: 0, back: 0 };
};

const { title: _, ...BEGINNING } = stripOf(0);
export const FIRST: Kept = { round: 0, ...BEGINNING, voice: [], at: START, over: false, sky: [] };

export function placeBox({ width, height, top }: Room): Place {
  const scale = Math.max(0.1, Math.min(width / 412, (height - top) / 560));
  const y = height - 320 * scale;
  return { x: width / 2, y, scale, rod: (y - top - 24) / scale };
}

/** The table in front, where the discs lie, is free for words. */
export const busyOn = ({ y, scale, rod }: Place): Busy => ({ top: y - rod * scale, bottom: y + 212 * scale });

const lastOf = (holes: readonly number[]) => {
  'worklet';
  return Math.floor(Math.max(-LANES, ...holes) / LANES);
};

function spanOf(holes: readonly number[]) {
  'worklet';
  const columns = holes.map((hole) => Math.floor(hole / LANES));
  const from = Math.min(COLUMNS, ...columns);
  return { from, wide: Math.max(6, Math.max(0, ...columns) - from) };
}

const INVITES = 7;
/** Where the handle comes to rest when the strip is through: its knob would hang over the words. */
const ASIDE = -0.5;

export function newMusicBox({ round, holes, voice, marks, comb, at, over, sky }: Kept, place: Place, still: boolean): MusicBox {
  return {
    place,
    still,
    round,
    comb,
    sky,
    voice: [...voice],
    marks: [...marks],
    span: spanOf(holes),
    last: lastOf([...holes, ...marks]),
    dizzy: 0,
    winds: false,
    typed: -9,
    fingers: { paper: -1, crank: -1, comb: -1 },
    tooth: -1,
    belt: { far: 0, finger: -1, x: 0, way: 0 },
    duet: taskOf(round) === 'over' || taskOf(round) === 'about',
    invites: taskOf(round) === 'over' && !over ? INVITES : 0,
    calm: 0,
    holes: Array.from({ length: LANES * COLUMNS }, (_, at) => (holes.includes(at) && !marks.includes(at) ? 1 : 0)),
    cut: 0,
    at: over ? END + 1 : clamp(at, START, END),
    angle: over ? ASIDE : 0.9,
    want: 0.9,
    speed: 0,
    held: false,
    teeth: Array.from({ length: LANES }, () => ({ lift: 0, ring: 0, age: 9 })),
    dots: holes.map((hole) => ({ ...lying(hole, 1), star: over ? 1 : 0 })),
    lane: 0,
    column: 0,
    press: 0,
    pressed: false,
    dancer: 0.4,
    jerk: 0,
    jerkAge: 9,
    night: over ? 1 : 0,
    over,
    flip: 0,
    way: '',
    time: 0,
    events: [],
  };
}

/** How high a column hangs. */
export function heightOf(box: MusicBox, column: number) {
  'worklet';
  return -READ - (column - box.at) * CELL;
}

export function pressPaper(box: MusicBox, x: number, y: number) {
  'worklet';
  const column = Math.round(box.at + (-READ - y) / CELL);
  if (box.way || box.over || column < Math.ceil(box.at + 0.4) || column < 0 || column >= COLUMNS) {
    box.pressed = false;
    return;
  }
  const lane = clamp(Math.round(x / CELL + (LANES - 1) / 2), 0, LANES - 1);
  if (!box.pressed || lane !== box.lane) box.events.push({ what: 'lane', lane, comb: box.comb });
  box.lane = lane;
  box.column = column;
  box.pressed = true;
}

/** More discs than these would cover the table. */
const MOST = 200;

/** All open holes, without those that are just being closed. */
function holesOf({ dots }: MusicBox) {
  'worklet';
  return dots.filter(({ back }) => back === 0).map(({ hole }) => hole);
}

/** Crunch. On a hole, its disc comes back up and closes it. */
export function punch(box: MusicBox) {
  'worklet';
  if (!box.pressed) return;
  box.pressed = false;
  const { lane, column } = box;
  const hole = lane + LANES * column;
  if (box.holes[hole]) {
    const dot = box.dots.find((one) => one.hole === hole);
    if (!dot || dot.back > 0) return;
    dot.back = 0.001;
    box.events.push({ what: 'patch', lane, kept: { holes: holesOf(box) } });
    return;
  }
  if (box.dots.length >= MOST) return;
  box.holes[hole] = 1;
  const missed = box.marks.length;
  box.marks = box.marks.filter((mark) => mark !== hole);
  box.cut++;
  box.press = 1.4;
  box.last = Math.max(box.last, column);
  if (!box.dots.some((one) => one.hole === hole)) {
    const dot = lying(hole, box.cut);
    dot.floor = dot.y;
    dot.x = laneX(lane);
    dot.y = heightOf(box, column);
    dot.speed = 30;
    box.dots.push(dot);
  }
  box.events.push({ what: 'punch', lane, kept: { holes: holesOf(box), marks: box.marks } });
  if (missed && !box.marks.length) box.events.push({ what: 'whole' });
}

/** Without a finger on the glass one punches beat by beat. No lane leaves a beat out. */
export function typeHole(box: MusicBox, lane: number) {
  'worklet';
  box.calm = 0;
  if (box.over || box.way) return;
  if (box.typed < box.at) box.typed = Math.max(0, Math.ceil(box.at + 0.5));
  const column = box.typed++;
  if (lane < 0 || column >= COLUMNS || box.holes[lane + LANES * column]) return;
  box.lane = lane;
  box.column = column;
  box.pressed = true;
  punch(box);
}

/** So many columns too early or too late is still in time. */
const IN_TIME = 1.5;

/** A ring that runs from its end is a note for the hand. */
function ringAt(box: MusicBox, lane: number) {
  'worklet';
  if (taskOf(box.round) !== 'about') return undefined;
  return box.marks.find((mark) => mark % LANES === lane && Math.abs(Math.floor(mark / LANES) - box.at) < IN_TIME);
}

function openRing(box: MusicBox, ring: number) {
  'worklet';
  box.holes[ring] = 1;
  box.marks = box.marks.filter((mark) => mark !== ring);
  box.cut++;
}

/** A tooth sounds at once, and the running paper keeps it. */
export function pluck(box: MusicBox, lane: number) {
  'worklet';
  if (box.way || box.over) return;
  const { teeth, comb, at } = box;
  teeth[lane].ring = 0.9;
  teeth[lane].age = 0;
  if (box.duet && !box.held) box.winds = true;
  box.invites = 0;
  const ring = ringAt(box, lane);
  if (ring !== undefined) {
    openRing(box, ring);
    box.voice.push(ring);
    box.events.push({ what: 'pluck', lane, comb, kept: { voice: [...box.voice], marks: box.marks } });
    return;
  }
  const column = Math.floor(at);
  const hole = lane + LANES * column;
  if (box.speed === 0 || column < 0 || column >= COLUMNS || box.holes[hole] || box.dots.length >= MOST) {
    box.events.push({ what: 'pluck', lane, comb });
    return;
  }
  box.holes[hole] = 1;
  box.cut++;
  box.voice.push(hole);
  box.marks = box.marks.filter((mark) => mark !== hole);
  const dot = lying(hole, box.cut);
  box.dots.push({ ...dot, x: laneX(lane), y: 40, speed: 30 });
  box.events.push({ what: 'pluck', lane, comb, kept: { holes: holesOf(box), voice: [...box.voice], marks: box.marks } });
}

/** The steel teeth lie open in front of the slot. */
const COMB = { top: -8, bottom: 52 };
function strokeComb(box: MusicBox, x: number) {
  'worklet';
  const lane = clamp(Math.round(x / CELL + (LANES - 1) / 2), 0, LANES - 1);
  if (lane !== box.tooth) pluck(box, lane);
  box.tooth = lane;
}

const angleAt = (x: number, y: number) => {
  'worklet';
  return Math.atan2((y - seen(CRANK.y, BOX.front - 14)) / STEEP, x - CRANK.x);
};
export function turnCrank(box: MusicBox, x: number, y: number) {
  'worklet';
  const way = angleAt(x, y) - box.want;
  box.want += way - 2 * Math.PI * Math.round(way / (2 * Math.PI));
}
export function takeCrank(box: MusicBox, x: number, y: number) {
  'worklet';
  box.held = true;
  box.winds = false;
  box.want = box.angle;
  turnCrank(box, x, y);
}
export function leaveCrank(box: MusicBox) {
  'worklet';
  box.held = false;
  box.events.push({ what: 'left', kept: { at: Math.round(10 * box.at) / 10 } });
}

/** It winds by itself until it is through, or is stopped. */
export function windAlone(box: MusicBox) {
  'worklet';
  box.calm = 0;
  box.winds = !box.winds && !box.over;
}

/** Earlier strips hang small below the rod; so many of them are seen at once. */
export const SKY = { most: 24, seen: 5, step: 78, high: 46 };

/** Where one of them hangs: the newest is on the right, until the belt is drawn along. */
export function signX({ sky, belt }: Pick<MusicBox, 'sky' | 'belt'>, n: number) {
  'worklet';
  return (n - (sky.length - 1) + Math.min(sky.length, SKY.seen) / 2 - 0.5) * SKY.step + belt.far;
}

function drawBelt(box: MusicBox, x: number) {
  'worklet';
  const { belt, sky } = box;
  belt.far = clamp(belt.far + x - belt.x, 0, Math.max(0, sky.length - SKY.seen) * SKY.step);
  belt.way += Math.abs(x - belt.x);
  belt.x = x;
}

/** Where a hole stands on the wall when it is a star: the tune as it rises and falls. */
export function starOf(hole: number, { place: { rod }, span }: Pick<MusicBox, 'place' | 'span'>) {
  'worklet';
  const [lane, column] = [hole % LANES, Math.floor(hole / LANES)];
  const tall = Math.min(rod - 130, 300);
  return { x: 340 * ((column - span.from) / span.wide - 0.5), y: -48 - 0.5 * (rod - 130 - tall) - (tall * lane) / (LANES - 1) };
}

/** Another strip comes over the rod. What has run through stays in the sky. */
export function hangStrip(box: MusicBox, { comb, holes, marks }: Pick<Strip, 'comb' | 'holes' | 'marks'>, round: number) {
  'worklet';
  box.calm = 0;
  const ran = holesOf(box);
  const sky = ran.length
    ? [
        ...box.sky.filter((one) => one.holes.length !== ran.length || one.holes.some((hole) => !ran.includes(hole))),
        { comb: box.comb, holes: ran },
      ]
    : box.sky;
  box.sky = sky.slice(-SKY.most);
  box.round = round;
  box.comb = comb;
  box.marks = [...marks];
  box.voice = [];
  box.duet = false;
  box.invites = 0;
  box.holes.fill(0);
  for (const hole of holes) box.holes[hole] = 1;
  box.dots = holes.map((hole) => lying(hole, 1));
  box.last = lastOf([...holes, ...marks]);
  box.cut++;
  box.way = 'fresh';
  box.flip = 0;
  box.over = false;
  box.speed = 0;
  box.typed = -9;
  box.events.push({
    what: 'hung',
    kept: { round, comb, holes: [...holes], voice: [], marks: [...marks], at: START, over: false, sky: box.sky },
  });
}

/** A finger that did not draw the belt along has chosen a sign: it hangs there again as a strip. */
function leaveBelt(box: MusicBox) {
  'worklet';
  const { belt, sky } = box;
  belt.finger = -1;
  if (belt.way > 10 || !box.over || box.way) return;
  const hung = sky.findIndex((_, n) => Math.abs(signX(box, n) - belt.x) < SKY.step / 2);
  if (hung >= 0) hangStrip(box, { ...sky[hung], marks: [] }, 4 * Math.ceil(box.round / 4));
}

export function touchBox(box: MusicBox, id: number, pointX: number, pointY: number) {
  'worklet';
  box.calm = 0;
  const { place, fingers, sky, belt } = box;
  const [x, y] = [(pointX - place.x) / place.scale, (pointY - place.y) / place.scale];
  if (box.over) {
    if (box.night === 1 && y < 50 - place.rod + SKY.high && sky.length > 0) {
      box.belt = { ...belt, finger: id, x, way: 0 };
      return;
    }
    let near = -1;
    for (let n = 0; n < box.dots.length; n++) {
      const star = starOf(box.dots[n].hole, box);
      if (Math.hypot(star.x - x, star.y - y) < 26 && (near < 0 || Math.abs(star.x - x) < 9)) near = n;
    }
    if (near < 0) return;
    box.calm = 0;
    box.dots[near].turn += 1;
    box.events.push({ what: 'star', lane: box.dots[near].hole % LANES, comb: box.comb });
    return;
  }
  if (y > COMB.top && y < COMB.bottom) {
    fingers.comb = id;
    box.tooth = -1;
    strokeComb(box, x);
  } else if (y < 14) {
    if (fingers.paper >= 0) return;
    fingers.paper = id;
    pressPaper(box, x, y);
  } else if (x > 10 && y < 240) {
    if (fingers.crank >= 0) return;
    fingers.crank = id;
    takeCrank(box, x, y);
  } else if (Math.abs(x - STAGE.x) < 60 && y < 220) {
    box.dizzy = Math.max(box.dizzy, 0.35);
    box.events.push({ what: 'dancer' });
  }
}

export function moveBox(box: MusicBox, id: number, pointX: number, pointY: number) {
  'worklet';
  const { place, fingers } = box;
  const [x, y] = [(pointX - place.x) / place.scale, (pointY - place.y) / place.scale];
  if (fingers.paper === id) pressPaper(box, x, y);
  if (fingers.comb === id) strokeComb(box, x);
  if (fingers.crank === id) turnCrank(box, x, y);
  if (box.belt.finger === id) drawBelt(box, x);
}

export function leaveBox(box: MusicBox, id: number) {
  'worklet';
  box.calm = 0;
  const { paper, crank, comb } = box.fingers;
  box.fingers = { paper: paper === id ? -1 : paper, crank: crank === id ? -1 : crank, comb: comb === id ? -1 : comb };
  if (paper === id) punch(box);
  if (crank === id) leaveCrank(box);
  if (box.belt.finger === id) leaveBelt(box);
}

function turnedHole(hole: number, way: 'over' | 'about') {
  'worklet';
  const [lane, column] = [hole % LANES, Math.floor(hole / LANES)];
  return way === 'over' ? LANES - 1 - lane + LANES * column : lane + LANES * (COLUMNS - 1 - column);
}

/** `over`: left and right change places, and what rose falls. `about`: it runs from its end. */
export function turnStrip(box: MusicBox, way: 'over' | 'about') {
  'worklet';
  box.calm = 0;
  if (box.way) return;
  box.round++;
  const holes = holesOf(box).map((hole) => turnedHole(hole, way));
  box.marks = way === 'about' ? leftToHand(holes) : [];
  box.events.push({ what: 'hung', kept: { round: box.round, holes, voice: [], marks: box.marks, at: START, over: false } });
  box.voice = [];
  box.duet = true;
  box.invites = way === 'over' ? INVITES : 0;
  box.typed = -9;
  box.way = way;
  box.flip = 0;
  box.over = false;
  box.speed = 0;
}

function turned(box: MusicBox) {
  'worklet';
  const { way } = box;
  if (way !== 'over' && way !== 'about') return;
  const before = [...box.holes];
  for (let hole = 0; hole < before.length; hole++) box.holes[turnedHole(hole, way)] = before[hole];
  for (const dot of box.dots) dot.hole = turnedHole(dot.hole, way);
  for (const mark of box.marks) box.holes[mark] = 0;
  box.last = lastOf(holesOf(box));
  box.cut++;
}

const HUMS = 0.2;

function play(box: MusicBox, from: number, to: number) {
  'worklet';
  const asks = taskOf(box.round) === 'about';
  const way = Math.sign(to - from);
  for (let column = Math.max(0, Math.floor(Math.min(from, to))); column <= Math.min(COLUMNS - 1, Math.max(from, to)); column++) {
    if (!(way > 0 ? from < column && column <= to : to <= column && column < from)) continue;
    for (let lane = 0; lane < LANES; lane++) {
      const hole = lane + LANES * column;
      if (!box.holes[hole]) {
        if (!box.marks.includes(hole)) continue;
        // Where the hand is asked, the box hums what nobody plays.
        box.events.push(asks ? { what: 'note', lane, comb: box.comb, loud: HUMS } : { what: 'gap' });
        continue;
      }
      if (asks && box.teeth[lane].age < 0.8 && box.voice.includes(hole)) continue; // the hand was there already
      const loud = clamp(0.45 + 0.07 * Math.abs(box.speed), 0, 1);
      box.teeth[lane].ring = loud;
      box.teeth[lane].age = 0;
      box.speed *= 0.97;
      box.events.push({ what: 'note', lane, comb: box.comb, loud });
      for (const dot of box.dots) if (dot.hole === hole && dot.up === 0) dot.speed = 90 + 70 * loud;
    }
  }
  if (asks) for (const mark of box.marks) if (Math.floor(mark / LANES) < to - IN_TIME) openRing(box, mark);
  const next = way > 0 ? Math.ceil(to) : Math.floor(to);
  for (let lane = 0; lane < LANES; lane++) {
    const near = way && next >= 0 && next < COLUMNS && box.holes[lane + LANES * next] ? 1 - Math.abs(next - to) / 0.42 : 0;
    box.teeth[lane].lift = clamp(near, 0, 1);
  }
}

function stepDot(box: MusicBox, dot: Dot, dt: number) {
  'worklet';
  if (dot.back > 0) {
    dot.back = Math.min(1, dot.back + 2.4 * dt);
    return;
  }
  if (dot.y < dot.floor) {
    // paper is light: it swings down
    dot.speed = Math.min(dot.speed + 900 * dt, 250);
    dot.y = Math.min(dot.floor, dot.y + dot.speed * dt);
    if (!box.still) dot.x += 46 * Math.sin(7 * box.time + dot.turn) * dt;
    dot.turn += 5 * dt;
    if (dot.y < dot.floor) return;
    dot.speed = 40;
    box.events.push({ what: 'land' });
  } else if (dot.up > 0 || dot.speed > 0) {
    dot.up += dot.speed * dt;
    dot.speed -= 520 * dt;
    dot.turn += 3 * dt;
    if (dot.up <= 0) {
      dot.up = 0;
      dot.speed = dot.speed < -60 ? -0.35 * dot.speed : 0;
    }
  }
}

export function stepMusicBox(box: MusicBox, dt: number) {
  'worklet';
  box.time += dt;
  if (box.way) {
    const before = box.flip;
    box.flip = box.still ? 1 : Math.min(1, box.flip + dt / 2.2);
    if (before < 0.5 && box.flip >= 0.5) turned(box);
    const t = smoothstep(0, 1, box.flip);
    if (box.way === 'fresh') box.at = lerp(-(box.place.rod + 60) / CELL, START, t);
    else if (box.way === 'over') box.at = lerp(END + 1, START, smoothstep(0, 0.86, box.flip));
    else box.at = t < 0.5 ? lerp(END + 1, -24, 2 * t) : lerp(-24, START, 2 * t - 1);
    if (box.flip === 1) box.way = '';
  } else {
    box.invites = box.speed === 0 ? Math.max(0, box.invites - dt) : box.invites;
    const was = box.speed;
    // with somebody who plays along, it takes its time
    if (box.winds) box.speed += ((box.voice.length ? 2.4 : 4.2) - box.speed) * (1 - Math.exp(-3 * dt));
    // It has weight: it comes after the hand, and runs on a little.
    if (box.held) box.speed += (clamp(11 * (box.want - box.angle), -16, 16) - box.speed) * (1 - Math.exp(-16 * dt));
    else if (!box.winds) box.speed *= Math.exp(-1.9 * dt);
    if (!box.held && Math.abs(box.speed) < 0.16) box.speed = 0;
    const before = box.at;
    const notch = Math.floor((box.angle * 12) / (2 * Math.PI));
    box.angle += box.speed * dt;
    if (Math.floor((box.angle * 12) / (2 * Math.PI)) !== notch) box.events.push({ what: 'wheel', speed: Math.abs(box.speed) });
    // Whoever is turned like that sees the room go round.
    const giddy = Math.abs(box.speed) > 9.5 ? 0.55 * dt : -0.3 * dt;
    if (box.dizzy < 1 && box.dizzy + giddy >= 1) box.events.push({ what: 'dizzy' });
    box.dizzy = clamp(box.dizzy + giddy, 0, 1);
    // The last of the strip slips through by its own weight, and so does what nobody has punched.
    const blank = box.speed > 0.5 && before > box.last + 2 ? 7 * dt : 0;
    const slip = before > COLUMNS - 0.6 && box.speed >= 0 ? 3 * dt : blank;
    const to = before + slip + (box.speed * dt * TURN) / (2 * Math.PI);
    box.at = clamp(to, START, END + 1);
    if (to < START) box.speed = 0;
    if (!box.still && Math.abs(box.speed - was) > 60 * dt && box.jerkAge > 0.3) {
      box.jerk = clamp((box.speed - was) / 3, -1, 1);
      box.jerkAge = 0;
    }
    play(box, before, box.at);
    if (box.over) {
      const off = box.angle - ASIDE;
      box.angle -= (off - 2 * Math.PI * Math.round(off / (2 * Math.PI))) * (1 - Math.exp(-2 * dt));
    }
    if (!box.over && box.at >= END) {
      box.over = true;
      box.span = spanOf(holesOf(box));
      box.winds = false;
      box.held = false;
      box.pressed = false;
      box.invites = 0;
      box.fingers = { paper: -1, crank: -1, comb: -1 };
      box.events.push({ what: 'through', kept: { over: true, at: START, holes: holesOf(box), marks: [] } });
    }
  }
  box.jerkAge += dt;
  const dance = 0.9 * box.speed;
  const risen = box.over && box.night === 1 && box.dots.every(({ star }) => star === 1);
  box.dancer += (box.over ? 0.5 : dance) * dt;
  box.press = box.pressed ? Math.min(0.6, box.press + 7 * dt) : Math.max(0, box.press - 5 * dt);
  for (const tooth of box.teeth) {
    tooth.age += dt;
    tooth.ring *= Math.exp(-1.7 * dt);
  }
  box.night = clamp(box.night + (box.over ? 0.6 : -1.4) * dt, 0, 1);
  for (const dot of box.dots) {
    stepDot(box, dot, dt);
    // They rise in the order of the tune.
    const turn = Math.floor(dot.hole / LANES) / COLUMNS;
    const rises = box.over && box.night > 0.45 + 0.5 * turn;
    dot.star = box.still ? (rises ? 1 : 0) : clamp(dot.star + (rises ? 0.5 : -1.3) * dt, 0, 1);
  }
  const shut = box.dots.findIndex((dot) => dot.back === 1);
  if (shut >= 0) {
    const [{ hole }] = box.dots.splice(shut, 1);
    box.holes[hole] = 0;
    box.cut++;
  }
  if (!risen && box.over && box.night === 1 && box.dots.every(({ star }) => star === 1)) box.events.push({ what: 'stands' });
  const moves = box.way || box.held || box.invites > 0 || box.speed !== 0 || box.press > 0 || (box.over && !risen);
  const rings = box.teeth.some(({ ring }) => ring > 0.02);
  const flies = box.dots.some(
    ({ y, floor, up, speed, back, star }) => y < floor || up > 0 || speed > 0 || back > 0 || (!box.over && star > 0),
  );
  box.calm = moves || rings || flies || (box.night > 0 && !box.over) ? 0 : box.calm + dt;
}

/** Stars twinkle for a while, and the dancer turns among them. */
const TWINKLES = 20;

export function resting({ calm, over, fingers, belt, dizzy }: MusicBox) {
  'worklet';
  return Math.max(fingers.paper, fingers.crank, fingers.comb, belt.finger) < 0 && dizzy === 0 && calm > (over ? TWINKLES : 0.5);
}
