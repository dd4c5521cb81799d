import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import { isCat, pushCat, stepCat, strokeCat } from './cat';
import { BLADE, RUG } from './looks';
import {
  BOTTOM,
  GRID,
  GUTTER,
  HOME,
  keepRug,
  LULL,
  type RugEvent,
  STANDS,
  STRIP,
  STRIPS,
  TASSELS,
  THINGS,
  type Water,
  type World,
} from './world';

const LEFT = -RUG.width / 2;
const TOP = -RUG.height / 2;

/** Seconds between two words about the same work. */
const TELL_EVERY = 0.09;

function tell(world: World, what: Extract<RugEvent, { strength: number }>['what'], strength: number) {
  'worklet';
  const kind = what === 'pour' ? 1 : 0;
  if (world.time - world.untold[kind] < TELL_EVERY) return;
  world.untold[kind] = world.time;
  const { much, dirt } = world.roll;
  let [water, mud] = [1, 0];
  for (let i = 0; i < much.length; i++) {
    water += much[i];
    mud += dirt[i];
  }
  world.events.push({ what, strength, dirt: mud / water });
}

/** In a strip. */
const MOST = 900;

/** How far water reaches before the lip. */
export function reachOf(much: number) {
  'worklet';
  return Math.sqrt(2.6 * much);
}

export function touchRug(world: World, id: number, atX: number, atY: number) {
  'worklet';
  const { hand, scraper, phase, place } = world;
  world.idle = 0;
  if (hand.down) return;
  const [x, y] = [(atX - place.x) / place.scale, (atY - place.y) / place.scale];
  // On its way back it is taken where it will be: a hand that is quicker would put foam on a clean lane.
  const back = phase === 'washing' && scraper.home && Math.abs(y - HOME.scraper.y + 12) < 34;
  const near = Math.abs(x - scraper.x) < BLADE / 2 + 12 && (back || Math.abs(y - scraper.y + 12) < 34);
  if (near && back) scraper.y = HOME.scraper.y;
  const tool = phase === 'combing' ? 'comb' : phase === 'hanging' ? 'none' : near ? 'scraper' : 'sponge';
  Object.assign(hand, { id, down: tool !== 'none', tool, x, y, vx: 0, vy: 0, at: world.time });
  if (tool !== 'none') world.events.push({ what: 'take', tool });
}

/** The sponge leaves foam where it rubs, and the pile lies as it was rubbed. */
function scrub(world: World, x: number, y: number, dx: number, moved: number) {
  'worklet';
  const { cells, cat } = world;
  world.stirred = true;
  const { cell, cols, rows } = GRID;
  const [reachX, reachY] = [62, 36];
  const fromX = Math.max(0, Math.floor((x - reachX - LEFT) / cell));
  const toX = Math.min(cols - 1, Math.floor((x + reachX - LEFT) / cell));
  const fromY = Math.max(0, Math.floor((y - reachY - TOP) / cell));
  const toY = Math.min(rows - 1, Math.floor((y + reachY - TOP) / cell));
  for (let row = fromY; row <= toY; row++) {
    for (let column = fromX; column <= toX; column++) {
      const far = ((column + 0.5) * cell + LEFT - x) ** 2 / reachX ** 2 + ((row + 0.5) * cell + TOP - y) ** 2 / reachY ** 2;
      if (far > 1 || (cat && isCat(cat, (column + 0.5) * cell + LEFT, (row + 0.5) * cell + TOP))) continue;
      const at = 4 * (row * cols + column);
      cells[at + 1] = Math.min(255, cells[at + 1] + 4.4 * moved * (1 - far) * (0.6 + 0.8 * hash01(at)));
      cells[at + 2] = clamp(cells[at + 2] + 5 * dx * (1 - far), 40, 200);
    }
  }
}

function comb({ fringe }: World, x: number, y: number) {
  'worklet';
  const row = y < 0 ? 0 : 1;
  if (Math.abs(y - (row ? BOTTOM + 10 : TOP - 10)) > 46) return;
  for (let i = 0; i < TASSELS; i++) {
    const far = Math.abs(LEFT + ((i + 0.5) * RUG.width) / TASSELS - x);
    if (far < 26) fringe[row * TASSELS + i] *= 0.72 + 0.2 * (far / 26);
  }
}

