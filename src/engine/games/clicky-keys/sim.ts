import { approach, type Swing, swing } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import { CAPS, DOWN, KEYS } from './keys';
import { type Way, wayOf } from './letters';
import { type Page, setPage, type Written, wordAt, writtenOf } from './page';
import type { KeyPlace } from './places';
import { TYPE } from './type';

export type Key = Swing & {
  /** The finger on it, or none. */
  finger: number;
  /** It was struck, and has not come up yet: a key that only rattles makes no sound of its own. */
  struck: boolean;
  /** A quick tap is over before the key is down: it goes down all the same. */
  stays: number;
  /** To which side it leans under a finger that is not in its middle, from -1 to 1. */
  lean: number;
  dress: number;
};

export type Finger = {
  id: number;
  x: number;
  y: number;
  fromX: number;
  fromY: number;
  held: number;
  on: number;
  what: 'key' | 'ball' | 'knob' | 'sheet' | 'none';
  pace: number;
};

/** A cap that was pulled off: where it hangs, from its place on the keyboard. */
export type Loose = { key: number; x: Swing; y: Swing; finger: number; left: boolean };

/** A sign that was taken off the sheet, on its way down. */
export type Crumb = { sign: number; x: number; y: number; vx: number; vy: number; turn: number; age: number };

/** A finished letter that was taken out of the slot again. */
export type Old = {
  page: Page;
  /** Which one, from the oldest. */
  n: number;
  /** From the slot to where it is read. */
  at: Swing;
  leaves: boolean;
  /** The one to come when it has gone back, or none. */
  next?: number;
};

export type KeptTyping = Written & { typed: number; dress: number };
/** `row` is the line that a letter has reached. */
export type TypingEvent =
  | { what: 'down'; key: number; cap: number; dress: number; hard: number; alone: boolean }
  | { what: 'up'; key: number; cap: number; dress: number; hard: number }
  | { what: 'wrote'; page: Written; typed: number }
  | { what: 'struck' | 'taken'; column: number }
  | { what: 'waits'; for: 'ball' | 'knob' }
  | { what: 'teeth'; pace: number }
  | { what: 'notch' | 'rattles' | 'rustles' | 'rings' | 'flies' | 'pulled' | 'seated' | 'pushes' | 'aside' | 'next' | 'gave' }
  | { what: 'took'; page: Written }
  | { what: 'line' | 'dressed'; kept: Partial<KeptTyping> }
  | { what: 'lies'; page: Written; kept: KeptTyping };

export type Typing = {
  place: KeyPlace;
  still: boolean;
  keys: Key[];
  fingers: Finger[];
  loose?: Loose;
  /** Keys change their dress one after the other, from the one that was pulled. */
  wave: { x: number; z: number; age: number };
  dress: number;
  page: Page;
  typed: number;
  /** Strokes a second, of late. */
  pace: number;
  /** Where the ball stands on its rail, in points; `strike` falls from 1 after each stroke, `shake` while it refuses. */
  ball: Swing & { strike: number; shake: number; turn: number };
  /** What a line waits for: the typewriter's ball has to be pushed home, and a roller that sticks has to be turned. */
  waits?: 'ball' | 'knob';
  waited: number;
  /** The knob jumps when it is needed. */
  nudge: number;
  /** Who writes without a finger: seconds to the next stroke, strokes that are wanted, and for how long a finger has been in the way. */
  alone: { next: number; owes: number; held: number; hurries: number };
  /** Lines that have come out of the roller; how the sheet sways, and the bell. */
  rolled: Swing;
  sway: Swing;
  bell: Swing;
  phase: 'types' | 'rings' | 'flies' | 'lies' | 'leaves';
  for: number;
  crumbs: Crumb[];
  drawer: Written[];
  old?: Old;
  busy: boolean;
  events: TypingEvent[];
};

export const FIRST: KeptTyping = { letter: 0, hand: '', rows: [], aside: 0, typed: 0, dress: 0 };
export const FLIES = 1.9;
export const LEAVES = 0.55;
const RINGS = 0.75;
/** A cap comes off after so long a press, pulled up by so many of its widths. */
export const SITS = 0.3;
export const PULLS = 0.5;
export const TOOTH = 9;
/** Lines that an empty sheet lacks until it is seen. */
const UNSEEN = -2.2;
/** Whoever writes alone looks at the empty sheet first, and is patient with a finger for so long. */
const LOOKS = 1.4;
const PATIENT = 1.6;
const CRUMBS = 24;

/** The typewriter comes with the letters that need it. */
const dressOf = (way: Way) => {
  'worklet';
  return way === 'waits' || way === 'sticks' ? 1 : 0;
};

