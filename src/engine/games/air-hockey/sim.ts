import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { blow, follow, starsOf } from './holes';
import { giveWay, moveMallet, partMallets } from './mallets';
import { notice, THOUGHTS, think } from './mind';
import { PUCK } from './place';
import { glide } from './puck';
import { TABLE } from './sheet';
import { clear, GOALS, lay, seat, type World } from './world';

const STEP = 1 / 240;
const HAND = 1700;
/** A breath of the table, in and out. */
const BREATH = 4.4;
/** When the match is over: so long until it is dark, and until its picture can be looked at. */
export const DUSK = 1;
export const SHOWN = 5.4;
const LEAVES = 0.9;

function score(world: World, mine: boolean) {
  'worklet';
  const { puck, place, rims } = world;
  world.phase = 'scored';
  world.since = 0;
  if (world.alone) {
    world.events.push({ what: 'drops' });
    return;
  }
  world.score[mine ? 0 : 1]++;
  world.ways.push([...world.way, { x: puck.x, y: clamp(puck.y, 1, place.long - 12) }]);
  world.way = [];
  const ways = world.ways.map((way) => way.map(({ x, y }) => ({ x: Math.round(x), y: Math.round((1000 * y) / place.long) / 1000 })));
  world.events.push({ what: 'goal', mine, rims, kept: { score: [world.score[0], world.score[1]], ways } });
  // One off the rim is a goal that one claps for.
  if (mine && rims > 0) world.events.push({ what: 'claps' });
}

/** After a goal the puck comes up in the half of whoever was beaten. */
function serve(world: World) {
  'worklet';
  const { puck, place, score: goals } = world;
  const theirs = puck.y < 0 && !world.alone;
  const over = Math.max(goals[0], goals[1]) >= GOALS;
  world.phase = over ? 'over' : 'plays';
  world.since = 0;
  world.quiet = 0;
  if (over) {
    starsOf(world.holes, world.ways);
    world.hurries = false;
    world.events.push({ what: 'over' });
  }
  puck.x = 0;
  puck.y = place.long * (over ? 0.5 : theirs ? 0.38 : 0.62);
  puck.vx = 0;
  puck.vy = 0;
  puck.sunk = 1;
  world.past = [];
}

/** All come to the middle, side by side, to look at what they have drawn. */
function comeTogether(world: World, dt: number) {
  'worklet';
  const { me, others, place, puck, posts } = world;
  seat(world, 1 - Math.exp(-dt / 0.45));
  for (let n = 0; n <= others.length; n++) {
    const { leanX, leanY, face } = n ? others[n - 1] : me;
    swing(leanX, n ? -0.1 : 0.1, dt, 7, 0.5);
    swing(leanY, -0.08, dt, 7, 0.5);
    face.x = approach(face.x, -0.4 * n, dt, 0.3);
    face.y = approach(face.y, -1, dt, 0.3);
    face.open = approach(face.open, 1, dt, 0.3);
    face.glad = approach(face.glad, 0, dt, 0.3);
  }
  for (const post of posts) post.up = approach(post.up, 0, dt, 0.2);
  puck.x = approach(puck.x, 0, dt, 0.5);
  puck.y = approach(puck.y, place.long / 2 - 110, dt, 0.8);
  puck.sunk = approach(puck.sunk, 0, dt, 0.3);
}

/** Those who were here sink into the table, it gets light, and the next ones come up. */
function takeLeave(world: World, dt: number) {
  'worklet';
  const { me, place } = world;
  for (const player of world.others) player.here = approach(player.here, 0, dt, 0.14);
  me.toX = 0;
  me.toY = place.long - 113;
  me.x = approach(me.x, me.toX, dt, 0.16);
  me.y = approach(me.y, me.toY, dt, 0.16);
  world.night = approach(world.night, 0, dt, 0.24);
  world.puck.sunk = approach(world.puck.sunk, 1, dt, 0.1);
  if (world.since < LEAVES || !world.next) return;
  clear(world);
  lay(world, world.next.table);
  world.practised = world.next.practised;
  world.next = undefined;
  world.night = 0;
  world.phase = 'plays';
  world.since = 0;
  world.quiet = 0;
  world.past = [];
  world.events.push({ what: 'comes' });
}

function breathe(world: World, dt: number) {
  'worklet';
  const sleeps = world.others.some(({ asleep }) => asleep);
  if (!sleeps) {
    world.breathes = 0;
    world.breath = approach(world.breath, 0, dt, 0.1);
    return;
  }
  const before = world.breathes;
  world.breathes = (before + dt / BREATH) % 1;
  world.breath = Math.sin(2 * Math.PI * world.breathes);
  if (before === 0 || world.breathes < before) world.events.push({ what: 'breath', out: true });
  else if (before < 0.5 && world.breathes >= 0.5) world.events.push({ what: 'breath', out: false });
}