/** Pulled towards you, the lip takes foam and dirt along. */
function pull(world: World, from: number, to: number) {
  'worklet';
  const { cells, roll, scraper } = world;
  const { cell, cols, rows } = GRID;
  roll.turned += to - from;
  world.stirred = true;
  const first = Math.ceil((from - TOP) / cell - 0.5);
  const last = Math.min(rows - 1, Math.floor((to - TOP) / cell - 0.5));
  const left = scraper.x - BLADE / 2 - LEFT;
  const fromColumn = Math.max(0, Math.round(left / cell));
  const toColumn = Math.min(cols - 1, Math.round((left + BLADE) / cell) - 1);
  for (let row = Math.max(0, first); row <= last; row++) {
    for (let column = fromColumn; column <= toColumn; column++) {
      const at = 4 * (row * cols + column);
      const foam = cells[at + 1] / 255;
      const dirt = cells[at] / 255;
      // three rounds, and it is clean
      const takes = Math.min(dirt, 0.35 * smoothstep(0.02, 0.26, foam));
      const water = cell * cell * (0.06 + 0.6 * foam);
      const strip = clamp(Math.floor((column * cell - left) / STRIP), 0, STRIPS - 2);
      for (const to of [strip, strip + 1]) {
        roll.much[to] += water / 3.4;
        // what is loosened first is the worst
        roll.dirt[to] += (water / 3.4) * smoothstep(0.22, 1, dirt) ** 1.15 * (foam > 0.04 ? 1 : 0.3);
        roll.froth[to] = Math.min(0.85, roll.froth[to] + 0.012 * foam);
      }
      cells[at] = 255 * (dirt - takes);
      cells[at + 1] = 0;
      cells[at + 2] = 208 + 40 * hash01(column);
    }
  }
  if (to - from > 0.5) tell(world, 'pull', world.hand.vy);
}

/** Moved sideways, the lip leaves the water behind. */
function slosh({ speed }: Water, dx: number) {
  'worklet';
  for (let i = 0; i < speed.length; i++) speed[i] -= 5.5 * dx;
}

export function moveRug(world: World, id: number, atX: number, atY: number) {
  'worklet';
  const { hand, scraper, place } = world;
  if (!hand.down || hand.id !== id) return;
  const [x, y] = [(atX - place.x) / place.scale, (atY - place.y) / place.scale];
  const [dx, dy] = [x - hand.x, y - hand.y];
  const time = Math.max(world.time - hand.at, 0.008);
  hand.at = world.time;
  hand.vx = lerp(hand.vx, dx / time, 0.4);
  hand.vy = lerp(hand.vy, dy / time, 0.4);
  const far = Math.hypot(dx, dy);
  const steps = Math.min(24, Math.ceil(far / 18));
  for (let i = 1; i <= steps; i++) {
    const [atX, atY] = [hand.x + (dx * i) / steps, hand.y + (dy * i) / steps];
    if (hand.tool === 'sponge') scrub(world, atX, atY, dx / steps, far / steps);
    if (hand.tool === 'comb') comb(world, atX, atY);
  }
  const { cat } = world;
  if (hand.tool === 'sponge' && cat && isCat(cat, x, y)) {
    if (cat.purr < 1) world.events.push({ what: 'purr' });
    if (strokeCat(cat, x, far)) world.events.push({ what: 'moved' });
  } else if (hand.tool === 'sponge' && far > 0.5) tell(world, 'scrub', far / time);
  if (hand.tool === 'comb' && far > 0.5) tell(world, 'comb', far / time);
  if (hand.tool === 'scraper') {
    const to = clamp(scraper.x + dx, LEFT + BLADE / 2 - 6, -LEFT - BLADE / 2 + 6);
    slosh(world.roll, to - scraper.x);
    scraper.x = to;
    const down = clamp(scraper.y + dy, TOP - 4, BOTTOM + 8);
    if (down > scraper.y) pull(world, scraper.y, down);
    if (world.cat && pushCat(world.cat, scraper.x, down, BLADE / 2)) world.events.push({ what: 'moved' });
    scraper.y = down;
  }
  hand.x = x;
  hand.y = y;
}

