import { approach, swing, towards } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { CELL, columnAt, columnX, INSIDE } from './bottles';
import { drop, settle } from './grains';
import { leaveTable, moveTable, pourWish, pressCork, reachAt, setDown, touchTable } from './hands';
import { keptOf, type Pour, type Table } from './table';

const STEP = 1 / 60;
/** Square points a second. */
const POURS = 2300;
/** A tap is a handful. */
const HANDFUL = 0.75;
/** A finger that has not moved for so many seconds rests. */
const RESTS = 0.2;
/** While sand moves it is kept so often, in seconds. */
const KEEPS = 0.3;
/** The first bottle rocks once by itself when its second layer lies, in radians a second: so one sees that it can lean, and what sand does then. */
const NUDGE = 9;
/** Sand that moves by itself, in grains a step, before it is heard. */
const HEARD = 5;

/** A full bottle corks itself for whoever pours on, or only looks at it for so many seconds. */
const TRIES = 2;
const LOOKS = 9;
/** So many free cells are room for more. */
const ROOM = 4;

/** Where the stream still finds room, once there is none below it. */
function roomIn(table: Table) {
  'worklet';
  const { tops, shape } = table.sand;
  const { roof } = INSIDE[shape];
  const reach = reachAt(table);
  let [best, most] = [-1, ROOM];
  for (let column = columnAt(-reach); column <= columnAt(reach); column++) {
    if (roof[column] - tops[column] <= most) continue;
    best = column;
    most = roof[column] - tops[column];
  }
  return best;
}

/** Tells whether it goes on. */
function pourOn(table: Table, pour: Pour) {
  'worklet';
  const { sand, lean, phone, events } = table;
  pour.since += STEP;
  if (pour.left && pour.since > HANDFUL) return false;
  pour.reach = Math.min(1, pour.reach + 3.2 * STEP);
  if (pour.reach < 1) return true;
  pour.due += (POURS * STEP) / CELL ** 2;
  let bare = 0;
  const grains = Math.floor(pour.due);
  pour.due -= grains;
  const { floor } = INSIDE[sand.shape];
  for (let n = 0; n < grains; n++) {
    // it does not fall on one place: it patters about
    const column = columnAt(pour.to + 5 * Math.sin(table.ran * 31) + 13 * (rand(sand) - 0.5));
    if (sand.tops[column] === floor[column]) bare++;
    if (drop(sand, column, pour.tone + 1, lean.at + phone)) continue;
    const room = roomIn(table);
    if (room >= 0) {
      const way = clamp(columnX(room) - pour.to, -1.2, 1.2);
      pour.to += way;
      pour.aside += way;
      continue;
    }
    events.push({ what: 'full' });
    table.full = true;
    if (++table.tries > TRIES) pressCork(table);
    return false;
  }
  events.push({ what: 'hiss', bare: bare / Math.max(1, grains) });
  return true;
}

function suck(table: Table) {
  'worklet';
  const { straw, sand } = table;
  if (!straw) return;
  for (let n = 0; n < straw.each && straw.cells.length; n++) {
    const at = straw.cells.pop() ?? 0;
    sand.cells[at] = straw.next.cells[at];
    sand.changed.push(at);
  }
  if (straw.cells.length) return;
  sand.tops = straw.next.tops;
  table.straw = undefined;
  table.events.push({ what: 'undone', kept: keptOf(table) });
}

function pressIn(table: Table) {
  'worklet';
  const { cork, events, still } = table;
  if (!table.corking || table.pours.length) return;
  // it goes down easily, then sticks, then goes in with a squeak
  const speed = cork < 0.55 ? 1.9 : cork < 0.7 ? 0.35 : 1.5;
  table.cork = still ? 1 : Math.min(1, cork + speed * STEP);
  if (cork < 0.7 && table.cork >= 0.7) events.push({ what: 'squeaks' });
  if (table.cork < 1) return;
  table.corking = false;
  setDown(table);
}

/** From the second layer on there is something to draw with, and in. */
const invites = ({ steps, drew, pours, stick, straw, corking, cork, done }: Table) => {
  'worklet';
  return steps.length > 1 && !drew && !pours.length && !stick && !straw && !corking && cork === 0 && !done ? 1 : 0;
};

function once(table: Table) {
  'worklet';
  const { sand, lean, pours, phone, stick, straw, events, still, done } = table;
  table.ran += STEP;
  table.purr = Math.max(0, table.purr - STEP);
  if (done) {
    // it stands on the table for a moment before it goes to the window
    const before = table.sill;
    table.sill = still ? 1 : Math.min(1, before + STEP / 2.2);
    if (before < 0.92 && table.sill >= 0.92) events.push({ what: 'sets' });
    if (table.sill > 0.6) table.came = approach(table.came, 1, STEP, 0.5);
    return;
  }
  table.quiet += STEP;
  if (table.full && table.quiet > LOOKS) pressCork(table);
  const before = table.waits;
  table.waits = still ? invites(table) : towards(before, invites(table), 1.8 * STEP);
  if (before < 1 && table.waits === 1 && !still && table.steps.length === 2 && !table.shelf.length) lean.speed += NUDGE;
  if (still) lean.at = lean.to;
  else swing(lean, lean.to, STEP, 10, 0.62);
  if (pours.length) {
    table.pours = pours.filter((pour) => {
      'worklet';
      return pourOn(table, pour);
    });
    if (!table.pours.length) events.push({ what: 'laid', kept: keptOf(table) });
  }
  if (table.wish) {
    table.wish.since += STEP;
    if (table.wish.since > RESTS) pourWish(table);
  }
  suck(table);
  if (!stick && !straw) {
    const much = settle(sand, lean.at + phone);
    if (much > HEARD && !pours.length) events.push({ what: 'slide', much });
    const lies = much === 0 && !table.pours.length;
    if (!lies) {
      table.moved = true;
      table.unkept += STEP;
    }
    if (table.moved && (lies || table.unkept > KEEPS)) {
      table.moved = !lies;
      table.unkept = 0;
      events.push({ what: 'lies', kept: keptOf(table) });
    }
  }
  pressIn(table);
}

export function stepTable(table: Table, dt: number) {
  'worklet';
  table.due = Math.min(0.1, table.due + dt);
  for (; table.due >= STEP; table.due -= STEP) once(table);
}

/** The way in which the phone is held, from -1 to 1. */
export function leanPhone(table: Table, x: number) {
  'worklet';
  table.phone = clamp(0.6 * x, -0.6, 0.6);
}

export function resting(table: Table) {
  'worklet';
  const { pours, wish, stick, lean, straw, corking, done, sill, came, purr, moved, waits } = table;
  if (done) return sill === 1 && came === 1 && purr === 0;
  if (waits !== invites(table) || table.full) return false;
  return !pours.length && !wish && !stick && !straw && !corking && !moved && lean.at === lean.to && lean.speed === 0;
}

export const HANDS = { down: touchTable, move: moveTable, up: leaveTable, resting };