function play(world: World, dt: number) {
  'worklet';
  const { puck, place, me, others, line } = world;
  world.quiet += dt;
  swing(line.bulge, 0, dt, 24, 0.14);
  if (world.ticked % (1 / STEP / THOUGHTS) === 0) {
    notice(world);
    for (const player of others) think(world, player, 1 / THOUGHTS);
    think(world, me, 1 / THOUGHTS);
  }
  if (!me.habit) me.pace = HAND;
  moveMallet(world, me, dt);
  for (const player of others) {
    player.here = approach(player.here, 1, dt, 0.18);
    moveMallet(world, player, dt);
  }
  partMallets(world);
  breathe(world, dt);
  if (world.phase === 'scored') {
    puck.sunk = approach(puck.sunk, 1, dt, 0.09);
    puck.y += puck.vy * dt * 0.3 * (1 - puck.sunk);
    if (world.since > 1.5) serve(world);
    return;
  }
  const speed = Math.sqrt(puck.vx ** 2 + puck.vy ** 2);
  glide(world, dt);
  for (const player of others) giveWay(puck, player);
  giveWay(puck, me);
  if (speed > 0) follow(world.way, puck.x, puck.y, world.seconds, dt);
  if (speed > 60 && world.ticked % 30 === 0) world.events.push({ what: 'glides', speed });
  if (speed > 0 && puck.vx === 0 && puck.vy === 0 && puck.y > place.long / 2) world.events.push({ what: 'yours' });
  if (Math.abs(puck.x) > TABLE.goal) return;
  if (puck.y < -PUCK * 0.4) score(world, true);
  else if (puck.y > place.long + PUCK * 0.4) score(world, false);
}

function tick(world: World) {
  'worklet';
  const { ticks } = world;
  world.since += STEP * (world.phase === 'over' && world.hurries ? 4 : 1);
  world.seconds += STEP;
  world.ticked++;
  world.idle += STEP;
  world.away = world.finger === undefined ? world.away + STEP : 0;
  if (world.tap) world.tap.age += STEP;
  for (const one of ticks) {
    one.age += STEP;
    one.x += one.vx * STEP;
    one.y += one.vy * STEP;
    one.vx *= 1 - 14 * STEP;
    one.vy *= 1 - 14 * STEP;
  }
  if (ticks[0]?.age > 0.5) ticks.shift();
  if (world.phase === 'over') {
    comeTogether(world, STEP);
    world.night = Math.min(1, world.since / (DUSK + 0.5));
    if (world.since < SHOWN) return;
    world.phase = 'stands';
    world.events.push({ what: 'stands' });
  } else if (world.phase === 'leaves') {
    takeLeave(world, STEP);
  } else if (world.phase !== 'stands') {
    play(world, STEP);
  }
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.due = Math.min(world.due + dt, 12 * STEP);
  let lived = 0;
  for (; world.due > 0.5 * STEP; world.due -= STEP) {
    tick(world);
    lived += STEP;
  }
  const { puck, holes, phase } = world;
  if (phase === 'over' || phase === 'stands' || phase === 'leaves') return;
  world.lit = blow(holes, puck.x, puck.y, phase === 'plays' ? Math.sqrt(puck.vx ** 2 + puck.vy ** 2) : 0, lived);
}

/** Nothing moves while the puck is still in our half and no hand is there: the rivals wait as well. */
export function resting({ phase, puck, me, others, lit, posts, line, ticks, place, finger, away }: World) {
  'worklet';
  if (phase === 'stands') return true;
  if (phase !== 'plays' || finger !== undefined || lit || ticks.length || puck.vx || puck.vy || puck.sunk) return false;
  if (puck.y < place.long / 2) return false;
  if (posts.some(({ up: high, bow }) => high < 1 || Math.abs(bow.speed) > 0.01)) return false;
  // Whoever nods off does it in front of somebody; after a while it sleeps on without moving.
  if (others.some(({ habit }) => habit === 'nods') && away < 20) return false;
  if (Math.abs(line.bulge.speed) > 1) return false;
  for (let n = 0; n <= others.length; n++) {
    const { vx, vy, leanX, here } = n ? others[n - 1] : me;
    if (here < 1 || Math.max(Math.abs(vx), Math.abs(vy)) > 1 || Math.abs(leanX.speed) > 0.01) return false;
  }
  return true;
}