export function leaveRug(world: World, id: number) {
  'worklet';
  const { hand } = world;
  if (!hand.down || hand.id !== id) return;
  hand.down = false;
  hand.vx = 0;
  hand.vy = 0;
  if (hand.tool === 'sponge' && !world.lathered) {
    world.lathered = true;
    world.events.push({ what: 'lathered' });
  }
  keepRug(world);
}

/** So clean, the last of its dirt goes by itself. */
function clearThird(world: World, third: number) {
  'worklet';
  if (world.clear[third]) return;
  world.clear[third] = true;
  world.events.push({ what: 'clear', third });
  keepRug(world);
}

/** Without a stroke: a third runs clear, or the fringe lies straight. */
export function helpRug(world: World, third: number) {
  'worklet';
  world.idle = 0;
  if (world.phase === 'washing') clearThird(world, third);
  else if (world.phase === 'combing') world.fringe.fill(0);
}

/** Water runs to where it is lower, and takes its dirt along. `pull` is how steep the ground is. */
function run(water: Water, dt: number, fall: number) {
  'worklet';
  const { much, dirt, froth, speed } = water;
  for (let i = 0; i < much.length; i++) {
    // more than that runs off to the sides
    if (much[i] <= MOST) continue;
    dirt[i] *= MOST / much[i];
    much[i] = MOST;
  }
  for (let i = 0; i < much.length - 1; i++) {
    speed[i] += ((reachOf(much[i]) - reachOf(much[i + 1])) * 62 + fall) * dt;
    speed[i] *= Math.exp(-2.6 * dt);
    const from = speed[i] > 0 ? i : i + 1;
    const to = speed[i] > 0 ? i + 1 : i;
    const share = Math.min(0.3, (Math.abs(speed[i]) * dt) / STRIP);
    const moved = much[from] * share;
    much[from] -= moved;
    much[to] += moved;
    const mud = dirt[from] * share;
    dirt[from] -= mud;
    dirt[to] += mud;
    // what is uneven between neighbours evens out
    const even = (much[i] - much[i + 1]) * Math.min(0.25, 4 * dt);
    much[i] -= even;
    much[i + 1] += even;
    const light = (froth[i] - froth[i + 1]) * Math.min(0.25, 2 * dt);
    froth[i] -= light;
    froth[i + 1] += light;
  }
}

/** Over the edge it falls, and the gutter takes it away. */
function pour(world: World, dt: number) {
  'worklet';
  const { roll, pour: falling, gutter } = world;
  let all = 0;
  for (let i = 0; i < STRIPS; i++) {
    const over = roll.y + reachOf(roll.much[i]) - BOTTOM;
    const share = over > 0 ? Math.min(0.5, dt * (0.6 + 0.11 * over)) : 0;
    const out = roll.much[i] * share;
    const mud = roll.much[i] > 1 ? roll.dirt[i] / roll.much[i] : 0;
    roll.much[i] -= out;
    roll.dirt[i] -= roll.dirt[i] * share;
    all += out;
    falling.much[i] += (out / dt / 420 - falling.much[i]) * Math.min(1, 9 * dt);
    if (out > 0.02) falling.dirt[i] = lerp(falling.dirt[i], mud, 0.2);
    falling.froth[i] = roll.froth[i];
    const at = clamp(Math.floor(((roll.x - BLADE / 2 + i * STRIP - LEFT) / RUG.width) * GUTTER), 0, GUTTER - 1);
    gutter.much[at] += out * 0.22;
    gutter.dirt[at] += out * 0.22 * mud;
  }
  run(gutter, dt, 520);
  // the drain is at the right end
  for (let i = 0; i < GUTTER; i++) {
    const goes = Math.min(1, (i === GUTTER - 1 ? 3.5 : 0.09) * dt);
    gutter.much[i] *= 1 - goes;
    gutter.dirt[i] *= 1 - goes;
  }
  if (all > 1.5) tell(world, 'pour', all / dt);
}

