import { clamp, lerp, rand } from '@/kit/numbers/random';
import { DOOR, MOST, sendBee, stepBee } from './bee';
import { newGenes } from './genes';
import { grownNow } from './kept';
import { LAWN } from './looks';
import { type Flower, type Garden, JOINTS, poseOf, SEEKS, type Stem, sizeOf } from './meadow';
import { stepMole } from './mole';

const TALLEST = 430;
const LEAST = 54;
/** Who has sown so many flowers, on later days fewer, and then only looks on for so many seconds, sees the evening come. */
const DAYS_WORK = [6, 3] as const;
const LOOKS_ON = 14;

/** The nearest place on the lawn, or nothing where there is only air. */
export function soilAt(x: number, y: number) {
  'worklet';
  const reach = Math.hypot(x / (LAWN.x - 14), (y + 6) / (LAWN.y - 10));
  if (reach > 1.45 || (reach > 1.02 && y < -40)) return undefined;
  const into = reach > 1 ? 1 / reach : 1;
  return { x: x * into, y: (y + 6) * into - 6 };
}

/** A finger on the lawn sows, and from now on leads the stem. In the air it is wind. */
export function sow(garden: Garden, x: number, y: number): Stem | undefined {
  'worklet';
  const soil = soilAt(x, y);
  if (!soil) return undefined;
  if (garden.flowers.length >= MOST) {
    garden.events.push({ what: 'full', x: soil.x, strength: 0.4 });
    return undefined;
  }
  const depth = (soil.y + LAWN.y) / (2 * LAWN.y);
  const flower: Flower = {
    ...soil,
    genes: newGenes(garden),
    depth: 0.8 + 0.3 * depth,
    joints: Array.from({ length: 2 * JOINTS }, () => 0),
    long: 0,
    bend: 0,
    turn: 0,
    swell: 0,
    open: 0,
    opening: 0,
    rise: 1,
    lifts: 0,
    side: rand(garden) < 0.5 ? -1 : 1,
    ringing: 0,
    ripe: false,
  };
  const stem: Stem = { flower, path: [0, 0], x, y };
  garden.stems.push(stem);
  // who stands further back is drawn first
  let at = garden.flowers.length;
  while (at > 0 && garden.flowers[at - 1].y > flower.y) at--;
  garden.flowers.splice(at, 0, flower);
  garden.events.push({ what: 'sown', x: soil.x, strength: 0.4 });
  return stem;
}

/** Lays the joints along the way of the finger, at equal distances. */
function spread(flower: Flower, path: number[]) {
  'worklet';
  let long = 0;
  for (let i = 2; i < path.length; i += 2) long += Math.hypot(path[i] - path[i - 2], path[i + 1] - path[i - 1]);
  flower.long = long;
  const step = long / JOINTS;
  let joint = 1;
  let gone = 0;
  for (let i = 2; i < path.length && joint <= JOINTS; i += 2) {
    const [dx, dy] = [path[i] - path[i - 2], path[i + 1] - path[i - 1]];
    const part = Math.hypot(dx, dy);
    while (joint <= JOINTS && gone + part >= joint * step - 0.01) {
      const t = part ? (joint * step - gone) / part : 0;
      flower.joints[2 * joint - 2] = path[i - 2] + dx * t;
      flower.joints[2 * joint - 1] = path[i - 1] + dy * t;
      joint++;
    }
    gone += part;
  }
}

