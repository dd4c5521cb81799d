/*
 * Turns touches in window points into what a finger holds in the kitchen. A press picks one thing,
 * and world.finger remembers whose it is; moves and the release of other fingers are ignored.
 * Moves merely record the place, except on the cob, where they rub kernels loose. The helper goes
 * through these same functions: help chooses a task, and leadHelper works out the finger's place
 * from the time passed, pressing first and then moving.
 */
import { clingTo, GRAVITY, type Grain, IN } from './grains';
import { AWAY, BOX, POT } from './place';
import { COB, COUNT, kindOf, LOOKS, type World } from './world';

/** The finger of who doesn't see the kitchen. */
const HELPER = 99;

/** A place of the window in the kitchen's points. */
export function inKitchen({ place, view }: World, x: number, y: number) {
  'worklet';
  return { x: (x - place.x) / place.scale + AWAY * view, y: (y - place.y) / place.scale };
}

/** One that looks like somebody, and can be lifted out. In sugar every one comes along, and draws its threads. */
function figureAt({ grains, sticky, lifted }: World, x: number, y: number): Grain | undefined {
  'worklet';
  // The first match in list order wins, not the nearest. A reach of 0 matches nothing, since no
  // distance is below it.
  for (const grain of grains) {
    if (grain.open < 0.3 || grain.at === IN.gone) continue;
    const somebody = grain.look === LOOKS.rabbit || grain.look === LOOKS.duck;
    // In the pot one has to mean it: the same thumb slides it over the flame.
    const reach = somebody ? (grain.at === IN.pot ? 11 : 24) : sticky && lifted && grain.at === IN.box ? 13 : 0;
    if (Math.abs(grain.x - x) < reach && Math.abs(grain.y - y) < reach) return grain;
  }
}

/** What a thumb rubs off falls into the pot. */
function rub(world: World, fromX: number, fromY: number, toX: number, toY: number) {
  'worklet';
  let count = 0;
  // A press passes the same point twice; the floor of 1 avoids dividing by zero, and the stroke
  // shrinks to that point.
  const way = Math.max(1, Math.hypot(toX - fromX, toY - fromY));
  for (const grain of world.grains) {
    if (grain.at !== IN.cob) continue;
    // Nearest point of the stroke, from 0 at its start to 1 at its end. From (0, 0) to (20, 0), a
    // kernel at (5, 6) gives 0.25 and is 6 away, so it comes off.
    const along = Math.min(1, Math.max(0, ((grain.x - fromX) * (toX - fromX) + (grain.y - fromY) * (toY - fromY)) / (way * way)));
    if (Math.hypot(grain.x - fromX - along * (toX - fromX), grain.y - fromY - along * (toY - fromY)) > 9) continue;
    grain.at = IN.air;
    grain.vx = Math.min(30, Math.max(-30, toX - fromX)) - 0.7 * grain.x;
    grain.vy = -60 - 70 * ((grain.x * 0.37 + 50) % 1);
    grain.spin = 9 * Math.sign(toX - fromX);
    count++;
  }
  if (count > 0) world.events.push({ what: 'kernel', count });
}

/** Seconds that somebody who is let go flies. */
const TOSS = 0.9;

export function touchUp(world: World, finger: number) {
  'worklet';
  if (finger !== world.finger) return;
  const { flake } = world;
  if (flake) {
    // Into the box with it, in a high arc.
    flake.at = IN.air;
    flake.vx = (world.box.x - flake.x) / TOSS;
    // Solved so that the arc is 20 points above the rim after TOSS seconds. Gravity needs 0.5 *
    // 1300 * 0.9 = 585 more upward speed. The box's own motion isn't reckoned in.
    flake.vy = (world.box.y - BOX.high - 20 - flake.y) / TOSS - 0.5 * GRAVITY * TOSS;
    world.flake = undefined;
  }
  world.holds = 'nothing';
  world.pressed = false;
  world.finger = -1;
}

