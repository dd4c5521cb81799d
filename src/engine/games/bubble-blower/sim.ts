import { approach } from '@/kit/numbers/motion';
import { clamp, rand, smoothstep } from '@/kit/numbers/random';
import { burst, forget, pinch } from './bubbles';
import { carry, dropSock, freeze, guide, holdTogether, takesSock } from './company';
import { inGarden } from './hands';
import { BIRDS, BOTTLE, CACTUS, CLOTHS, LINE, STREET, WALL } from './place';
import { type Bubble, isEvening, kindOf, LAMPS, RING, STEP, type World } from './world';

/** Slowly drawn, the film bellies far out before it closes; quickly, it sheds one small bubble after the other. */
function moveWand(world: World) {
  'worklet';
  const { wand, carried } = world;
  // The garden may go by below a finger that stays.
  if (wand.held) {
    const at = inGarden(world, world.glassX, world.glassY);
    world.fingerX = at.x;
    world.fingerY = at.y;
  }
  const { fingerX, fingerY } = world;
  const [toX, toY] = wand.held ? [fingerX, fingerY - 58] : [BOTTLE.x, BOTTLE.neck - 52];
  const quick = wand.held ? 15 : 7;
  wand.vx += ((toX - wand.x) * quick * quick - 1.9 * quick * wand.vx) * STEP;
  wand.vy += ((toY - wand.y) * quick * quick - 1.9 * quick * wand.vy) * STEP;
  wand.x += wand.vx * STEP;
  wand.y += wand.vy * STEP;
  const speed = Math.hypot(wand.vx, wand.vy);
  const side = smoothstep(30, 160, speed);
  wand.side = approach(wand.side, wand.held ? side : 0, STEP, 0.09);
  if (speed > 40 && wand.held) {
    const way = wand.vx < 0 ? -1 : 1;
    if (way !== wand.way && wand.belly < 16) wand.way = way;
    wand.lean = approach(wand.lean, clamp(Math.atan2(wand.way * wand.vy, Math.abs(wand.vx) + 30), -1.1, 1.1), STEP, 0.1);
  } else if (!wand.held) wand.lean = approach(wand.lean, 0.12, STEP, 0.2);
  wand.trembles = approach(wand.trembles, 0, STEP, 0.4);
  if (!wand.held || wand.soap <= 0 || carried) {
    wand.belly = approach(wand.belly, 0, STEP, 0.1);
    return;
  }
  const along = (wand.vx * Math.cos(wand.lean) + wand.vy * Math.sin(wand.lean)) * wand.way;
  if (along > 34) wand.belly += 0.46 * along * STEP;
  else if (wand.belly > 1.5 * RING) pinch(world, 0.62 * wand.belly);
  else wand.belly = approach(wand.belly, 0, STEP, 0.14);
  // For a chain it closes sooner.
  const wanted = kindOf(world.round) === 'chain' ? clamp(84 - 0.17 * speed, 20, 48) : clamp(158 - 0.27 * speed, 15, 134);
  if (wand.belly > wanted) pinch(world, clamp(0.6 * wanted, 10, 78) * (0.75 + 0.5 * rand(world)));
}

const HURDLES = [
  { at: CACTUS.x, high: CACTUS.high + 26 },
  { at: WALL.x, high: WALL.high },
];

/** Faster than this, ice breaks. */
const HARD = 230;

/** Not more often than one can hear. */
function ring(world: World) {
  'worklet';
  if (world.seconds - world.brushed < 0.3) return;
  world.brushed = world.seconds;
  world.events.push({ what: 'rings' });
}