function grow(garden: Garden, stem: Stem, dt: number) {
  'worklet';
  const { flower, path } = stem;
  const last = path.length - 2;
  const [gx, gy] = [stem.x - flower.x, Math.min(-4, stem.y - flower.y)];
  const [dx, dy] = [gx - path[last], gy - path[last + 1]];
  const far = Math.hypot(dx, dy);
  if (far < 7) {
    // the finger rests: all that comes up goes into the bud
    if (flower.long > LEAST) flower.swell = Math.min(1, flower.swell + dt / 1.8);
    return;
  }
  const way = Math.min(far, (260 + 9 * far) * dt, TALLEST - flower.long);
  if (way <= 0) return;
  // back along its own way it grows in again
  if (last >= 6 && Math.hypot(gx - path[last - 4], gy - path[last - 3]) < far - 4) path.length = last;
  else {
    const [x, y] = [path[last] + (dx / far) * way, path[last + 1] + (dy / far) * way];
    if (last >= 2 && Math.hypot(x - path[last - 2], y - path[last - 1]) < 9) {
      path[last] = x;
      path[last + 1] = y;
    } else path.push(x, y);
  }
  const before = Math.floor(flower.long / 60);
  spread(flower, path);
  if (Math.floor(flower.long / 60) > before) garden.events.push({ what: 'leaf', x: stem.x, strength: Math.min(1, way / dt / 900) });
  flower.turn = clamp((dx / Math.max(90, flower.long)) * 9, -5, 5);
}

/** Let go, it flowers. */
export function letGo(garden: Garden, stem: Stem) {
  'worklet';
  const { flower } = stem;
  garden.stems = garden.stems.filter((one) => one !== stem);
  if (flower.long < LEAST) {
    // a mere tap: it comes up by itself
    const high = 70 + 90 * rand(garden);
    const aside = 26 * (rand(garden) - 0.5);
    spread(flower, [0, 0, aside * 0.2, -high * 0.4, aside, -high]);
    flower.rise = 0.1;
  }
  flower.ripe = true;
  flower.lifts = 1;
  garden.seeks = SEEKS;
  garden.unkept ||= 0.3;
}

/** It comes up by itself, as high as somebody has pointed. */
export function riseTo(garden: Garden, stem: Stem, x: number, y: number) {
  'worklet';
  const { flower } = stem;
  const aside = clamp(x - flower.x, -90, 90);
  const high = clamp(flower.y - y, 1.4 * LEAST, 0.94 * TALLEST);
  spread(flower, [0, 0, 0.1 * aside, -0.3 * high, 0.45 * aside, -0.68 * high, aside, -high]);
  flower.rise = 0.1;
  letGo(garden, stem);
}

/** A hand through the air, with its speed in points a second. */
export function blow(garden: Garden, x: number, y: number, vx: number) {
  'worklet';
  if (Math.abs(vx) < 60) return;
  const { gusts } = garden;
  const last = gusts[gusts.length - 1];
  if (last && last.age < 0.08) return;
  if (gusts.length > 7) gusts.shift();
  gusts.push({ x, y, v: clamp(vx, -1300, 1300), age: 0 });
}

function scatter(garden: Garden, x: number, y: number, count: number, ink: number, fast: number) {
  'worklet';
  for (let i = 0; i < count && garden.motes.length < 70; i++) {
    const turn = 2 * Math.PI * rand(garden);
    const speed = fast * (0.3 + rand(garden));
    garden.motes.push({ x, y, vx: speed * Math.cos(turn), vy: speed * Math.sin(turn) - 20, age: 0, ink, size: 0.6 + 0.8 * rand(garden) });
  }
}

/** Whichever way it was drawn, it turns to the light, most of all at its top. */
function lift(flower: Flower, dt: number) {
  'worklet';
  flower.lifts = Math.max(0, flower.lifts - dt / 1.3);
  const { joints } = flower;
  let [fromX, fromY, x, y] = [0, 0, 0, 0];
  for (let i = 0; i < JOINTS; i++) {
    const [dx, dy] = [joints[2 * i] - fromX, joints[2 * i + 1] - fromY];
    [fromX, fromY] = [joints[2 * i], joints[2 * i + 1]];
    const far = Math.sqrt(dx * dx + dy * dy) || 1;
    const turn = (-dx / far) * 1.5 * flower.lifts * (i / JOINTS) ** 1.5 * dt;
    x += dx - turn * dy;
    y += dy + turn * dx;
    joints[2 * i] = x;
    joints[2 * i + 1] = y;
  }
}