/** From 0 to 1: how much dirt is left in each third. */
export function leftIn({ cells }: World, third: number) {
  'worklet';
  const { cols, rows } = GRID;
  let sum = 0;
  for (let row = 0; row < rows; row += 3)
    for (let column = third * 16; column < third * 16 + 16; column++) sum += cells[4 * (row * cols + column)];
  return sum / (16 * Math.ceil(rows / 3) * 255);
}

/** The two tools: where the hand is, or on their way home. */
function carry({ hand, sponge, scraper, phase, roll, lathered }: World, dt: number) {
  'worklet';
  const rubbing = hand.down && hand.tool === 'sponge';
  sponge.held += ((rubbing ? 1 : 0) - sponge.held) * Math.min(1, 12 * dt);
  const lies = lathered ? HOME.aside : HOME.sponge;
  const [x, y] = rubbing ? [hand.x, hand.y] : [lies.x, lies.y + (phase === 'washing' ? 0 : 260)];
  const near = Math.min(1, (rubbing ? 26 : 6) * dt);
  sponge.x += (x - sponge.x) * near;
  sponge.y += (y - sponge.y) * near;
  sponge.turn += ((rubbing ? clamp(hand.vx * 0.0007, -0.3, 0.3) : 0.12) - sponge.turn) * Math.min(1, 10 * dt);

  const pulling = hand.down && hand.tool === 'scraper';
  let water = 0;
  for (const much of roll.much) water += much;
  // let go on the way, it waits in its water; past the edge it goes home
  if (pulling) scraper.home = false;
  else if (scraper.y > BOTTOM - 30 || water < 60) scraper.home = true;
  const { home } = scraper;
  if (!home) {
    roll.x = scraper.x;
    roll.y = scraper.y;
  }
  scraper.lift += ((home ? 1 : 0) - scraper.lift) * Math.min(1, (pulling ? 18 : 7) * dt);
  if (home) {
    scraper.y += (HOME.scraper.y - (phase === 'washing' ? 0 : 320) - scraper.y) * Math.min(1, 8 * dt);
    for (let i = 0; i < STRIPS; i++) {
      roll.much[i] *= Math.exp(-5 * dt);
      roll.dirt[i] *= Math.exp(-5 * dt);
      roll.froth[i] *= Math.exp(-4 * dt);
    }
  }
  scraper.turn += ((pulling ? clamp(hand.vx * 0.0003, -0.09, 0.09) : 0) - scraper.turn) * Math.min(1, 9 * dt);
}

/** Foam that lies on clean wool melts by itself; so does the last of the dirt where a third runs clear. Some rows in each frame. */
function melt(world: World, dt: number) {
  'worklet';
  const { cells, clear } = world;
  const { cols, rows } = GRID;
  world.sweep = (world.sweep + 1) % 10;
  for (let row = world.sweep; row < rows; row += 10) {
    for (let column = 0; column < cols; column++) {
      const at = 4 * (row * cols + column);
      const [dirt, foam] = [cells[at], cells[at + 1]];
      if (dirt === 0 && foam === 0) continue;
      const done = clear[Math.floor((3 * column) / cols)];
      if (foam > 0 && (done || dirt < 40)) {
        cells[at + 1] = Math.max(0, foam - (done ? 1800 : 300) * dt);
        world.stirred = true;
      }
      if (done && dirt > 0) {
        cells[at] = Math.max(0, dirt - 1500 * dt);
        world.stirred = true;
      }
    }
  }
}