export function ballPlace({ sheet }: KeyPlace, column: number) {
  'worklet';
  return sheet.left + sheet.margin + (column + 0.5) * sheet.pitch;
}

/** The sign that comes next, or the last one. */
export function signAt({ page, typed }: Pick<Typing, 'page' | 'typed'>) {
  'worklet';
  return page.signs[clamp(typed, 0, page.strokes - 1)];
}

export const newTyping = (kept: KeptTyping, place: KeyPlace, drawer: readonly Written[] = []): Typing => {
  'worklet';
  const page = setPage(kept);
  const typed = clamp(kept.typed, 0, page.strokes - 1);
  const { row, column } = signAt({ page, typed });
  return {
    place,
    still: place.still,
    keys: KEYS.map(() => ({ at: 0, speed: 0, finger: -1, struck: false, stays: 0, lean: 0, dress: kept.dress })),
    fingers: [],
    wave: { x: 0, z: 0, age: 9 },
    dress: kept.dress,
    page,
    typed,
    pace: 0,
    ball: { at: ballPlace(place, column), speed: 0, strike: 0, shake: 0, turn: 0 },
    waited: 9,
    nudge: 0,
    alone: { next: LOOKS, owes: 0, held: 0, hurries: 0 },
    rolled: { at: page.rows[row], speed: 0 },
    sway: { at: 0, speed: 0 },
    bell: { at: 0, speed: 0 },
    phase: 'types',
    for: 0,
    crumbs: [],
    drawer: [...drawer],
    busy: false,
    events: [],
  };
};

/** Where the ball wants to be: at the next sign, or at the end of a line that nobody has closed. */
function ballGoes(typing: Typing) {
  'worklet';
  const { place, page, typed, waits } = typing;
  if (waits === 'ball') return ballPlace(place, page.signs[typed - 1].column + 1);
  return ballPlace(place, signAt(typing).column);
}

/** The line that lies in front of the ball. */
export function rowNow(typing: Typing) {
  'worklet';
  const { page, typed, waits, phase } = typing;
  // what is left of a letter comes out of the roller before it flies
  if (phase !== 'types' && page.way === 'strips') return page.rows.length - 1;
  return waits ? page.signs[typed - 1].row : signAt(typing).row;
}

export function nextLine(typing: Typing) {
  'worklet';
  const { page, typed, dress, events } = typing;
  typing.waits = undefined;
  events.push({ what: 'line', kept: { ...writtenOf(page, typed), typed, dress } });
}

/** The ball is home. If the roller sticks, that is only half of it. */
export function comeHome(typing: Typing) {
  'worklet';
  if (typing.page.way !== 'sticks') return nextLine(typing);
  typing.waits = 'knob';
  typing.waited = 0;
}

/** A sign flies off the sheet and falls over the keys. */
function takeOff({ place, page, typed, crumbs, ball }: Typing) {
  'worklet';
  const { sign } = page.signs[typed];
  const [a, b] = [hash01(typed + 0.3), hash01(typed + 0.8)];
  if (crumbs.length === CRUMBS) crumbs.shift();
  crumbs.push({ sign, x: ball.at, y: place.slot - 6, vx: 130 * (a - 0.5), vy: -150 - 90 * b, turn: 8 * (b - 0.5), age: 0 });
}

function strike(typing: Typing, lean: number) {
  'worklet';
  const { page, typed, ball, pace, events, waits } = typing;
  if (typing.phase !== 'types') return;
  if (waits) {
    if (waits === 'ball') ball.shake = 1;
    else typing.nudge = 1;
    events.push({ what: 'waits', for: waits });
    return;
  }
  const { sign, column, row } = page.signs[typed];
  const strips = page.way === 'strips';
  if (strips) takeOff(typing);
  else {
    const hasty = clamp((pace - 5) / 7, 0, 1);
    const mark = page.marks[typed];
    mark.ink = 0.66;
    mark.lean = 0.2 * lean + 0.16 * hasty * (hash01(typed) - 0.5);
    mark.rise = 2.4 * hasty * (hash01(typed + 0.5) - 0.5);
  }
  ball.strike = 1;
  ball.turn += 1.1 + 2 * hash01(sign);
  typing.pace += 1 / 0.5;
  typing.typed++;
  events.push({ what: strips ? 'taken' : 'struck', column });
  if (typing.typed === page.strokes) {
    typing.phase = 'rings';
    typing.for = 0;
    typing.bell.speed = 9;
    events.push({ what: 'rings' });
  } else if (page.signs[typing.typed].row !== row) {
    if (typing.dress === 1 && page.way !== 'answers' && !strips) {
      typing.waits = 'ball';
      typing.waited = 0;
    } else nextLine(typing);
  }
}

