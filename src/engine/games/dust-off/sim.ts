import { approach } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { flakeIn, fly, limeAt, springOff, sweep, twist } from './brush';
import { FIGURES } from './frieze';
import { writeSand } from './keep';
import { LIME, rubFlake, tellLime } from './lime';
import { CELL, isBare, slide, wake } from './sand';
import { stepScarab } from './scarab';
import { chance, handsOf, inTray, onThing, RISES, settleThing, type World } from './world';

/** Sand slides so many times a second, however often it is drawn. */
const SLIDES = 1 / 60;
/** What is still covered when the rest comes away by itself. */
const LAST = 0.07;
/** Seconds between two looks at what is left, two rolls of the last grains, and two that are kept. */
const LOOKS = 0.3;
const ROLLS = 0.12;
const KEEPS = 2;
const ONE = (2 * Math.PI) / FIGURES;
/** How near a handle has to come to its place, in points of the vessel. */
const FITS = 74;

function keepDig(world: World) {
  'worklet';
  const { lime, turn, loose } = world;
  world.unkept = 0;
  const off: number[] = [];
  for (let n = 0; n < lime.hold.length; n++) if (lime.cells[n].length && lime.hold[n] <= 0) off.push(n);
  world.events.push({ what: 'kept', kept: { sand: writeSand(world), off, turn, joined: loose.joined > 0 } });
}

/** Sand that still lies on a handle: how many of its places, and one of them. */
function onHandles(world: World, clear: boolean) {
  'worklet';
  const { sand, place } = world;
  const { cols, rows, heights, solid } = sand;
  const hands = handsOf(world);
  let [under, at] = [0, -1];
  for (let i = 0; i < 14; i++) {
    const [from, part] = [3 * (i >> 1), i % 2 ? 0.75 : 0.25];
    if (i >> 1 === 3 || hands[from] > 999) continue;
    const where = inTray(place, lerp(hands[from], hands[from + 3], part), lerp(hands[from + 1], hands[from + 4], part));
    const [col, row] = [Math.round(where.x / CELL), Math.round(where.y / CELL)];
    if (col < 2 || row < 2 || col > cols - 3 || row > rows - 3) continue;
    const n = row * cols + col;
    if (solid[n] < 12 || heights[n] < solid[n] + 0.7) continue;
    under++;
    at = n;
    if (!clear) continue;
    for (let j = 0; j < 25; j++) {
      const m = n + ((j % 5) - 2) + (Math.floor(j / 5) - 2) * cols;
      if (solid[m] >= 8 && heights[m] > solid[m]) heights[m] = solid[m] - 1.6;
    }
  }
  return { under, at };
}

/** For how long nothing has come off: a hand that brushes on in vain counts half. */
const patience = ({ idle, vain }: World) => {
  'worklet';
  return Math.max(idle, 0.5 * vain);
};

/** How much is still covered, and where most of it lies. The vessel lies in a firm bed, which does not count. */
function look(world: World) {
  'worklet';
  const { sand, lime, loose, over } = world;
  const { solid, heights, cols } = sand;
  const handles = onHandles(world, false);
  let [under, most, at] = [4 * handles.under, 0, handles.at];
  for (let i = 0; i < over.length; i += 3) {
    const n = over[i];
    const high = heights[n] - solid[n];
    if (high <= 0.7) continue;
    under++;
    if (high > most) [most, at] = [high, n];
  }
  const before = world.buried;
  world.buried = under / (over.length / 3);
  if (before > LAST && world.buried <= LAST) world.events.push({ what: 'bare' });
  world.hint = undefined;
  if (world.buried > LAST) {
    if (world.buried < 0.3) world.hint = { x: (at % cols) * CELL, y: Math.floor(at / cols) * CELL };
    return;
  }
  let nearest = 9;
  for (let n = 0; n < lime.hold.length; n++) {
    if (lime.hold[n] <= 0) continue;
    const flake = flakeIn(world, n, LIME);
    if (Math.abs(flake.away) >= Math.abs(nearest)) continue;
    nearest = flake.away;
    world.hint = { x: flake.x, y: flake.y };
  }
  if (nearest < 9) {
    // what is on its back nobody can see: it rolls over by itself, and shows that one can turn it
    if (Math.abs(nearest) < 0.95) return;
    world.hint = undefined;
    if (patience(world) > 2.4 && world.aim === undefined) world.aim = world.turn + nearest;
  } else if (loose.joined === 0) world.hint = inTray(world.place, loose.x, loose.y);
}

/** A handle fits: the vessel turns to it. */
function join(world: World) {
  'worklet';
  if (world.loose.joined > 0) return;
  world.loose.joined = 0.001;
  const side = world.loose.x < 0 ? 1.5 : 0.5;
  const away = side * Math.PI - world.turn;
  world.aim = world.turn + away - 2 * Math.PI * Math.round(away / (2 * Math.PI));
  world.events.push({ what: 'joins' });
}