/** The lip finds what was lost in the wool, and takes it to the gutter. */
function carryLost(world: World, dt: number) {
  'worklet';
  const { lost, scraper, hand, seed, place } = world;
  if (lost.at === 'wool') {
    const pulls = hand.down && hand.tool === 'scraper' && scraper.y > lost.y && scraper.y < lost.y + 60;
    if (!pulls || Math.abs(scraper.x - lost.x) > BLADE / 2 - 6) return;
    lost.at = 'lip';
    world.events.push({ what: 'caught' });
  }
  if (lost.at === 'lip') {
    if (scraper.home && scraper.y < BOTTOM - 60) {
      lost.at = 'wool'; // left on the way, it lies there
      return;
    }
    lost.x = lerp(lost.x, clamp(lost.x, scraper.x - BLADE / 2 + 16, scraper.x + BLADE / 2 - 16), Math.min(1, 14 * dt));
    lost.y = Math.max(lost.y, Math.min(BOTTOM + 6, scraper.y + 15));
    if (lost.y < BOTTOM) return;
    lost.at = 'air';
  }
  if (lost.at !== 'air') return;
  lost.fall += place.still ? 1 : 3.4 * dt;
  if (lost.fall < 1) return;
  lost.at = 'gutter';
  world.events.push({ what: 'found', thing: seed % THINGS });
  keepRug(world);
}

/** The birds wait until the wind has lifted the rug for the first time. */
export const BIRDS = 3.2;

/** So little left after three rounds, a forgotten corner is clean as well; so many tassels that still lie askew, and the others pull them along. */
const CLEAN = 0.21;
const ASKEW = 6;

function goOn(world: World, dt: number) {
  'worklet';
  const { phase, hand, clear, fringe, since } = world;
  const next = (to: World['phase']) => {
    'worklet';
    world.phase = to;
    world.since = 0;
    world.idle = 0;
    keepRug(world);
  };
  if (phase === 'washing' && !hand.down) {
    for (let third = 0; third < 3; third++) if (!clear[third] && leftIn(world, third) < CLEAN) clearThird(world, third);
    if (clear.every(Boolean) && leftIn(world, 0) + leftIn(world, 1) + leftIn(world, 2) < 0.01) {
      next('combing');
      world.events.push({ what: 'combing' });
    }
  }
  if (phase === 'combing' && !hand.down) {
    let askew = 0;
    for (const turn of fringe) if (Math.abs(turn) > 0.14) askew++;
    if (askew <= ASKEW) {
      for (let i = 0; i < fringe.length; i++) fringe[i] = Math.abs(fringe[i]) < 0.01 ? 0 : fringe[i] * Math.exp(-9 * dt);
      if (askew === 0) {
        next('hanging');
        world.events.push({ what: 'hanging' });
      }
    }
  }
  if (phase !== 'hanging') return;
  if (since < BIRDS && since + dt >= BIRDS) world.events.push({ what: 'birds' });
  if (since < STANDS && since + dt >= STANDS) world.events.push({ what: 'stands' });
}

export function stepRug(world: World, dt: number) {
  'worklet';
  const { hand, idle, cat } = world;
  world.time += dt;
  if (cat) stepCat(cat, dt, world.place.still);
  goOn(world, dt);
  world.since += dt;
  if (world.phase === 'hanging') return;
  world.idle = hand.down ? 0 : idle + dt;
  if (world.lathered && shimmerAfter(idle, true) === 0 && shimmerAfter(world.idle, true) > 0) world.events.push({ what: 'left' });
  if (hand.down) {
    hand.vx *= Math.exp(-10 * dt);
    hand.vy *= Math.exp(-10 * dt);
  }
  carry(world, dt);
  run(world.roll, dt, 0);
  pour(world, dt);
  carryLost(world, dt);
  melt(world, dt);
}

/** How much the dirt that is left glints: only where somebody has begun. */
export const glintOf = ({ idle, phase, clear, place }: World) => {
  'worklet';
  return phase === 'washing' && clear.some(Boolean) ? shimmerAfter(idle, place.still) : 0;
};

/** Nothing moves, and no frame is needed until a finger comes. */
export function resting({ phase, since, hand, idle, roll, gutter, scraper, lost, cat }: World) {
  'worklet';
  if (cat && (cat.moves < 1 || cat.purr > 0)) return false;
  if (phase === 'hanging') return since > LULL;
  if (hand.down || maybeShimmers(idle) || lost.at === 'air') return false;
  for (const much of gutter.much) if (much > 0.5) return false;
  for (const speed of roll.speed) if (Math.abs(speed) > 2) return false;
  return scraper.lift < 0.01 || scraper.lift > 0.99;
}