/** The key at a place of the window. */
export function keyAt({ place: { left, back, unit } }: Typing, x: number, y: number) {
  'worklet';
  const [u, v] = [(x - left) / unit, (y - back + 0.1 * unit) / unit / DOWN];
  return KEYS.findIndex(({ cap, x: midX, z }) => Math.abs(u - midX) < CAPS[cap].wide / 2 && Math.abs(v - z) < CAPS[cap].deep / 2);
}

function goDown(typing: Typing, n: number, alone: boolean) {
  'worklet';
  const key = typing.keys[n];
  key.struck = true;
  key.stays = 0.07;
  key.at = Math.max(key.at, 0.3); // seen in the very next frame
  const hard = clamp(0.5 + typing.pace / 14, 0, 1);
  typing.events.push({ what: 'down', key: n, cap: KEYS[n].cap, dress: key.dress, hard, alone });
}

export function press(typing: Typing, finger: Finger, n: number, lean: number) {
  'worklet';
  const key = typing.keys[n];
  if (typing.loose?.key === n) return;
  const { left, unit } = typing.place;
  const { cap, x } = KEYS[n];
  finger.on = n;
  key.finger = finger.id;
  key.lean = clamp(((finger.x - left) / unit - x) / (CAPS[cap].wide / 2), -1, 1) * 0.7;
  goDown(typing, n, false);
  strike(typing, lean);
}

export function letGo(typing: Typing, finger: Finger) {
  'worklet';
  if (finger.what !== 'key' || finger.on < 0) return;
  const key = typing.keys[finger.on];
  if (key.finger === finger.id) key.finger = -1;
  finger.on = -1;
}

/** Everything on the case jumps a little, most of all what is near. */
export function rattle({ keys, place, events }: Typing, x: number, y: number, hard: number) {
  'worklet';
  const [u, v] = [(x - place.left) / place.unit, (y - place.back) / place.unit / DOWN];
  keys.forEach((key, n) => {
    key.speed += (hard * 9) / (1 + (KEYS[n].x - u) ** 2 + (KEYS[n].z - v) ** 2);
  });
  events.push({ what: 'rattles' });
}

/** A finger is in the way: the key under it pushes, and after a while there is a remark about it. */
function pushBack(typing: Typing, dt: number) {
  'worklet';
  const { alone, page, typed, keys, fingers, events } = typing;
  const before = alone.held;
  alone.held += dt;
  alone.hurries = 7;
  for (const { on } of fingers) {
    if (on >= 0 && alone.held > 0.25) keys[on].speed -= 2600 * dt * Math.max(0, Math.sin(16 * alone.held));
  }
  if (Math.floor(before / 0.4) !== Math.floor(alone.held / 0.4)) events.push({ what: 'pushes' });
  if (page.aside > 0 || alone.held < PATIENT || typed > page.strokes - 12) return;
  typing.page = setPage({ ...writtenOf(page, typed), aside: wordAt(page, typed) + 1 });
  events.push({ what: 'aside' });
}

/** Keys that go down by themselves: the letter is an answer, or was asked for by somebody who does not use fingers. */
function writeAlone(typing: Typing, dt: number) {
  'worklet';
  const { alone, page, phase, keys, fingers, waits, old } = typing;
  const answers = page.way === 'answers';
  if (phase !== 'types' || waits || old || (!answers && alone.owes === 0)) return false;
  if (answers && alone.owes === 0 && fingers.some(({ what, on }) => what === 'key' && on >= 0)) {
    pushBack(typing, dt);
    return true;
  }
  alone.held = 0;
  alone.next -= dt;
  if (alone.next > 0) return true;
  const { typed } = typing;
  const n = Math.floor(hash01(typed + 0.17 * page.letter) * keys.length);
  if (keys[n].finger < 0 && typing.loose?.key !== n) goDown(typing, n, true);
  strike(typing, 0);
  const sign = TYPE[page.signs[typed].sign];
  const rests = sign === '.' || sign === '!' || sign === '?' ? 0.75 : sign === ',' ? 0.3 : 0;
  const quick = alone.hurries > 0 || alone.owes > 0;
  alone.next = quick ? 0.06 : 0.13 + 0.16 * hash01(typed) + rests;
  alone.hurries = Math.max(0, alone.hurries - 1);
  alone.owes = Math.max(0, alone.owes - 1);
  return true;
}