/** The last grains roll off, the last flakes drop, and a handle that nobody finds goes home. */
function finish(world: World, dt: number) {
  'worklet';
  const { sand, lime, loose, place } = world;
  const idle = patience(world);
  if (world.buried > 0 && world.buried <= LAST && Math.floor(world.time / ROLLS) !== Math.floor((world.time - dt) / ROLLS)) {
    const { solid, heights } = sand;
    for (const n of world.over) {
      if (heights[n] <= solid[n]) continue;
      heights[n] -= 1.7;
      if (heights[n] < solid[n] + 0.6) heights[n] = solid[n] - 1.6;
    }
    onHandles(world, true);
    wake(sand, place.thing.x, place.thing.y, 190 * place.thing.scale);
  }
  if (world.buried > LAST || idle < 4) return;
  const few = Math.max(2, Math.ceil(0.1 * lime.all));
  if (lime.left > 0 && lime.left <= few && Math.floor(idle / 0.6) !== Math.floor((idle - dt) / 0.6)) {
    const one = lime.hold.findIndex((hold) => hold > 0);
    const { x, y } = flakeIn(world, one, LIME);
    rubFlake(lime, one, 1);
    springOff(world, x, y, 0, 20);
  }
  if (lime.left === 0 && loose.joined === 0 && idle > 8) join(world);
}

/** Whether a finger there turns the vessel: it lies bare, and nothing is left to brush around it. */
function turnsAt(world: World, x: number, y: number) {
  'worklet';
  if (world.buried > LAST) return false;
  for (const [dx, dy] of [
    [0, 0],
    [-26, 0],
    [26, 0],
    [0, -22],
    [0, 22],
  ]) {
    const flake = limeAt(world, x + dx, y + dy);
    if (flake === undefined ? dx === 0 && dy === 0 : flake >= 0 || !isBare(world.sand, x + dx, y + dy)) return false;
  }
  return true;
}

function noteRun(world: World) {
  'worklet';
  if (world.ran) return;
  world.ran = true;
  world.events.push({ what: 'runs' }, { what: 'kept', kept: { runs: true } });
}

/** With reduced motion each tap shows the next figure. */
function nextFigure(world: World) {
  'worklet';
  world.turn = Math.round(world.turn / ONE + 1) * ONE;
  world.events.push({ what: 'step', high: chance(world) });
  noteRun(world);
}

/** A flick at the end. Its speed is that of the finger, in points a second. */
function flick(world: World, speed: number) {
  'worklet';
  if (world.still) return nextFigure(world);
  world.whirl = Math.abs(speed) > 60 ? clamp(-speed / 70, -14, 14) : 6.3;
  world.events.push({ what: 'flick' });
}

/** Whether a finger at a place of the vessel takes hold of the handle that lies in the sand, and some of it can be seen. */
function holdsHandle(world: World, x: number, y: number) {
  'worklet';
  if (world.loose.joined > 0) return false;
  const hands = handsOf(world);
  let [near, bare] = [999, 0];
  for (let i = 12; i < 21; i += 3) {
    for (const part of [0.2, 0.5, 0.8]) {
      const [hx, hy] = [lerp(hands[i], hands[i + 3], part), lerp(hands[i + 1], hands[i + 4], part)];
      near = Math.min(near, Math.hypot(hx - x, hy - y));
      const at = inTray(world.place, hx, hy);
      if (isBare(world.sand, at.x, at.y)) bare++;
    }
  }
  return near < 34 && bare > 2;
}

export function touchDig(world: World, id: number, x: number, y: number) {
  'worklet';
  if (world.hand) return;
  const { place, brush, sand } = world;
  world.idle = 0;
  if (world.free >= 0) {
    if (world.free < RISES) world.free = RISES - 0.05;
    world.hand = { id, does: 'turns', x, y, pace: 0 };
    return;
  }
  world.aim = undefined;
  const [px, py] = [x - place.tray.x, y - place.tray.y];
  const at = onThing(place, px, py);
  const carries = holdsHandle(world, at.x, at.y);
  const does = carries ? 'carries' : turnsAt(world, px, py) ? 'turns' : 'brushes';
  world.hand = { id, does, x, y, pace: 0 };
  if (carries) wake(sand, px, py, 60);
  if (does !== 'brushes') return;
  brush.down = true;
  if (brush.held < 0.5) [brush.x, brush.y] = [x, y];
  [brush.toX, brush.toY] = [x, y];
}