/** The whole stem goes along with its head, most of all at its top. */
function lean({ joints }: Flower, dx: number, dy: number) {
  'worklet';
  for (let i = 0; i < JOINTS; i++) {
    const part = ((i + 1) / JOINTS) ** 1.6;
    joints[2 * i] += dx * part;
    joints[2 * i + 1] += dy * part;
  }
}

/** Heads seek the light: those that hide each other, or the door of the hive, part slowly, and none stays beyond the window. */
function seekLight(garden: Garden, dt: number) {
  'worklet';
  const { flowers, place } = garden;
  const last = 2 * JOINTS - 2;
  const side = place.width / 2 / place.scale;
  const top = (place.top - place.y) / place.scale;
  for (const flower of flowers) {
    // who was just led somewhere stays there, and the others give way
    if (!flower.ripe || flower.lifts > 0) continue;
    const size = sizeOf(flower);
    const x = flower.x + flower.joints[last];
    const y = flower.y + flower.joints[last + 1];
    let [dx, dy] = [0, 0];
    for (let n = -1; n < flowers.length; n++) {
      const other = n < 0 ? undefined : flowers[n];
      if (other === flower || other?.ripe === false) continue;
      const ax = x - (other ? other.x + other.joints[last] : DOOR.x);
      const ay = y - (other ? other.y + other.joints[last + 1] : DOOR.y - 14);
      const wanted = 0.86 * (size + (other ? sizeOf(other) : 40));
      if (Math.abs(ax) >= wanted || Math.abs(ay) >= wanted) continue;
      const far = Math.sqrt(ax * ax + ay * ay) + 1;
      if (far >= wanted) continue;
      dx += (ax / far) * (wanted - far);
      dy += (ay / far) * (wanted - far);
    }
    const most = Math.max(0, side - size - 4);
    const toX = clamp(x + 1.6 * dx, -most, most);
    const toY = clamp(y + 1.6 * dy, Math.max(top + size, flower.y - TALLEST), flower.y - LEAST);
    lean(flower, clamp(toX - x, -60, 60) * dt, clamp(toY - y, -60, 60) * dt);
  }
  garden.seeks = Math.max(0, garden.seeks - dt);
  if (garden.seeks === 0) garden.unkept ||= 0.1;
}

function bloom(garden: Garden, flower: Flower, dt: number) {
  'worklet';
  if (flower.rise < 1) {
    flower.rise = Math.min(1, flower.rise + dt * (0.5 + 2.4 * (1 - flower.rise)));
    if (flower.rise < 0.9) return;
  }
  const was = flower.open;
  flower.opening += (34 * (1 - flower.open) - 6.2 * flower.opening) * dt;
  flower.open += flower.opening * dt;
  if (was < 0.55 && flower.open >= 0.55) {
    const head = poseOf(flower);
    garden.events.push({ what: 'bloom', x: head.x, strength: 0.5 + 0.5 * flower.swell, high: -head.y / TALLEST });
    scatter(garden, head.x, head.y, 9, 4, 70);
    flower.ringing = 1;
    // the others look round
    for (const other of garden.flowers) {
      if (other === flower) continue;
      const far = head.x - other.x;
      other.turn += (Math.sign(far) * 0.9) / (1 + Math.abs(far) / 90);
    }
  }
}

const evenings = ({ phase, mornings, sown, hands, flowers }: Garden) => {
  'worklet';
  return phase === 'day' && sown >= DAYS_WORK[mornings ? 1 : 0] && !hands.length && flowers.length > 1;
};

