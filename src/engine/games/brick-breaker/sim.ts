import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { BAT, endRun, fly, meetBat, SPEED, STEP } from './ball';
import { hang, sway } from './cords';
import { letFall, stepFalling } from './fall';
import { HOME, HOUSE, LIT } from './house';
import { netAt, SAG, stepNet } from './net';
import { SIDES, WIDTH } from './place';
import { BALL, hasBat, type World } from './world';

/** A struck brick rings for so long before it gives way. */
const RINGS = 0.13;
const GRAVITY = 900;
/** Bricks of the house get up one after the other, and fly to their places in the next wall. */
const EACH = 0.035;
const GETS_UP = 0.9;
/** How far the ball can be drawn down in the net. */
export const DRAWN = 52;

/** It sinks in and swings. With a bat above, it is pulled down a little more, and thrown up. */
function lieInNet(world: World) {
  'worklet';
  const { ball, place, since, kind } = world;
  const throws = hasBat(kind);
  const deep = ball.y + BALL - place.net - SAG;
  const pulled = throws && since > 0.95 ? 2600 * Math.min(1, (since - 0.95) / 0.2) : 0;
  ball.vy += STEP * (GRAVITY + pulled - 62 * deep - 5 * ball.vy);
  ball.vx += STEP * (3 * (WIDTH / 2 - ball.x) - 3 * ball.vx);
  ball.x = clamp(ball.x + ball.vx * STEP, SIDES.left + BALL, SIDES.right - BALL);
  ball.y += ball.vy * STEP;
  if (since < (throws ? 1.25 : 0.8)) return;
  world.since = 0;
  if (!throws) {
    world.phase = 'lies';
    world.events.push({ what: 'yours' });
    return;
  }
  world.phase = 'tossed';
  ball.vy = -Math.sqrt(2 * GRAVITY * (ball.y - place.bat + 92));
  ball.vx = 0;
}

/** The net throws it up, against the way in which it was drawn. */
export function sling(world: World, dx: number, dy: number) {
  'worklet';
  const { ball } = world;
  const far = Math.sqrt(dx * dx + dy * dy) || 1;
  const speed = SPEED * (0.85 + 0.5 * Math.min(1, far / DRAWN));
  ball.vx = (dx / far) * speed;
  ball.vy = (dy / far) * speed;
  ball.curve = 0;
  world.sling = undefined;
  world.phase = 'plays';
  world.since = 0;
  world.net.moves = true;
  world.events.push({ what: 'bat', hard: Math.min(1, far / DRAWN) });
}

/** Where the ball would be in the net if nobody drew it. */
export const bedOf = ({ place }: World) => {
  'worklet';
  return { x: WIDTH / 2, y: place.net + SAG + 4 - BALL };
};

/** Where a word sends it. Towards the last bricks there is only one way. */
function angleOf({ bricks, ball }: World, word: number) {
  'worklet';
  const last = bricks.find(({ struck }) => struck === undefined);
  if (last && bricks.length < 4) return Math.atan2(last.x - ball.x, ball.y - last.y);
  return 0.62 * word + 0.06;
}

function waitInNet(world: World) {
  'worklet';
  const { ball, word, kind, flips } = world;
  const bed = bedOf(world);
  const drawn = world.sling;
  ball.vx = 0;
  ball.vy = 0;
  ball.x = approach(ball.x, bed.x + (drawn?.x ?? 0), STEP, drawn ? 0.03 : 0.1);
  ball.y = approach(ball.y, bed.y + (drawn?.y ?? 0), STEP, drawn ? 0.03 : 0.1);
  if (word !== undefined) {
    const angle = angleOf(world, word);
    world.word = undefined;
    sling(world, Math.sin(angle), -Math.cos(angle));
  } else if (kind === 'flips' && flips.some(({ finger }) => finger !== undefined) && world.since > 0.25) {
    // Straight up between the two, and then it bends.
    sling(world, 0, -1);
    world.ball.curve = world.seed++ % 2 ? 0.9 : -0.9;
  }
}

