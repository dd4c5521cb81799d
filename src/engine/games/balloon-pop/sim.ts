import { approach, swing, turnBetween } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { balloonAt, burst } from './bursts';
import { hangsStraight, stepHung } from './ceiling';
import { crosses, stepDogs } from './dogs';
import { type Balloon, covered, dab, GRID, kindOf, LONG, MARK, MOST_AIR, rise, SMALLER, STEP, type World, whitest } from './world';

const ALIVE = 7;
/** From here on those that are left finish it by themselves. Who carries a cactus has done enough sooner. */
const FULL = 0.9;
const FULL_BY_CACTUS = 0.68;

/** Seconds from one dab of a flying one to the next. */
const WRITES = 0.05;
/** More dabs than these are no longer seen: the lowest go. */
const MOST_MARKS = 1500 * MARK;

/** An untied one shoots off, and writes its way on the wall. Where nobody ties them, it follows a finger. */
function fly(world: World, balloon: Balloon) {
  'worklet';
  const { place, finger, fingerX, fingerY, round } = world;
  const { radius, age, own } = balloon;
  const led = kindOf(round) === 'pegs';
  const speed = (led ? 250 : 330) + (led ? 5 : 8) * radius;
  if (led && finger >= 0) {
    const to = Math.atan2(fingerX - balloon.x, balloon.y - fingerY);
    balloon.lean += STEP * (clamp(11 * turnBetween(balloon.lean, to), -9, 9) + 7 * Math.sin(17 * age));
  } else if (led) {
    // Alone, it looks for what is still white.
    if (Math.hypot(balloon.toX - balloon.x, balloon.toY - balloon.y) < 50 || age < 2 * STEP) {
      const white = whitest(world);
      balloon.toX = white.x;
      balloon.toY = white.y;
    }
    const to = Math.atan2(balloon.toX - balloon.x, balloon.y - balloon.toY);
    balloon.lean += STEP * (clamp(7 * turnBetween(balloon.lean, to), -6, 6) + 9 * Math.sin(17 * age));
  } else {
    // It loops, now to this side and now to the other, and rattles all the while.
    balloon.lean += STEP * (13 * Math.sin(2.6 * age + 9 * own + 1) + 8 * Math.sin(17 * age));
  }
  balloon.vx = speed * Math.sin(balloon.lean);
  balloon.vy = -speed * Math.cos(balloon.lean);
  const [far, deep] = [balloon.x - place.left - place.wide / 2, balloon.y - place.top - place.high / 2];
  if (Math.abs(far) > place.wide / 2 - radius && far * balloon.vx > 0) balloon.lean = -balloon.lean;
  if (Math.abs(deep) > place.high / 2 - radius && deep * balloon.vy > 0) balloon.lean = Math.PI - balloon.lean;
  balloon.x = clamp(balloon.x + balloon.vx * STEP, place.left + radius, place.left + place.wide - radius);
  balloon.y = clamp(balloon.y + balloon.vy * STEP, place.top + radius, place.top + place.high - radius);
  balloon.radius -= 9 * STEP;
  if (Math.floor(age / WRITES) === Math.floor((age - STEP) / WRITES)) return;
  dab(world, balloon.x, balloon.y, (led ? 24 : 13) + 0.6 * radius, 7 * age, balloon.ink, 0.85);
}

/** Without a bang: it shrinks, sinks, and lets its powder trickle. */
function sigh(world: World, balloon: Balloon) {
  'worklet';
  const { radius, age, own, ink } = balloon;
  balloon.radius -= (9 + 0.34 * radius) * STEP;
  balloon.vy += (46 - balloon.vy) * 2 * STEP;
  balloon.vx += (40 * Math.sin(5 * age + 6 * own) - balloon.vx) * 4 * STEP;
  balloon.lean = 0.2 * Math.sin(5 * age + 6 * own + 1);
  balloon.x += balloon.vx * STEP;
  balloon.y += balloon.vy * STEP;
  const before = Math.floor((age - STEP) / 0.11);
  if (kindOf(world.round) !== 'ceiling' && Math.floor(age / 0.11) !== before)
    dab(world, balloon.x, balloon.y + radius, 22 + 1.1 * radius, 9 * age, ink, 0.85);
}

