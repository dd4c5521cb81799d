import { approach, swing, turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { answerOf } from './answers';
import { WIDE } from './forest';
import { shareDew, stepMate } from './guests';
import { SPOTS } from './looks';
import { begin, fall, type Leaf, PUFF, whirlDown, windAt } from './wind';
import { goalOf, toForest, type World } from './world';

const STEP = 1 / 120;
/** Seconds that a place has for its answer. */
const STANDS = 4.6;
/** So far it swings on its twig before it lets go, in radians. */
const HANGS = 0.34;

/** Whether a twig carries it. */
function watchTwigs(world: World, leaf: Leaf, dt: number) {
  'worklet';
  let carried = false;
  const { air } = world;
  for (const twig of world.twigs) {
    if (Math.abs(twig.y - leaf.y) > 420) continue;
    windAt(world, twig.x + twig.way * twig.long, twig.y, air);
    twig.touched += dt;
    twig.free = Math.max(0, twig.free - dt);
    const along = (leaf.x - twig.x) * twig.way;
    const line = twig.y + 0.05 * along + (twig.bend.at * along) / 100 - 9;
    const over = leaf.y - line;
    let weight = 0;
    if (leaf.does === 'falls' && !twig.free && along > 0 && along < twig.long + 8 && over > 0 && over < 26 && leaf.vy > -20) {
      // it lies on the twig, which bends until the leaf slips off its end
      weight = 26;
      carried = true;
      leaf.y = line;
      leaf.vy = Math.min(leaf.vy, 12);
      leaf.vx = approach(leaf.vx, twig.way * 130, dt, 0.5);
      if (along > twig.long) twig.free = 2;
      leaf.spin += (9 * turnBetween(leaf.turn, twig.way * (0.14 + 0.012 * twig.bend.at)) - 4 * leaf.spin) * dt;
      if (twig.touched > 0.5) {
        world.events.push({ what: 'twig', strong: 1 });
        twig.bend.speed += 90;
      }
      twig.touched = 0;
    }
    swing(twig.bend, weight + 0.16 * air.y * air.strong, dt, 11, 0.16);
  }
  return carried;
}

/** Whether it has flown into one. */
function watchWebs(world: World, leaf: Leaf) {
  'worklet';
  const { forest, web } = world;
  for (let n = 0; n < forest.webs.length; n++) {
    const { x, y, radius } = forest.webs[n];
    if (web.spent.includes(n)) continue;
    const [dx, dy] = [leaf.x - x, leaf.y - y];
    if (dx * dx + dy * dy > 0.5 * radius * radius || dy < -0.3 * radius) continue;
    begin(leaf, 'sticks');
    web.which = n;
    web.x = { at: dx, speed: leaf.vx };
    web.y = { at: dy, speed: leaf.vy };
    world.events.push({ what: 'web', strong: clamp(leaf.vy / 200, 0.2, 1) });
    return true;
  }
  return false;
}

/** In the web it hangs on elastic threads: a breeze only makes it tremble. Drawn back and let go, it flies. */
function stick(world: World, leaf: Leaf, dt: number) {
  'worklet';
  const { web, forest, hand, air } = world;
  const { x, y, radius } = forest.webs[web.which];
  windAt(world, leaf.x, leaf.y, air);
  if (hand?.holds) {
    const at = toForest(world, hand.x, hand.y);
    const [dx, dy] = [at.x - x, at.y - y];
    const far = Math.hypot(dx, dy) || 1;
    // the further, the harder
    const reach = 1.25 * radius * (1 - Math.exp(-far / (1.25 * radius)));
    web.x.at = approach(web.x.at, (dx / far) * reach, dt, 0.04);
    web.y.at = approach(web.y.at, (dy / far) * reach, dt, 0.04);
    web.x.speed = web.y.speed = 0;
  } else {
    swing(web.x, 0.12 * air.x * air.strong, dt, 15, 0.12);
    swing(web.y, 8 + 0.12 * air.y * air.strong, dt, 15, 0.12);
  }
  leaf.x = x + web.x.at;
  leaf.y = y + web.y.at;
  leaf.vx = web.x.speed;
  leaf.vy = web.y.speed;
  leaf.spin += (14 * turnBetween(leaf.turn, 0.004 * web.x.at + 0.2) - 5 * leaf.spin) * dt;
}

/** Over a place of its own the air draws a little towards it: nobody has to aim to a hair. */
function invite({ forest, web, found }: World, leaf: Leaf, dt: number) {
  'worklet';
  const [first] = forest.webs;
  // nobody misses the first web
  if (first && !web.spent.length && leaf.y < first.y) leaf.vx += 4 * (first.x - leaf.x) * smoothstep(900, 300, first.y - leaf.y) * dt;
  for (const { kind, x, y } of forest.spots) {
    // who knows the cat flies past, or aims
    if (kind === 'window' && found.includes(kind)) continue;
    const spot = SPOTS[kind];
    const [aside, over] = [x + spot.x - leaf.x, y + spot.y - leaf.y];
    if (over < 0 || over > 440 || Math.abs(aside) > spot.wide + 80) continue;
    leaf.vx += 8 * aside * smoothstep(440, 140, over) * dt;
  }
}

/** Edge first, like a swallow, until it has lost its way. */
function fly(leaf: Leaf, dt: number) {
  'worklet';
  leaf.vy += 330 * dt;
  leaf.vx = approach(leaf.vx, 0, dt, 1.5);
  leaf.vy = approach(leaf.vy, 0, dt, 1.9);
  const way = Math.atan2(leaf.vy, leaf.vx);
  const lies = Math.cos(way) < 0 ? way + Math.PI : way;
  leaf.spin = approach(leaf.spin, 7 * turnBetween(leaf.turn, lies), dt, 0.06);
  if (leaf.since > 0.7 && (leaf.vy > 40 || Math.hypot(leaf.vx, leaf.vy) < 90)) begin(leaf, 'falls');
}

/** It has come to lie: on a place of its own, or on the ground. */
function settle(world: World, leaf: Leaf, spot: number) {
  'worklet';
  const { forest, found } = world;
  const kind = forest.spots[spot]?.kind;
  const fresh = kind !== undefined && !found.includes(kind);
  if (fresh) world.found = [...found, kind];
  world.spot = spot;
  begin(leaf, 'lies');
  const kept = { does: 'lies' as const, x: leaf.x, y: leaf.y, spot, found: [...world.found] };
  world.events.push({ what: 'lands', strong: kind ? 1 : 0.5, spot: kind ?? '', fresh, dew: world.dew?.there, kept });
}

function land(world: World, leaf: Leaf) {
  'worklet';
  const { forest } = world;
  for (let n = 0; n < forest.spots.length; n++) {
    const { kind, x, y } = forest.spots[n];
    const spot = SPOTS[kind];
    const over = leaf.y - y - spot.y;
    // from the side it only drifts past
    if (Math.abs(leaf.x - x - spot.x) > spot.wide || over < -8 || over > 14) continue;
    settle(world, leaf, n);
    return;
  }
  if (leaf.y >= forest.deep - 10) settle(world, leaf, -1);
}

function lie(world: World, leaf: Leaf, dt: number) {
  'worklet';
  const { forest, spot, answer } = world;
  const on = forest.spots[spot];
  answerOf(on?.kind ?? '', leaf.since, answer);
  const rest = on ? SPOTS[on.kind] : undefined;
  const x = rest ? on.x + rest.x : leaf.x;
  const y = (on?.y ?? forest.deep) + (rest?.y ?? -7);
  const soft = 0.16;
  leaf.x = approach(leaf.x, x + answer.x + answer.leafX, dt, rest ? soft : 0.5);
  leaf.y = approach(leaf.y, y + answer.y + answer.leafY, dt, 0.06);
  const flat = Math.round(leaf.turn / Math.PI) * Math.PI;
  leaf.turn = approach(leaf.turn, flat + (rest?.turn ?? 0.03) + answer.turn, dt, soft);
  leaf.heads = approach(leaf.heads, leaf.heads + answer.leafTurn * dt, dt, soft);
  leaf.vx = leaf.vy = leaf.spin = leaf.whirl = 0;
}

function blow(world: World, hand: NonNullable<World['hand']>, dt: number) {
  'worklet';
  const { scale } = world.place;
  hand.vx = approach(hand.vx, (hand.x - hand.atX) / dt / scale, dt, 0.05);
  hand.vy = approach(hand.vy, (hand.y - hand.atY) / dt / scale, dt, 0.05);
  hand.atX = hand.x;
  hand.atY = hand.y;
  if (hand.holds) return;
  const speed = Math.hypot(hand.vx, hand.vy);
  const { puffs } = world;
  const { x, y } = toForest(world, hand.x, hand.y);
  const last = puffs[puffs.length - 1];
  if (speed < 25 || (last && last.age < 0.3 && Math.hypot(x - last.x, y - last.y) < PUFF.apart)) return;
  if (puffs.length >= PUFF.most) puffs.shift();
  // slow air carries, quick air throws about
  const share = Math.min(1, 520 / speed) * 0.9;
  puffs.push({ x, y, vx: hand.vx * share, vy: hand.vy * share, age: 0, seed: hash01(world.seconds) });
  if (puffs.length % 6 === 1) world.events.push({ what: 'breeze', strong: clamp(speed / 700, 0, 1) });
}

function oneStep(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  const { leaf, hand, puffs, trail, camera, air, forest, kind, mate } = world;
  const before = leaf.since;
  leaf.since += dt;
  if (hand) blow(world, hand, dt);
  for (let n = puffs.length - 1; n >= 0; n--) {
    const puff = puffs[n];
    puff.age += dt;
    puff.x += 0.55 * puff.vx * dt;
    puff.y += 0.55 * puff.vy * dt;
    puff.vx = approach(puff.vx, 0, dt, 1.7);
    puff.vy = approach(puff.vy, 0, dt, 1.7);
    if (puff.age > PUFF.seconds) puffs.splice(n, 1);
  }
  const carried = watchTwigs(world, leaf, dt);
  windAt(world, leaf.x, leaf.y, air);
  const half = WIDE / 2 - 104;
  if (leaf.does === 'falls') {
    if (!carried) {
      if (kind === 'seed') whirlDown(leaf, air, dt);
      else fall(leaf, air, dt);
      invite(world, leaf, dt);
    }
    // where the forest ends, the wind comes from there
    if (Math.abs(leaf.x) > half) leaf.vx -= (24 * (leaf.x - Math.sign(leaf.x) * half) + 3 * leaf.vx) * dt;
  }
  if (leaf.does === 'falls' && kind !== 'seed') {
    // quick air whirls it round
    const gust = Math.hypot(air.x, air.y) * air.strong;
    if (gust > 240) leaf.spin += 0.05 * (gust - 240) * Math.sign(air.x || 1) * dt;
    // and a careless hand makes it dizzy
    const dizzy = clamp((air.rough - 90) / 160, 0, 1);
    leaf.spin += 34 * dizzy * Math.sin(2.3 * world.seconds + 2 * Math.sin(1.1 * world.seconds)) * dt;
    leaf.whirl = approach(leaf.whirl, 0.25 + 0.012 * air.x * air.strong + 9 * dizzy, dt, 0.8);
  } else if (leaf.does === 'flies') fly(leaf, dt);
  else if (leaf.does === 'hangs') {
    // on its twig it trembles, and lets go when it is asked twice
    const [first] = world.twigs;
    leaf.spin += (30 * (0.3 - leaf.turn) - 2.4 * leaf.spin + 0.05 * air.x * air.strong) * dt;
    leaf.x = first.x + first.way * first.long + 14 * Math.sin(leaf.turn - 0.3);
    leaf.y = first.y + 34 + first.bend.at;
    if (Math.abs(leaf.turn - 0.3) > HANGS || Math.hypot(air.x, air.y) * air.strong > 190) {
      begin(leaf, 'falls');
      leaf.vx = 0.6 * air.x;
      first.bend.speed -= 160;
      world.events.push({ what: 'lets go', strong: 1, kept: { does: 'falls', x: leaf.x, y: leaf.y } });
    }
  } else if (leaf.does === 'sticks') stick(world, leaf, dt);
  else if (leaf.does === 'lies') lie(world, leaf, dt);

  const top = Math.cos(leaf.turn) > 0;
  const way = leaf.spin > 0;
  leaf.turn += leaf.spin * dt;
  if (leaf.does === 'falls' && way !== world.way) {
    // at the end of each swing
    world.way = way;
    if (Math.abs(leaf.turn) > 0.3) world.events.push({ what: 'sways', strong: clamp(leaf.x / WIDE + 0.5, 0, 1) });
  }
  if (mate) stepMate(world, mate, dt);
  if (world.dew) shareDew(world, world.dew, carried, dt);
  if (leaf.does === 'falls' && leaf.y > world.told + 600) {
    const near = forest.deep - 1500;
    const ground = world.told < near && leaf.y >= near;
    world.told = leaf.y;
    world.events.push({ what: ground ? 'ground' : 'way', strong: 0, kept: { does: 'falls', x: leaf.x, y: leaf.y } });
  }
  if (leaf.does === 'lies' && before < STANDS && leaf.since >= STANDS) world.events.push({ what: 'stands', strong: 0 });
  if (top !== Math.cos(leaf.turn) > 0) world.events.push({ what: 'turns over', strong: clamp(Math.abs(leaf.spin) / 6, 0, 1) });
  leaf.heads += leaf.whirl * dt;
  if (leaf.does === 'falls' || leaf.does === 'flies') {
    leaf.x += leaf.vx * dt;
    leaf.y += leaf.vy * dt;
    const caught = leaf.does === 'falls' && watchWebs(world, leaf);
    if (!caught) land(world, leaf);
  }
  const lies = leaf.does === 'lies';
  swing(leaf.curl, lies ? 0.1 : clamp(0.16 + 0.0022 * (leaf.vy - 70) + 0.05 * leaf.spin, -0.35, 0.5), dt, 12, 0.3);
  const last = trail[trail.length - 1];
  if (leaf.does !== 'hangs' && !lies && (!last || Math.hypot(leaf.x - last.x, leaf.y - last.y) > 17))
    trail.push({ x: leaf.x, y: leaf.y, at: world.seconds });
  if (trail[0] && (trail.length > 15 || world.seconds - trail[0].at > 3)) trail.shift();
  const goal = goalOf(world);
  camera.x = approach(camera.x, goal.x, dt, 0.5);
  const free = world.place.view.width / 2 - 74;
  const edge = Math.max(0, (WIDE - world.place.view.width) / 2);
  camera.x = clamp(clamp(camera.x, leaf.x - free, leaf.x + free), -edge, edge);
  camera.y = approach(camera.y, goal.y, dt, leaf.does === 'flies' ? 0.5 : 0.35);
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.left += dt;
  while (world.left >= STEP) {
    world.left -= STEP;
    oneStep(world, STEP);
  }
}