function flyBack(world: World) {
  'worklet';
  const { ball, bat, net, place } = world;
  ball.vy += GRAVITY * STEP;
  ball.vx += (4.5 * (bat.x - ball.x) - ball.vx) * 9 * STEP;
  ball.x = clamp(ball.x + ball.vx * STEP, SIDES.left + BALL, SIDES.right - BALL);
  ball.y += ball.vy * STEP;
  meetBat(world);
  if (ball.vy > 0 && ball.y > place.bat + 30 && ball.y + BALL > netAt(net, ball.x)) {
    world.phase = 'netted';
    world.since = 0;
  }
}

/** It waits on the bat until a hand has been there, if only for a tap, and hops off to where the bat goes. */
function wait(world: World) {
  'worklet';
  const { ball, bat, place, word } = world;
  ball.vx = 0;
  ball.vy = 0;
  ball.x = approach(ball.x, bat.x, STEP, 0.05);
  ball.y = place.bat + bat.dip.at - BALL - BAT.round + 1;
  if (bat.finger === undefined && word === undefined && world.since < 1.5 * STEP) world.since = 0;
  if (world.since < 0.32) return;
  const angle = word !== undefined ? angleOf(world, word) : clamp(bat.vx / 500, -0.7, 0.7) || 0.26;
  world.word = undefined;
  ball.vx = SPEED * Math.sin(angle);
  ball.vy = -SPEED * Math.cos(angle);
  ball.flat.speed += 4;
  bat.dip.speed += 120;
  world.phase = 'plays';
  world.events.push({ what: 'bat', hard: 0 });
}

function breakUp(world: World) {
  'worklet';
  const { bricks, ball, gone } = world;
  for (let n = bricks.length - 1; n >= 0; n--) {
    const brick = bricks[n];
    brick.ring *= 1 - 7 * STEP;
    if (brick.struck === undefined) continue;
    brick.struck += STEP;
    if (brick.struck < RINGS) continue;
    // Those that were only cut loose were never rung.
    const whole = brick.ring < 0.3;
    letFall(world, brick, whole, whole ? 0 : 0.05 * ball.vx);
    gone.push(brick.n);
    world.events.push({ what: 'cracks', row: brick.row, kept: { gone: [...gone] } });
    bricks.splice(n, 1);
  }
  if (bricks.length || world.pieces.length || world.phase === 'builds' || world.phase === 'stands') return;
  endRun(world);
  world.phase = 'builds';
  world.since = 0;
  world.events.push({ what: 'down', kept: { over: true } });
}

/** The bat becomes a doorstep, and the ball comes home. */
function comeHome({ ball, bat, place, since }: World) {
  'worklet';
  bat.to = WIDTH / 2;
  const y = place.floor + HOME.y;
  const share = Math.min(1, since / 1.4);
  ball.vx *= 1 - 4 * STEP;
  ball.vy *= 1 - 4 * STEP;
  ball.x += STEP * (ball.vx * (1 - share) + (HOME.x - ball.x) * 4 * share);
  ball.y += STEP * (ball.vy * (1 - share) + (y - ball.y) * 4 * share);
}

/** The house gets up, brick by brick, and is the next wall. */
function getUp(world: World) {
  'worklet';
  const { bricks, place, since, ball, kind } = world;
  for (const brick of bricks) {
    const from = HOUSE[brick.n % HOUSE.length];
    const t = clamp((since - 0.25 - EACH * brick.n) / GETS_UP, 0, 1);
    const ease = t * t * (3 - 2 * t);
    brick.x = WIDTH / 2 + from.x + (brick.home.x - WIDTH / 2 - from.x) * ease;
    brick.y = place.floor + from.y + (brick.home.y - place.floor - from.y) * ease;
    brick.lean = (1 - ease) * ease * (brick.n % 2 ? 3 : -3);
  }
  const to = hasBat(kind) ? place.bat - BALL - BAT.round : bedOf(world).y;
  ball.x = approach(ball.x, WIDTH / 2, STEP, 0.2);
  ball.y = approach(ball.y, to, STEP, 0.3);
  if (since < 0.35 + EACH * bricks.length + GETS_UP) return;
  for (const brick of bricks) brick.lean = 0;
  world.phase = hasBat(kind) ? 'waits' : 'lies';
  world.since = 0;
  world.events.push({ what: 'comes' });
}