/** Types to the end of the line, with whatever that takes. */
export function typeLine(typing: Typing) {
  'worklet';
  const { page, waits } = typing;
  if (typing.phase !== 'types' || typing.old) return;
  if (waits) nextLine(typing);
  const { row } = signAt(typing);
  let end = typing.typed;
  while (end < page.strokes && page.signs[end].row === row) end++;
  typing.alone.owes = end - typing.typed;
  typing.alone.next = 0;
}

function stepKeys(typing: Typing, dt: number) {
  'worklet';
  const { keys, wave, events, page } = typing;
  wave.age += dt;
  let moves = wave.age < 1;
  for (let n = 0; n < keys.length; n++) {
    const key = keys[n];
    const { x, z, cap } = KEYS[n];
    if (key.dress !== typing.dress && wave.age > 0.12 * Math.hypot(x - wave.x, z - wave.z) && typing.loose?.key !== n) {
      key.dress = typing.dress;
      key.at = 0.9;
    }
    const down = key.finger >= 0 || key.stays > 0;
    key.stays = Math.max(0, key.stays - dt);
    const before = key.at;
    if (swing(key, down ? 1 : 0, dt, down ? 95 : 62, down ? 0.8 : 0.5)) moves = true;
    if (key.at > 1.04) {
      key.at = 1.04;
      key.speed *= -0.2;
    }
    if (key.struck && !down && before > 0.35 && key.at <= 0.35) {
      key.struck = false;
      events.push({ what: 'up', key: n, cap, dress: key.dress, hard: clamp(-key.speed / 30, 0, 1) });
      if (typing.phase === 'types') events.push({ what: 'wrote', page: writtenOf(page, typing.typed), typed: typing.typed });
    }
    if (!down) key.lean = approach(key.lean, 0, dt, 0.05);
  }
  return moves;
}

/** A loose cap flies home and takes its place with a click. */
function stepLoose(typing: Typing, dt: number) {
  'worklet';
  const { loose, place, keys, events } = typing;
  if (!loose) return false;
  if (loose.finger >= 0) return true;
  const moves = swing(loose.x, 0, dt, 17, 0.75);
  if (!swing(loose.y, 0, dt, 17, 0.75) && !moves) loose.y.at = 0;
  if (Math.hypot(loose.x.at, loose.y.at) > 0.06 * place.unit) return true;
  typing.loose = undefined;
  const { x, z } = KEYS[loose.key];
  keys[loose.key].at = 0.7;
  events.push({ what: 'seated' });
  if (!loose.left) return true;
  typing.dress = 1 - typing.dress;
  typing.wave = { x, z, age: 0 };
  if (typing.dress === 0 && typing.waits) nextLine(typing);
  events.push({ what: 'dressed', kept: { dress: typing.dress } });
  return true;
}

function stepBall(typing: Typing, dt: number) {
  'worklet';
  const { ball, fingers } = typing;
  ball.strike = approach(ball.strike, 0, dt, 0.06);
  ball.shake = approach(ball.shake, 0, dt, 0.16);
  typing.nudge = approach(typing.nudge, 0, dt, 0.25);
  if (fingers.some(({ what }) => what === 'ball')) return true;
  const goes = ballGoes(typing);
  const back = Math.abs(goes - ball.at) > 30;
  const before = ball.at;
  const moves = swing(ball, goes, dt, back ? 17 : 55, back ? 0.85 : 0.6);
  ball.turn += (0.05 * (ball.at - before)) / 3;
  return moves || ball.strike > 0 || ball.shake > 0 || typing.nudge > 0;
}

/** Two soft signs of whatever a line waits for, and then it is patient. */
function stepWaiting(typing: Typing, dt: number) {
  'worklet';
  if (!typing.waits || typing.waited > 5) return false;
  const before = typing.waited;
  typing.waited += dt;
  for (const moment of [0.7, 2.6]) {
    if (before >= moment || typing.waited < moment) continue;
    if (typing.waits === 'knob') typing.nudge = 1;
    else typing.ball.shake = 0.6;
  }
  return true;
}

function stepCrumbs({ crumbs, place }: Typing, dt: number) {
  'worklet';
  for (const crumb of crumbs) {
    crumb.age += dt;
    crumb.vy += 900 * dt;
    crumb.x += crumb.vx * dt;
    crumb.y += crumb.vy * dt;
  }
  while (crumbs.length && (crumbs[0].age > 1.6 || crumbs[0].y > place.height + 20)) crumbs.shift();
  return crumbs.length > 0;
}

function enter(typing: Typing, phase: Typing['phase']) {
  'worklet';
  typing.phase = phase;
  typing.for = 0;
}

const MOST_KEPT = 40;