export function moveDig(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hand, place, brush, loose } = world;
  if (hand?.id !== id) return;
  world.idle = 0;
  const [dx, dy] = [x - hand.x, y - hand.y];
  [hand.x, hand.y] = [x, y];
  if (hand.does === 'brushes') {
    brush.toX = clamp(x, 0, place.width);
    brush.toY = y;
    return;
  }
  if (hand.does === 'turns') {
    const scale = world.free >= 0 ? place.stand.scale : place.thing.scale;
    hand.pace += dx;
    world.turn -= dx / (105 * scale);
    if (world.free >= 0) world.whirl = 0;
    return;
  }
  const { scale, turn } = place.thing;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  loose.x = clamp(loose.x + (dx * cos + dy * sin) / scale, -140, 140);
  loose.y = clamp(loose.y + (dx * sin - dy * cos) / scale, -190, 190);
  const [far, high] = [world.vessel.handle[1][0], (world.vessel.handle[0][1] + world.vessel.handle[3][1]) / 2];
  if (Math.hypot(Math.abs(loose.x) - 0.8 * far, loose.y - high) > FITS) return;
  join(world);
  world.hand = undefined;
}

export function leaveDig(world: World, id: number) {
  'worklet';
  const { hand, brush } = world;
  if (hand?.id !== id) return;
  world.hand = undefined;
  brush.down = false;
  if (world.free >= 0) flick(world, world.brush.speed);
  else keepDig(world);
}

/**
 * A quick turn goes on in whole figures, twelve a second: each place then shows the next figure of the same step, and the band moves.
 * The eye must never see the turning itself.
 */
function turnFree(world: World, dt: number) {
  'worklet';
  const { hand, scarab } = world;
  const before = world.free;
  world.free += dt;
  if (before < RISES && world.free >= RISES) {
    world.events.push({ what: 'stands' });
    // it comes down with a little turn: whoever looks sees what is in it
    if (!world.still) world.whirl = 3.5;
  }
  if (hand) {
    // how fast it is flicked, as the finger leaves it
    world.brush.speed += (hand.pace / dt - world.brush.speed) * Math.min(1, 16 * dt);
    hand.pace = 0;
    world.spun = 0;
    return;
  }
  const fast = Math.abs(world.whirl);
  world.whirl *= Math.exp(-0.22 * dt);
  world.whirl -= Math.sign(world.whirl) * Math.min(fast, 0.22 * dt);
  if (fast > 2.4 && !world.still) {
    if (world.spun < 1) world.turn = Math.round(world.turn / ONE) * ONE;
    world.spun = 1;
    world.ticks += 12 * dt;
    while (world.ticks >= 1) {
      world.ticks--;
      world.turn += ONE;
      const step = Math.round(world.turn / ONE);
      if (step % 3 === 0) world.events.push({ what: 'step', high: (step % 12) / 12 });
      if (step % 12 === 0) noteRun(world);
    }
    scarab.way += 0.9 * dt;
    scarab.steps += 9 * dt;
  } else {
    world.spun = 0;
    world.turn += world.whirl * dt * smoothstep(0, 0.25, fast);
  }
  if (fast > 0.3 && Math.floor(world.free / 0.1) !== Math.floor(before / 0.1)) world.events.push({ what: 'whirl', pace: fast });
}

/** The brush follows the finger, however far that went since the last step. */
function follow(world: World, dt: number) {
  'worklet';
  const { brush, place } = world;
  const [dx, dy] = [brush.toX - brush.x, brush.toY - brush.y];
  const far = Math.hypot(dx, dy);
  brush.speed += (far / dt - brush.speed) * Math.min(1, 9 * dt);
  if (far > 0.4) {
    const ease = Math.min(1, far / 14);
    brush.wayX += (dx / far - brush.wayX) * ease;
    brush.wayY += (dy / far - brush.wayY) * ease;
    const long = Math.hypot(brush.wayX, brush.wayY) || 1;
    brush.wayX /= long;
    brush.wayY /= long;
    const parts = Math.min(9, Math.ceil(far / 5.5));
    for (let n = 1; n <= parts; n++)
      sweep(world, brush.x + (dx * n) / parts - place.tray.x, brush.y + (dy * n) / parts - place.tray.y, far / parts);
    brush.x = brush.toX;
    brush.y = brush.toY;
  }
  brush.bend += (clamp(far / dt / 240, 0, 1) - brush.bend) * Math.min(1, 12 * dt);
}