function meetGarden(world: World, bubble: Bubble) {
  'worklet';
  const { cloths, birds } = world;
  const { x, y, radius } = bubble;
  const line = -LINE.high;
  const icy = bubble.frost > 0.5;
  const speed = Math.hypot(bubble.vx, bubble.vy);
  for (let n = 0; n < CLOTHS.length; n++) {
    if (world.taken.includes(n)) continue;
    const cloth = CLOTHS[n];
    const low = line + cloth.long;
    const near = clamp(x, cloth.x, cloth.x + cloth.wide);
    const high = clamp(y, line, low);
    const [dx, dy] = [x - near, y - high];
    const way = Math.hypot(dx, dy);
    if (way >= radius || takesSock(world, bubble, n)) continue;
    // Cloth is soft: it gives way, and the bubble slips off below.
    const push = (radius - way) * 0.2;
    bubble.x += way > 0 ? (push * dx) / way : 0;
    bubble.y += way > 0 ? (push * dy) / way : push;
    bubble.vx *= 0.96;
    bubble.vy += 90 * STEP;
    bubble.wobbling += 0.16;
    if (world.seconds - world.brushed > 0.6) {
      world.brushed = world.seconds;
      world.events.push({ what: icy ? 'rings' : 'brushed' });
    }
    cloths[n].leaning -= 0.012 * Math.sign(dx || 1) * push;
  }
  if (x + radius > WALL.x && x - radius < WALL.x + WALL.wide && y + radius > -WALL.high) {
    if (y > -WALL.high) {
      bubble.x = x < WALL.x ? Math.min(x, WALL.x - radius) : x;
      if (icy && speed > HARD) return burst(world, bubble, WALL.x, y);
      if (icy && speed > 40) ring(world);
      bubble.vx = Math.min(0, -0.3 * bubble.vx);
      bubble.wobbling += 0.3;
    } else bubble.vy -= 500 * STEP;
  }
  const [cx, cy] = [x - CACTUS.x, y + Math.min(CACTUS.high - 20, Math.max(0, -y))];
  if (Math.hypot(cx, cy) < radius + 22 || (Math.abs(cx) < radius + 44 && y > -135 && y < -60)) {
    if (!icy) {
      if (bubble === world.lead) world.events.push({ what: 'pricked' });
      return burst(world, bubble);
    }
    // Spines are nothing to ice: it slides over them, and rings.
    bubble.y -= 260 * STEP;
    ring(world);
  }
  for (const bird of birds) {
    if (Math.hypot(bird.x - x, bird.y - y) > radius + 14) continue;
    bird.startled = 1;
    if (icy) {
      ring(world);
      continue;
    }
    world.events.push({ what: 'twitter' });
    return burst(world, bubble);
  }
  if (y + radius > 4 && icy) {
    if (bubble.vy > HARD) return burst(world, bubble, x, y + radius);
    if (bubble.vy > 12) ring(world);
    bubble.y = 4 - radius;
    bubble.vy = 0;
    bubble.vx *= 0.9;
  } else if (y + radius > 4) {
    // On grass it stands for a moment, a little flat, and its skin runs dry; a breath can still lift it off.
    if (bubble === world.lead && bubble.vy > 4) world.events.push({ what: 'landed' });
    bubble.y = 4 - radius;
    bubble.vy = Math.min(0, bubble.vy);
    bubble.vx *= 0.98;
    bubble.life -= STEP;
    bubble.wobble = Math.max(bubble.wobble, 0.05);
  }
}

/** Air flows up and over what stands in its way, and takes along whoever is not in a hurry. */
function upDraught({ x, y, radius }: Bubble) {
  'worklet';
  let lift = 0;
  for (const { at, high } of HURDLES) {
    const off = at - x;
    lift +=
      smoothstep(190 + radius, 90 + radius, off) * smoothstep(-120, -60, off) * smoothstep(-high - radius - 12, -high - radius + 30, y);
  }
  return lift;
}

function floatOn(world: World, bubble: Bubble) {
  'worklet';
  const { seconds, lamps, round, place } = world;
  const { radius, own, frost } = bubble;
  let breeze = isEvening(round) ? 2 : 9 + 5 * Math.sin(0.5 * seconds + 6 * own);
  let lift = -(4 + radius / 14);
  for (let n = 0; n < LAMPS.length; n++) {
    if (lamps[n] === 0) continue;
    const off = LAMPS[n] - bubble.x;
    breeze += 74 * clamp(off / 50, -1, 1) * smoothstep(400, 270, Math.abs(off));
    lift += 72 * smoothstep(96, 10, Math.abs(off));
  }
  if (world.carried === bubble) {
    bubble.x += bubble.vx * STEP;
    bubble.y += bubble.vy * STEP;
    return;
  }
  // Ice is heavy.
  breeze *= 1 - frost;
  lift -= 40 * frost;
  bubble.turn += 0.5 * STEP;
  const drag = (0.5 + 12 / radius) * STEP;
  bubble.vx += (breeze - bubble.vx) * drag;
  bubble.vy += (-lift + 5 * Math.sin(0.8 * seconds + 9 * own) - bubble.vy) * drag;
  const over = world.helping >= 0 ? 0 : (1 - frost) * upDraught(bubble);
  bubble.vx -= Math.max(0, bubble.vx - 24) * 4 * over * STEP;
  if (bubble.vy > -74) bubble.vy -= 340 * over * STEP;
  bubble.x += bubble.vx * STEP;
  bubble.y = Math.max(bubble.y + bubble.vy * STEP, radius - place.tall);
  const stiff = 9000 / (radius + 14);
  bubble.wobbling += (-stiff * bubble.wobble - 2.6 * bubble.wobbling) * STEP;
  bubble.wobble = clamp(bubble.wobble + bubble.wobbling * STEP, -0.17, 0.17);
  bubble.cornering += (-2.6 * stiff * bubble.corner - 3.4 * bubble.cornering) * STEP;
  bubble.corner += bubble.cornering * STEP;
}