function stepPhase(typing: Typing, dt: number) {
  'worklet';
  const { phase, events, page, drawer, typed } = typing;
  typing.for += dt;
  if (phase === 'rings' && typing.for > RINGS) {
    enter(typing, 'flies');
    events.push({ what: 'flies' });
  } else if (phase === 'flies' && typing.for > FLIES) {
    enter(typing, 'lies');
    const letter = page.letter + 1;
    const written = writtenOf(page, typed);
    drawer.push(written);
    if (drawer.length > MOST_KEPT) drawer.shift();
    events.push({ what: 'lies', page: written, kept: { ...FIRST, letter, dress: dressOf(wayOf(letter)) } });
  } else if (phase === 'leaves' && typing.for > LEAVES) {
    const letter = page.letter + 1;
    typing.page = setPage({ ...FIRST, letter });
    typing.typed = 0;
    typing.waits = undefined;
    typing.alone = { next: LOOKS, owes: 0, held: 0, hurries: 0 };
    typing.rolled = { at: UNSEEN, speed: 0 };
    const dress = dressOf(typing.page.way);
    if (dress !== typing.dress) {
      typing.dress = dress;
      typing.wave = { x: 2.5, z: -0.5, age: 0 };
    }
    enter(typing, 'types');
    events.push({ what: 'next' });
  }
  return typing.phase !== 'types' && typing.phase !== 'lies';
}

/** The letter goes to the others, and an empty sheet comes out of the roller. */
export function nextLetter(typing: Typing) {
  'worklet';
  if (typing.phase === 'lies') enter(typing, 'leaves');
}

function bringOut(typing: Typing, n: number) {
  'worklet';
  typing.old = { n, page: setPage(typing.drawer[n]), at: { at: 0, speed: 0 }, leaves: false };
  typing.events.push({ what: 'took', page: typing.drawer[n] });
}

/** The newest letter comes out of the slot again; asked once more, the one before it; after the oldest, none. */
export function takeOut(typing: Typing) {
  'worklet';
  const { old, drawer, phase, events } = typing;
  if (phase === 'lies' || phase === 'leaves' || !drawer.length) return;
  if (!old) return bringOut(typing, drawer.length - 1);
  old.leaves = true;
  old.next = old.n > 0 ? old.n - 1 : undefined;
  events.push({ what: 'gave' });
}

export function putBack({ old, events }: Typing) {
  'worklet';
  if (!old || old.leaves) return;
  old.leaves = true;
  old.next = undefined;
  events.push({ what: 'gave' });
}

function stepOld(typing: Typing, dt: number) {
  'worklet';
  const { old } = typing;
  if (!old) return false;
  const moves = swing(old.at, old.leaves ? 0 : 1, dt, old.leaves ? 16 : 11, 0.85);
  if (!old.leaves) return moves;
  if (old.at.at > 0.03) return true;
  typing.old = undefined;
  if (old.next !== undefined) bringOut(typing, old.next);
  return true;
}

export function stepTyping(typing: Typing, dt: number) {
  'worklet';
  const { fingers, page, typed, rolled, sway, bell } = typing;
  typing.pace = approach(typing.pace, 0, dt, 0.5);
  let moves = typing.pace > 0.01;
  for (const finger of fingers) {
    finger.held += dt;
    finger.pace *= Math.exp(-dt / 0.08);
    moves = true;
    // ink runs as long as the letter is pressed to the paper
    if (finger.what === 'key' && finger.on >= 0 && typed > 0 && !typing.waits && finger.held > 0.1 && page.way !== 'strips') {
      page.marks[typed - 1].ink = Math.min(1.6, page.marks[typed - 1].ink + 0.9 * dt);
      typing.ball.strike = Math.max(typing.ball.strike, 0.75);
    }
  }
  moves = writeAlone(typing, dt) || moves;
  moves = stepKeys(typing, dt) || moves;
  moves = stepLoose(typing, dt) || moves;
  moves = stepBall(typing, dt) || moves;
  moves = stepWaiting(typing, dt) || moves;
  moves = stepCrumbs(typing, dt) || moves;
  moves = stepPhase(typing, dt) || moves;
  moves = stepOld(typing, dt) || moves;
  if (!fingers.some(({ what }) => what === 'knob')) moves = swing(rolled, typing.page.rows[rowNow(typing)], dt, 24, 0.7) || moves;
  if (!fingers.some(({ what }) => what === 'sheet')) moves = swing(sway, 0, dt, 13, 0.22) || moves;
  moves = swing(bell, 0, dt, 16, 0.06) || moves;
  typing.busy = moves;
}

export function resting({ busy, fingers }: Typing) {
  'worklet';
  return !busy && fingers.length === 0;
}
