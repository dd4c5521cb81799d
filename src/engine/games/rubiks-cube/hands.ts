import { clamp } from '@/kit/numbers/random';
import { toRoom, toSolid, turnPose, type Vec } from '../../shared/solids/turns';
import { holdBall, nudgeBall, spinBall } from './ending';
import { EYE, REST_POSE, seen } from './places';
import type { CubeWorld, Finger } from './sim';
import { canWake, wakeSprout } from './sprout';

const QUARTER = Math.PI / 2;

/** The point of the cube that lies under a point of the window. */
export function touchedAt({ x, y, size, pose, lift }: CubeWorld, px: number, py: number) {
  'worklet';
  const from = toSolid(pose, [0, 0, EYE]);
  const ray = toSolid(pose, [(px - x) / size, (py - y + lift.at * size) / size, -EYE]);
  let near = -1e9;
  let far = 1e9;
  let axis = 0;
  for (let i = 0; i < 3; i++) {
    const way = Math.abs(ray[i]) < 1e-6 ? 1e-6 : ray[i];
    const a = (-1 - from[i]) / way;
    const b = (1 - from[i]) / way;
    if (Math.min(a, b) > near) {
      near = Math.min(a, b);
      axis = i;
    }
    far = Math.min(far, Math.max(a, b));
  }
  if (near > far) return;
  const point: Vec = [from[0] + ray[0] * near, from[1] + ray[1] * near, from[2] + ray[2] * near];
  return { point, axis, side: point[axis] > 0 ? 1 : -1 };
}

export function downCube(world: CubeWorld, id: number, x: number, y: number) {
  'worklet';
  const { sprout, end, events } = world;
  if (sprout && canWake(sprout, world, x, y)) {
    wakeSprout(sprout);
    events.push({ what: 'grips' });
    return;
  }
  const on = end ? undefined : touchedAt(world, x, y);
  if (!on) nudgeBall(world, x, y);
  if (end) {
    holdBall(world, end, id, x, y);
    return;
  }
  world.fingers.push({ id, x, y, fromX: x, fromY: y, on, still: 0 });
  if (on) {
    world.touched = on.point;
    events.push({ what: 'grips' });
  } else events.push({ what: 'lifts' });
}

/** Whether a layer can't be taken: another one stands across its way, or the cube is turning by itself. */
function blocked({ axis, layers, goal, reply }: CubeWorld, wanted: number) {
  'worklet';
  if (goal || reply) return true;
  return axis !== wanted && layers.some(({ at, finger }) => finger >= 0 || Math.abs(at) > 0.002);
}

/** A finger that has gone a little way says which layer it means: the one that follows it best. */
function choose(world: CubeWorld, finger: Finger) {
  'worklet';
  const { on } = finger;
  const [dx, dy] = [finger.x - finger.fromX, finger.y - finger.fromY];
  if (!on || dx * dx + dy * dy < 49) return;
  const { pose, size, count } = world;
  const room = toRoom(pose, on.point);
  const [sx, sy] = seen(room, size);
  let best = 0;
  for (let axis = 0; axis < 3; axis++) {
    if (axis === on.axis) continue;
    // along the row as it lies on its side: a push is meant so, wherever on the row it begins
    const turned: Vec = [...on.point];
    if (on.axis === (axis + 1) % 3) turned[(axis + 2) % 3] += 0.01 * on.side;
    else turned[(axis + 1) % 3] -= 0.01 * on.side;
    const [tx, ty] = seen(toRoom(pose, turned), size);
    const [wx, wy] = [100 * (tx - sx), 100 * (ty - sy)];
    const long = Math.sqrt(wx * wx + wy * wy);
    const much = Math.abs(dx * wx + dy * wy) / long;
    if (much <= best) continue;
    best = much;
    const layer = clamp(Math.floor(((on.point[axis] + 1) / 2) * count), 0, count - 1);
    // what turns towards us or away from us would spin at a touch
    const per = 1 / (long * Math.max(long, 0.6 * size));
    finger.pull = { x: wx * per, y: wy * per, layer: 10 * axis + layer, start: 0 };
  }
}