export function touchDown(world: World, finger: number, px: number, py: number) {
  'worklet';
  // A real finger ends the helper's turn first; otherwise the check on holds below would turn it
  // away.
  if (world.helps !== 'nothing' && finger !== HELPER) {
    touchUp(world, HELPER);
    world.helps = 'nothing';
  }
  if (world.finger === finger) touchUp(world, finger);
  if (world.holds !== 'nothing') return;
  const { x, y } = inKitchen(world, px, py);
  const { pot, box, round } = world;
  const kind = kindOf(round);
  world.idle = 0;
  const figure = figureAt(world, x, y);
  if (world.showing > 0 && !(world.sticky && figure)) {
    // Whoever is on the screen has noticed.
    world.startled = 1;
    world.hurries = true;
    return;
  }
  world.finger = finger;
  world.fingerX = px;
  world.fingerY = py;
  const onBox = Math.abs(x - box.x) < BOX.top + 12 && y < box.y + 10 && y > box.y - BOX.high - 40;
  // The order decides where zones overlap: a figure comes before the vessel it lies in, and the
  // pot before the box.
  if (figure) {
    world.holds = 'flake';
    world.flake = figure;
    if (world.sticky) clingTo(world, figure);
    figure.at = IN.hand;
    if (figure.look === LOOKS.rabbit || figure.look === LOOKS.duck) {
      world.star = figure.look;
      world.events.push({ what: 'found', kept: { star: figure.look } });
    }
  } else if (kind === 'catch') {
    world.holds = 'box';
    world.offX = onBox ? box.x - x : 0;
  } else if (kind === 'cob' && world.bare === 0 && Math.abs(y - COB.y) < 46) {
    world.holds = 'cob';
    rub(world, x, y, x, y);
  } else if (Math.abs(x - pot.x) < POT.half + 40 && y < pot.y + 14 && y > pot.y - POT.high - 90) {
    world.holds = 'pot';
    // Only while the lid hasn't been lifted: pressed makes settleLid pull it down harder and knock
    // move it less.
    world.pressed = !world.lifted;
    world.offX = pot.x - x;
    world.offY = pot.y - y;
  } else if (onBox) {
    world.crumpling += x < box.x ? 5 : -5;
    world.events.push({ what: 'rustle' });
  } else if (Math.abs(y - 20) < 50) {
    world.duck = 1;
    world.duckX = x;
  }
}

export function touchMove(world: World, finger: number, px: number, py: number) {
  'worklet';
  if (finger !== world.finger) return;
  if (world.holds === 'cob') {
    const from = inKitchen(world, world.fingerX, world.fingerY);
    const to = inKitchen(world, px, py);
    rub(world, from.x, from.y, to.x, to.y);
  }
  world.fingerX = px;
  world.fingerY = py;
}

/** Does what comes next, for a while. */
export function help(world: World) {
  'worklet';
  if (world.showing > 0 || world.helps !== 'nothing' || world.holds !== 'nothing') return;
  const kind = kindOf(world.round);
  const done = kind !== 'giant' && world.popped > 0.8 * COUNT && world.hail < 1.5;
  world.helps = kind === 'catch' ? 'catches' : kind === 'cob' && world.bare === 0 ? 'rubs' : done ? 'pours' : 'shakes';
  // leadHelper takes 0 as the sign to press down rather than move.
  world.helping = 0;
}

export function leadHelper(world: World, dt: number) {
  'worklet';
  const { place, helps, grains } = world;
  if (helps === 'nothing') return;
  const before = world.helping;
  world.helping += dt;
  const t = world.helping;
  const at = (x: number, y: number) => {
    'worklet';
    const [px, py] = [place.x + (x - AWAY * world.view) * place.scale, place.y + y * place.scale];
    if (before === 0) touchDown(world, HELPER, px, py);
    else touchMove(world, HELPER, px, py);
  };
  let over = false;
  if (helps === 'rubs') {
    const row = Math.floor(t / 0.8);
    // Runs from -1 to 1 in each row, and odd rows are mirrored so the finger snakes without
    // jumping sideways. At t = 1 it is in row 1 with -0.5, which puts x at 54.
    const across = (t / 0.8 - row) * 2 - 1;
    at((row % 2 ? -1 : 1) * across * 108, COB.y + (row - 1.5) * COB.row);
    over = t > 3.2;
  } else if (helps === 'shakes') {
    at(70 * Math.sin((kindOf(world.round) === 'giant' ? 4 : 2.4) * t), -0.5 * POT.high);
    over = t > 6 || world.showing > 0 || world.giant.open >= 0;
  } else if (helps === 'pours') {
    // The finger stays where it is on the glass, while the kitchen goes over to the box.
    at(AWAY * world.view, -0.5 * POT.high - 170 * Math.min(1, t / 0.6));
    over = world.inPot < 3 || t > 16;
  } else {
    // It stands where the next one comes down.
    let [x, low] = [world.box.x, -1e9];
    // Takes the lowest grain in the air that isn't shooting up, and aims a quarter second ahead: x
    // 40 with vx 80 gives 60. With none it stays at the box.
    for (const grain of grains) {
      if (grain.at !== IN.air || grain.vy < -200 || grain.y < low) continue;
      low = grain.y;
      x = grain.x + 0.25 * grain.vx;
    }
    at(x, 0);
    over = world.showing > 0 || t > 40;
  }
  if (!over) return;
  touchUp(world, HELPER);
  world.helps = 'nothing';
}