export function stepDig(world: World, dt: number) {
  'worklet';
  const { brush, sand, lime, loose, place, hand } = world;
  const before = world.time;
  world.time += dt;
  if (world.free >= 0) return turnFree(world, dt);
  const now = (every: number) => Math.floor(world.time / every) !== Math.floor(before / every);
  world.rustle *= Math.exp(-14 * dt);
  world.hollow *= Math.exp(-14 * dt);
  brush.held = clamp(brush.held + (brush.down ? 7 : -3) * dt, 0, 1);
  if (brush.down) {
    follow(world, dt);
    world.unkept += dt;
    if (now(0.08) && brush.speed > 20) {
      world.events.push({ what: 'brush', pace: brush.speed, sand: world.rustle, clay: world.hollow });
    }
  } else {
    brush.speed = 0;
    brush.load = 0;
    brush.bend *= Math.exp(-10 * dt);
    // let go, it lies down where it belongs
    brush.x = approach(brush.x, place.home.x, dt, 0.22);
    brush.y = approach(brush.y, place.home.y, dt, 0.22);
  }
  twist(world, dt);
  if (!hand) world.idle += dt;
  world.vain = world.buried > LAST || (hand && hand.does !== 'brushes') ? 0 : world.vain + dt;
  if (world.aim !== undefined) {
    world.turn = approach(world.turn, world.aim, dt, world.still ? 0.01 : 0.4);
    if (world.turn === world.aim) {
      world.aim = undefined;
      world.idle = Math.min(world.idle, 2);
    }
  }
  if (loose.joined > 0 && loose.joined < 1) loose.joined = Math.min(1, loose.joined + 1.9 * dt);
  if (world.turn !== world.settled || (loose.joined < 1 && (loose.joined > 0 || hand?.does === 'carries'))) {
    if (hand?.does === 'turns' && now(0.1)) world.events.push({ what: 'turns', pace: Math.abs(world.turn - world.settled) / dt });
    world.settled = world.turn;
    settleThing(world);
    wake(sand, place.thing.x, place.thing.y, 190 * place.thing.scale);
  }
  for (world.owed += dt; world.owed >= SLIDES; world.owed -= SLIDES) slide(sand);
  fly(world, dt);
  stepScarab(world, dt);
  finish(world, dt);
  if (lime.stale) tellLime(lime);
  if (now(LOOKS)) look(world);
  if (world.unkept > KEEPS) keepDig(world);
  if (world.buried > 0 || lime.left > 0 || loose.joined < 1 || hand) return;
  world.free = 0;
  brush.down = false;
  world.events.push({ what: 'free' }, { what: 'kept', kept: { free: true, sand: '', off: [] } });
}

/** What one does without seeing it: a few strokes, some flakes, the handle, and the flick. */
export function helpDig(world: World) {
  'worklet';
  const { sand, lime, place, loose } = world;
  if (world.free >= 0) return flick(world, 0);
  world.idle = 0;
  if (world.buried > LAST) {
    // the part of it that lies deepest
    const parts = 6;
    const deep = Array.from({ length: parts }, () => 0);
    const part = (n: number) => {
      const at = onThing(place, (n % sand.cols) * CELL, Math.floor(n / sand.cols) * CELL);
      return clamp(Math.floor(((200 - at.y) / 400) * parts), 0, parts - 1);
    };
    for (let n = 0; n < sand.solid.length; n++) if (sand.solid[n] >= 8) deep[part(n)] += Math.max(0, sand.heights[n] - sand.solid[n]);
    const most = deep.indexOf(Math.max(...deep));
    for (let n = 0; n < sand.solid.length; n++) {
      if (part(n) !== most) continue;
      if (sand.solid[n] >= 8) sand.heights[n] = Math.min(sand.heights[n], sand.solid[n] - 1.6);
      else sand.heights[n] *= 0.55;
    }
    wake(sand, place.tray.width / 2, place.tray.height / 2, place.tray.width + place.tray.height);
    world.events.push({ what: 'brush', pace: 500, sand: 1, clay: 0.4 });
    look(world);
  } else if (lime.left > 0) {
    let some = Math.ceil(lime.all / 3);
    for (let n = 0; n < lime.hold.length && some > 0; n++) {
      if (lime.hold[n] <= 0) continue;
      some--;
      const { x, y } = flakeIn(world, n, LIME);
      rubFlake(lime, n, 1);
      springOff(world, x, y, 0, 20);
    }
  } else if (loose.joined === 0) join(world);
  keepDig(world);
}

export function restingDig(world: World) {
  'worklet';
  const { hand, free, whirl, brush, sand, bits, scarab, aim, hint, idle, loose, place } = world;
  const calm = sand.calm && bits.length === 0 && scarab.runs <= 0 && scarab.out === 0;
  if (hand && free < 0) return hand.does === 'brushes' && calm && brush.held === 1 && brush.bend < 0.01 && brush.toX === brush.x;
  if (hand) return true;
  if (free >= 0) return free > RISES + 0.2 && whirl === 0;
  if (!calm || brush.held > 0 || brush.x !== place.home.x || aim !== undefined || (loose.joined > 0 && loose.joined < 1)) return false;
  return hint ? !maybeShimmers(idle) : idle > 0.6;
}