/** A layer sits firmly in its place, gives way, and falls into the next. */
const felt = (angle: number) => {
  'worklet';
  return angle - 0.17 * Math.sin(4 * angle);
};

/** One push is meant for one quarter: beyond it, the same way turns half as far. */
const enough = (angle: number) => {
  'worklet';
  const over = Math.max(0, Math.abs(angle) - QUARTER);
  return angle - 0.5 * over * Math.sign(angle);
};

/** Another axis can only turn when all layers are home, and the tiles are told to the shader along it. */
export function turnAround(world: CubeWorld, axis: number) {
  'worklet';
  if (world.axis === axis) return;
  world.axis = axis;
  world.version++;
}

function pullLayer(world: CubeWorld, finger: Finger) {
  'worklet';
  const { pull } = finger;
  if (!pull) return;
  const axis = Math.floor(pull.layer / 10);
  const number = pull.layer % 10;
  if (blocked(world, axis)) {
    // the cube gives way as a whole, and what is not home yet hurries
    if (finger.still >= 0) world.events.push({ what: 'strains' });
    finger.still = -1;
    return;
  }
  if (finger.still < 0) {
    finger.still = 0;
    finger.fromX = finger.x;
    finger.fromY = finger.y;
  }
  turnAround(world, axis);
  const layer = world.layers[number];
  if (layer.finger >= 0 && layer.finger !== finger.id) return;
  if (layer.finger < 0) {
    layer.finger = finger.id;
    pull.start = layer.at;
  }
  const before = layer.to;
  layer.to = felt(pull.start + enough((finger.x - finger.fromX) * pull.x + (finger.y - finger.fromY) * pull.y));
  const way = Math.abs(layer.to - before);
  if (way > 0.01) world.events.push({ what: 'creaks', hard: way });
}

/** A finger beside the cube turns it around its upright way, and tips it towards the side at which it is. */
function look({ pose, spin, size }: CubeWorld, side: number, dx: number, dy: number) {
  'worklet';
  const per = 1 / (1.05 * size);
  for (const [axis, angle] of [
    [1, dx * per],
    [side, (side === 0 ? -dy : dy) * per],
  ]) {
    const [x, y, z] = [REST_POSE[3 * axis], REST_POSE[3 * axis + 1], REST_POSE[3 * axis + 2]];
    turnPose(pose, x, y, z, angle);
    spin[0] += 24 * angle * x;
    spin[1] += 24 * angle * y;
    spin[2] += 24 * angle * z;
  }
  for (let i = 0; i < 3; i++) spin[i] *= 0.75;
}

export function moveCube(world: CubeWorld, id: number, x: number, y: number) {
  'worklet';
  if (world.end) {
    spinBall(world, world.end, id, x, y);
    return;
  }
  const finger = world.fingers.find((one) => one.id === id);
  if (!finger) return;
  const [dx, dy] = [x - finger.x, y - finger.y];
  finger.x = x;
  finger.y = y;
  if (dx * dx + dy * dy > 4) finger.still = Math.min(finger.still, 0);
  if (world.homing) return;
  if (!finger.on) {
    look(world, finger.fromX < world.x ? 0 : 2, dx, dy);
    return;
  }
  if (!finger.pull) choose(world, finger);
  pullLayer(world, finger);
}

/** Let go, it falls into the quarter that it was meant for: a third of the way is enough, and a quick one carries on. */
export function upCube(world: CubeWorld, id: number) {
  'worklet';
  const { end } = world;
  if (end?.finger === id) end.finger = -1;
  const begun = QUARTER * Math.round((world.fingers.find((finger) => finger.id === id)?.pull?.start ?? 0) / QUARTER);
  for (const layer of world.layers) {
    if (layer.finger !== id) continue;
    layer.finger = -1;
    const gone = layer.at - begun;
    const carries = clamp(0.1 * layer.speed, -1.9, 1.9) + (Math.abs(gone) < QUARTER ? 0.3 * Math.sign(gone) : 0);
    layer.to = QUARTER * Math.round((layer.at + carries) / QUARTER);
  }
  world.fingers = world.fingers.filter((finger) => finger.id !== id);
  if (world.fingers.length < 2) world.homing = false;
}