function tick(garden: Garden, dt: number) {
  'worklet';
  const { flowers, gusts, motes, stems } = garden;
  garden.time += dt;
  garden.quiet += dt;
  if (evenings(garden) && garden.quiet > LOOKS_ON) sendBee(garden);
  for (const stem of stems) grow(garden, stem, dt);
  if (garden.seeks > 0) seekLight(garden, dt);
  for (let i = gusts.length - 1; i >= 0; i--) {
    const gust = gusts[i];
    gust.age += dt;
    gust.x += gust.v * dt * 0.7;
    gust.v *= 1 - 0.9 * dt;
    if (gust.age > 1.6 || Math.abs(gust.x) > 320) gusts.splice(i, 1);
  }
  for (const flower of flowers) {
    if (flower.ripe && (flower.open < 0.999 || Math.abs(flower.opening) > 0.01)) bloom(garden, flower, dt);
    if (!flower.ripe) continue;
    if (flower.lifts > 0) lift(flower, dt);
    flower.ringing *= 1 - 2.5 * dt;
    let push = 0;
    const [hx, hy] = [flower.x + flower.joints[2 * JOINTS - 2], flower.y + flower.joints[2 * JOINTS - 1]];
    for (const { x, y, v, age } of gusts) {
      const [far, high] = [Math.abs(hx - x) / 74, Math.abs(hy + 20 - y) / 170];
      if (far < 1 && high < 1) push += v * (1 - far) * (1 - high) * (1.6 - age);
    }
    if (push && Math.abs(flower.turn) < 0.4 && Math.abs(push) > 240) {
      garden.events.push({ what: 'brushed', x: hx, strength: Math.min(1, Math.abs(push) / 900), high: -hy / TALLEST });
      if (flower.open > 0.9 && rand(garden) < 0.5) scatter(garden, hx, hy, 1, flower.genes.ink, 26);
    }
    // a long stem swings slowly, a short one is quick
    const stiff = 70 - 0.11 * Math.min(400, flower.long);
    flower.turn += (0.022 * push - stiff * flower.bend * (1 + 1.4 * flower.bend * flower.bend) - 2.1 * flower.turn) * dt;
    flower.bend = clamp(flower.bend + flower.turn * dt, -1.15, 1.15);
  }
  for (let i = motes.length - 1; i >= 0; i--) {
    const mote = motes[i];
    mote.age += dt;
    for (const { x, y, v } of gusts) if (Math.abs(mote.x - x) < 90 && Math.abs(mote.y - y) < 130) mote.vx += (v * 0.6 - mote.vx) * 3 * dt;
    mote.vx *= 1 - 1.4 * dt;
    mote.vy += (13 - mote.vy) * 1.6 * dt;
    mote.x += (mote.vx + 9 * Math.sin(3 * mote.age + 9 * mote.size)) * dt;
    mote.y += mote.vy * dt;
    if (mote.age > 3.4) motes.splice(i, 1);
  }
  stepBee(garden, dt);
  stepMole(garden, dt);
  garden.night = lerp(garden.night, garden.evening, Math.min(1, 0.9 * dt));
}

/** A step is always as long, so that stems swing alike on every phone. */
const TICK = 1 / 60;

export function stepGarden(garden: Garden, dt: number) {
  'worklet';
  garden.left += dt;
  while (garden.left >= TICK) {
    garden.left -= TICK;
    tick(garden, TICK);
  }
  if (garden.unkept <= 0) return;
  garden.unkept = Math.max(0, garden.unkept - dt);
  if (garden.unkept === 0) garden.events.push({ what: 'grown', grown: grownNow(garden) });
}

export const resting = (garden: Garden) => {
  'worklet';
  const { flowers, stems, gusts, motes, bee, mole, hands, evening, night, unkept, seeks } = garden;
  if (evenings(garden)) return false;
  if (seeks > 0 || stems.length || gusts.length || motes.length || (bee && !bee.home) || hands.length || unkept > 0) return false;
  if (Math.abs(evening - night) > 0.004 || (mole && mole.up !== (mole.hat ? 1 : 0))) return false;
  return flowers.every(({ turn, bend, open, ripe }) => Math.abs(turn) + Math.abs(bend) < 0.004 && (!ripe || open > 0.998));
};