function float(world: World, balloon: Balloon) {
  'worklet';
  const { cactus, still, seconds, idle, round, place, hung } = world;
  const { own, radius, twists, tie } = balloon;
  const lively = still ? 0 : smoothstep(7, 4, idle);
  // Big ones are lazy.
  const pull = 2.3 - 1.2 * own;
  const sway = 9 * lively * Math.sin(0.9 * seconds + 9 * own);
  const most = 290 - 130 * own;
  if (tie !== undefined) {
    const half = SMALLER * place.wide * 0.5;
    balloon.toX = place.width / 2 + tie * (half + 44);
    balloon.toY = hung.y + tie * half * Math.sin(hung.tilt) - (SMALLER * place.high) / 2 - 62 - 30 * (Math.round(4 * tie + 4) % 3);
  }
  const wantX = clamp(pull * (balloon.toX + sway - balloon.x), -most, most);
  const wantY = clamp(pull * (balloon.toY + 0.6 * sway - balloon.y), -most, most);
  balloon.vx += (wantX - balloon.vx) * 2.4 * STEP;
  balloon.vy += (wantY - balloon.vy) * 2.4 * STEP;
  if (kindOf(round) === 'cactus') {
    const [dx, dy] = [balloon.x - cactus.x, balloon.y - cactus.y + 60];
    const way = Math.hypot(dx, dy) || 1;
    const fear = smoothstep(radius + 150, radius + 50, way) * 260 * STEP;
    balloon.vx += (fear * dx) / way;
    balloon.vy += (fear * dy) / way;
  }
  const side = twists ? LONG / 2 : radius;
  balloon.x = clamp(balloon.x + balloon.vx * STEP, side, place.width - side);
  balloon.y = Math.max(balloon.y + balloon.vy * STEP, place.top - 10 + radius);
  const lean = twists ? 0.16 * Math.sin(0.7 * seconds + 5 * own) * lively : 0.0035 * balloon.vx;
  balloon.leaning += (-40 * (balloon.lean - lean) - 5 * balloon.leaning) * STEP;
  balloon.lean += balloon.leaning * STEP;
}

/** They nudge each other, and give way where they touch. */
function nudge({ balloons }: World) {
  'worklet';
  for (let one = 0; one < balloons.length; one++) {
    for (let two = one + 1; two < balloons.length; two++) {
      const [a, b] = [balloons[one], balloons[two]];
      const [dx, dy] = [b.x - a.x, b.y - a.y];
      const near = a.radius + b.radius - 4;
      const way = Math.hypot(dx, dy) || 1;
      if (way >= near) continue;
      const push = (90 * (near - way) * STEP) / way;
      const light = a.radius / (a.radius + b.radius);
      a.vx -= push * dx * (1 - light);
      a.vy -= push * dy * (1 - light);
      b.vx += push * dx * light;
      b.vy += push * dy * light;
      a.squashing += 0.1 * (near - way) * STEP * 60;
      b.squashing += 0.1 * (near - way) * STEP * 60;
    }
  }
}

function blow(world: World, blown: Balloon) {
  'worklet';
  const before = blown.radius;
  blown.radius = Math.min(MOST_AIR, before + (6 + 34 * Math.exp(-before / 46)) * STEP * 1.3);
  blown.x += (world.fingerX - blown.x) * 12 * STEP;
  blown.y += (world.fingerY - 0.6 * blown.radius - blown.y) * 12 * STEP;
  if (Math.floor(before / 2) !== Math.floor(blown.radius / 2)) world.events.push({ what: 'blows', size: blown.radius / MOST_AIR });
  if (blown.radius < MOST_AIR) return;
  // Too much is too much.
  burst(world, blown, blown.x, blown.y + 30);
  world.blown = undefined;
}

function step(world: World) {
  'worklet';
  const { blown, balloons, cactus, round } = world;
  const kind = kindOf(round);
  if (blown) blow(world, blown);
  nudge(world);
  for (const balloon of balloons) {
    balloon.age += STEP;
    balloon.squashing += (-420 * balloon.squash - 9 * balloon.squashing) * STEP;
    balloon.squash += balloon.squashing * STEP;
    if (balloon.does === 'rises' || balloon.does === 'holds') float(world, balloon);
    else if (balloon.does === 'flies') fly(world, balloon);
    else if (balloon.does === 'sighs') sigh(world, balloon);
  }
  if (kind === 'ceiling') stepHung(world);
  if (kind !== 'cactus') return;
  const [toX, toY] = cactus.held ? [world.fingerX, world.fingerY + 46] : [cactus.x, world.place.floor + 6];
  cactus.vx = 12 * (toX - cactus.x);
  cactus.x += cactus.vx * STEP;
  cactus.y += 12 * (toY - cactus.y) * STEP;
  cactus.lean = approach(cactus.lean, clamp(0.0009 * cactus.vx, -0.5, 0.5), STEP, 0.08);
  if (!cactus.held) return;
  const [x, y] = [cactus.x + 60 * Math.sin(cactus.lean), cactus.y - 64];
  const met = balloonAt(world, x, y, 33);
  if (met) burst(world, met, x + (met.x - x) * 0.4, y + (met.y - y) * 0.4);
}

const SETTLES = 0.42;

function settlePuffs(world: World, dt: number) {
  'worklet';
  const { puffs, round } = world;
  // There is no paper on the last wall: it only drifts away.
  const holds = kindOf(round) !== 'ceiling';
  let settled = false;
  for (const puff of puffs) {
    puff.age += dt;
    if (puff.age < 0) continue;
    const slow = (1 - Math.exp(-9 * dt)) / 9;
    puff.x += puff.vx * slow;
    puff.y += puff.vy * slow + (holds ? 0 : 30 * dt);
    puff.vx *= Math.exp(-9 * dt);
    puff.vy *= Math.exp(-9 * dt);
    if (puff.age < SETTLES) continue;
    settled = true;
    if (holds) dab(world, puff.x, puff.y, puff.size, puff.turn, puff.ink, 0.82);
  }
  if (settled) world.puffs = puffs.filter(({ age }) => age < SETTLES);
}