function moveBat({ bat, ball, flips, guided, phase }: World) {
  'worklet';
  if (guided && phase === 'plays' && ball.vy > 0) bat.to = clamp(ball.x, SIDES.left + 52, SIDES.right - 52);
  const before = bat.x;
  const most = 1500 * STEP;
  bat.x += clamp((bat.to - bat.x) * 30 * STEP, -most, most);
  bat.vx += ((bat.x - before) / STEP - bat.vx) * 40 * STEP;
  swing(bat.dip, 0, STEP, 26, 0.3);
  swing(bat.tilt, clamp(bat.vx / 9000, -0.1, 0.1), STEP, 20, 0.32);
  swing(ball.flat, 0, STEP, 42, 0.34);
  for (const flip of flips) {
    const was = flip.up;
    const up = flip.finger !== undefined || (guided && ball.vy > 0 && ball.y > 0);
    flip.up = clamp(was + (up ? 15 : -7) * STEP, 0, 1);
    flip.speed = (flip.up - was) / STEP;
  }
}

function tick(world: World) {
  'worklet';
  world.since += STEP;
  world.seconds += STEP;
  const { phase, ball, cords } = world;
  moveBat(world);
  if (cords.length && phase !== 'rises') {
    sway(cords);
    hang(world);
  }
  if (phase === 'waits') wait(world);
  else if (phase === 'lies') waitInNet(world);
  else if (phase === 'plays') fly(world);
  else if (phase === 'netted') lieInNet(world);
  else if (phase === 'tossed') flyBack(world);
  else if (phase === 'builds') comeHome(world);
  else if (phase === 'rises') getUp(world);
  const held = phase === 'netted' || phase === 'lies' ? ball.x : undefined;
  if (held !== undefined || world.net.moves) stepNet(world.net, STEP, held, ball.y + BALL, BALL);
  if (phase !== 'rises') breakUp(world);
  stepFalling(world, STEP);
  if (world.phase === 'builds' && world.since > LIT) {
    world.phase = 'stands';
    world.events.push({ what: 'stands' });
  }
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.due = Math.min(world.due + dt, 0.05);
  for (; world.due > 0.5 * STEP && world.phase !== 'stands'; world.due -= STEP) tick(world);
}

export function resting(world: World) {
  'worklet';
  const { phase, since, bat, net, pieces, stones, bricks, cords, word, flips, ball } = world;
  if (phase === 'stands') return true;
  if ((phase !== 'waits' && phase !== 'lies') || bat.finger !== undefined || word !== undefined || world.sling || pieces.length)
    return false;
  if (phase === 'waits' && since > 0) return false;
  if (phase === 'lies' && Math.abs(ball.y - bedOf(world).y) > 0.5) return false;
  if ((phase === 'waits' && net.moves) || flips.some(({ up }) => up > 0)) return false;
  if (Math.abs(bat.to - bat.x) > 0.3 || Math.abs(bat.dip.speed) > 1 || Math.abs(bat.tilt.speed) > 0.02) return false;
  return (
    stones.every(({ lies }) => lies) &&
    bricks.every(({ ring, struck }) => ring < 0.02 && struck === undefined) &&
    cords.every(({ speed, lean, finger }) => finger === undefined && Math.abs(speed) < 0.01 && Math.abs(lean) < 0.004)
  );
}