function flyBirds(world: World) {
  'worklet';
  const { birds, place, seconds, still, lead } = world;
  birds.forEach((bird, n) => {
    const t = still ? 0 : seconds * 0.7 + 2.4 * n;
    bird.x = BIRDS.x + 56 * Math.sin(t) + 30 * n;
    bird.y = -place.tall * (n ? 0.2 : 0.86) + 26 * Math.sin(2 * t) - (n ? -1 : 1) * 100 * bird.startled;
    bird.flap += STEP * (still ? 0 : 1.4 + 6 * bird.startled + 1.2 * Math.max(0, Math.cos(2 * t)));
    // They give way to what comes slowly.
    const near = lead && Math.hypot(bird.x - lead.x, bird.y - lead.y) < lead.radius + 130;
    bird.startled = near ? approach(bird.startled, 1, STEP, 0.4) : approach(bird.startled, 0, STEP, 0.7);
  });
}

/** Behind the wall people look up, and it goes on rising until it is the moon. */
function becomeMoon(world: World, dt: number) {
  'worklet';
  const { lead, moonFrom } = world;
  const near = lead ? smoothstep(WALL.x - 260, WALL.x + 90, lead.x) : 0;
  world.looking = Math.max(world.moon > 0 ? 1 : 0, approach(world.looking, near, dt, 0.3));
  if (world.moon === 0 && lead && lead.x > WALL.x + WALL.wide + 30) {
    moonFrom.x = lead.x;
    moonFrom.y = lead.y;
    moonFrom.radius = lead.radius;
    if (lead.sock !== undefined) world.falls = 0;
    forget(world, lead);
    world.events.push({ what: 'flown', seconds: lead.age }, { what: 'over', kept: { over: true } });
    world.lead = undefined;
    world.finger = -1;
    world.wand.held = false;
    world.moon = 0.001;
  }
  if (world.moon === 0 || world.moon === 1) return;
  world.moon = world.still ? 1 : Math.min(1, world.moon + dt / 6);
  if (world.moon === 1) world.events.push({ what: 'stands' });
}

export function stepGarden(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  world.idle = world.finger >= 0 ? 0 : world.idle + dt;
  world.due = Math.min(world.due + dt, 6 * STEP);
  while (world.due >= STEP - 1e-6) {
    world.due -= STEP;
    moveWand(world);
    carry(world);
    for (const bubble of world.bubbles) {
      floatOn(world, bubble);
      meetGarden(world, bubble);
    }
    holdTogether(world);
    flyBirds(world);
    for (const cloth of world.cloths) {
      cloth.leaning += (-22 * cloth.lean - 1.8 * cloth.leaning) * STEP;
      cloth.lean += cloth.leaning * STEP;
    }
  }
  world.grass *= Math.exp(-1.5 * dt);
  for (const bubble of world.bubbles) {
    bubble.age += dt;
    if (bubble.age > bubble.life) burst(world, bubble);
  }
  for (const drop of world.drops) {
    drop.age += dt;
    if (drop.age < 0) continue;
    drop.vx *= Math.exp(-3 * dt);
    drop.vy += (70 - drop.vy) * (1 - Math.exp(-3 * dt));
    drop.x += drop.vx * dt;
    drop.y += drop.vy * dt;
  }
  world.drops = world.drops.filter(({ age }) => age < 0.9);
  for (const tear of world.tears) tear.age += dt;
  world.tears = world.tears.filter(({ age, seconds }) => age < seconds);
  for (const wisp of world.wisps) wisp.age += dt;
  world.wisps = world.wisps.filter(({ age }) => age < 0.7);
  if (kindOf(world.round) === 'frost') freeze(world, dt);
  guide(world, dt);
  dropSock(world, dt);
  becomeMoon(world, dt);
  const { lead, place } = world;
  const to = world.moon > 0 ? STREET.to - place.view : lead ? clamp(lead.x - 0.42 * place.view, 0, STREET.to - place.view) : 0;
  world.view = approach(world.view, to, dt, world.still ? 0.001 : lead || world.moon > 0 ? 0.5 : 1.1);
}

/** Without bubbles only swallows fly, and nobody needs to watch them. */
export function resting({ idle, bubbles, drops, tears, moon, helping, falls, view, lead }: World) {
  'worklet';
  // The moon rises, and one comes back to the wand, also if no finger is there.
  if ((moon > 0 && moon < 1) || (moon === 0 && !lead && view > 0.5)) return false;
  if (helping >= 0 || (falls >= 0 && falls < 1)) return false;
  if (bubbles.length > 0 && bubbles.every(({ frost, vx, vy }) => frost === 1 && Math.hypot(vx, vy) < 1)) return idle > 6;
  return moon === 1 ? idle > 9 : idle > 6 && bubbles.length === 0 && drops.length === 0 && tears.length === 0;
}

/** Another visit. */
export function enterGarden(world: World, next: World) {
  'worklet';
  Object.assign(world, next);
}

/** Yesterday's bubble has stayed. */
export function leaveMoon(world: World) {
  'worklet';
  world.pale = 1;
}