function fallRags({ rags, place }: World, dt: number) {
  'worklet';
  for (const rag of rags) {
    const ground = place.floor + 12 + 26 * ((rag.size * 7.3) % 1);
    if (rag.y >= ground) continue;
    rag.vy = Math.min(260, rag.vy + 700 * dt);
    rag.x += rag.vx * dt + 30 * Math.sin(0.05 * rag.y) * dt;
    rag.y = Math.min(ground, rag.y + rag.vy * dt);
    rag.turn += 3 * dt;
  }
}

function end(world: World) {
  'worklet';
  world.done = true;
  world.events.push({ what: 'full' });
}

/** The last ones go to where it is still white, and burst there one after the other. */
function finish(world: World, dt: number) {
  'worklet';
  const { place, cells } = world;
  const { across, down } = GRID;
  const before = world.salute;
  world.salute += dt;
  if (before === 0) {
    world.finger = -1;
    world.blown = undefined;
    world.cactus.held = false;
    while (world.balloons.length < 5) rise(world);
    const white = [...cells];
    for (const one of world.balloons) {
      const cell = white.indexOf(Math.min(...white));
      const [column, row] = [cell % across, Math.floor(cell / across)];
      one.does = 'rises';
      one.twists = undefined;
      one.radius = Math.max(one.radius, 24);
      one.toX = place.left + (column + 0.5) * (place.wide / across);
      one.toY = place.top + (row + 0.5) * (place.high / down);
      // the next one looks for another hole
      for (let n = 0; n < white.length; n++) if (Math.hypot((n % across) - column, Math.floor(n / across) - row) < 2.3) white[n] += 1;
    }
  }
  const due = Math.floor((world.salute - 1.9) / 0.26) !== Math.floor((before - 1.9) / 0.26) && world.salute > 1.9;
  if (due && world.balloons.length > 0) burst(world, world.balloons[0], world.balloons[0].x, world.balloons[0].y);
  if (world.balloons.length > 0 || world.puffs.length > 0) return;
  if (covered(world) < 0.97 && world.again < 6) {
    world.again++;
    world.salute = 0;
    return finish(world, dt);
  }
  end(world);
}

/** What lies on the wall is kept when nothing more is on its way there. */
function keepMarks(world: World) {
  'worklet';
  if (!world.fresh || world.puffs.length > 0 || world.balloons.some(({ does }) => does === 'flies' || does === 'sighs')) return;
  if (crosses(world)) return;
  world.fresh = false;
  if (world.marks.length > MOST_MARKS) world.marks = world.marks.slice(MOST_MARKS / 3);
  world.events.push({ what: 'changed', kept: { marks: world.marks.map((value) => Math.round(1000 * value) / 1000) } });
}

/** In its frame the picture hangs on one nail. */
function swingFinished({ hung, round }: World, dt: number) {
  'worklet';
  if (kindOf(round) === 'ceiling' || (hung.tilt === 0 && hung.tilting === 0)) return;
  const spring = { at: hung.tilt, speed: hung.tilting };
  swing(spring, 0, Math.min(dt, 0.05), 6.5, 0.14);
  hung.tilt = spring.at;
  hung.tilting = spring.speed;
}

export function stepWall(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  world.idle = world.finger >= 0 ? 0 : world.idle + dt;
  world.due = Math.min(world.due + dt, 6 * STEP);
  while (world.due >= STEP - 1e-6) {
    world.due -= STEP;
    step(world);
  }
  settlePuffs(world, dt);
  stepDogs(world, dt);
  fallRags(world, dt);
  for (const skin of world.skins) skin.age += dt;
  world.skins = world.skins.filter(({ age }) => age < 0.16);
  world.balloons = world.balloons.filter((one) => (one.does !== 'flies' && one.does !== 'sighs') || one.radius > 6);
  keepMarks(world);
  if (world.done) {
    swingFinished(world, dt);
    world.back = world.still ? 1 : approach(world.back, 1, dt, 0.9);
    return;
  }
  const kind = kindOf(world.round);
  if (kind === 'ceiling') {
    if (hangsStraight(world)) end(world);
    return;
  }
  const enough = covered(world) >= (kind === 'cactus' ? FULL_BY_CACTUS : FULL);
  if (world.salute > 0 || (world.puffs.length === 0 && enough)) return finish(world, dt);
  world.next -= dt;
  if (world.next > 0 || world.balloons.length >= ALIVE) return;
  rise(world);
  world.next = 0.9;
}

export function resting({ idle, puffs, skins, balloons, back, done, dogs, hung }: World) {
  'worklet';
  if (dogs.some((dog) => !dog.sits || dog.glad > 0.01)) return false;
  if (done) return back === 1 && idle > 8;
  return (
    idle > 8 &&
    puffs.length === 0 &&
    skins.length === 0 &&
    Math.hypot(hung.tilting, hung.vy) < 0.3 &&
    balloons.every(({ does, vx, vy }) => does === 'tired' || ((does === 'rises' || does === 'holds') && Math.hypot(vx, vy) < 4))
  );
}
