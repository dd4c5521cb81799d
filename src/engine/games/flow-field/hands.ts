/*
 * Turns fingers, and actions that need no finger, into changes of the world. A touch adds a hand,
 * moves find it by its id, and leaving takes it out and decides what the whole gesture was: a
 * spin, a flick, a knock or a drop of paint. Places come in window points and are divided by the
 * scale of the sheet first. Strokes are kept as points beside the currents they have combed, so
 * that undoing can comb the remaining ones again from the currents below.
 */
import { clamp } from '@/kit/numbers/random';
import { combTo, copyOf, paintAt, pour, riseAt, stir } from './clay';
import { tuck } from './things';
import { combAlong, type Hand, MOST_STROKES, type Pen, type World } from './world';

/** A comb goes on when it has been led so far, in points. */
const MOVES = 8;
/** Half the width of a drop that a mere tap leaves, in points. */
const DROP = 17;
/** Until then the rising sheet can be laid down again. */
const TURNS_BACK = 0.3;

/**
 * Starts the quiet time again and marks the world as unkept; a mark that is already running is
 * left as it is.
 */
export function changed(world: World) {
  'worklet';
  world.quiet = 0;
  world.unkept ||= 1;
}

/** Leads a comb to a place. It goes along with the threads, whichever way; a second one beside it makes a whirl. */
export function combOn(world: World, pen: Pen, x: number, y: number, snail = false) {
  'worklet';
  const { clay, strokes, hands } = world;
  // The first step of a pen opens its stroke; later ones add to it.
  if (!pen.stroke) {
    const beside = snail ? undefined : hands.find((hand) => hand !== pen && hand.stroke)?.stroke;
    const [rx, ry] = riseAt(clay, x, y);
    // The sign of the cross product tells on which side of the way the threads rise. Going right
    // with a rise of (0, 1) gives 1, with (0, -1) it gives -1. A comb already at work lends its
    // own sense instead.
    const sense = beside?.sense ?? ((x - pen.x) * ry - (y - pen.y) * rx < 0 ? -1 : 1);
    pen.stroke = { sense, snail, points: [pen.x, pen.y] };
    strokes.push(pen.stroke);
    // One stroke too many sinks the oldest into the currents below: it stays visible but can no
    // longer be taken back.
    if (strokes.length > MOST_STROKES) {
      const [oldest] = strokes.splice(0, 1);
      combAlong(world.below, oldest);
      world.sunk = true;
    }
  }
  // Needs the old place of the pen, so the pen is moved only after combing and stirring.
  combTo(clay.currents, pen.x, pen.y, x, y, pen.stroke.sense, clay.fresh);
  pen.stroke.points.push(Math.round(x), Math.round(y));
  stir(clay, Math.min(pen.y, y), Math.max(pen.y, y));
  pen.x = x;
  pen.y = y;
  clay.fades = true;
}

/** Notes where paint comes out of a finger. */
export function pourAt(world: World, x: number, y: number) {
  'worklet';
  world.poured.push([x, y]);
  if (world.poured.length > 12) world.poured.shift();
  world.events.push({ what: 'poured' });
}

export function touchSheet(world: World, id: number, windowX: number, windowY: number) {
  'worklet';
  const { scale } = world.place;
  const [x, y] = [windowX / scale, windowY / scale];
  const hand: Hand = { id, x, y, moved: 0, rested: 0, turn: -0.5, speedX: 0, speedY: 0 };
  world.hands.push(hand);
  world.quiet = 0;
  if (world.vase > 0) {
    // A sheet still rolling is laid down again below 0.3 and hurried on from there. Once it has
    // set, a touch merely stops the spin.
    if (!world.set) world.goes = world.vase < TURNS_BACK ? 'down' : 'quickly';
    world.spin = 0;
    return;
  }
  // seeds stay where they fell
  hand.thing = world.things.find(
    ({ kind, ...thing }) => kind !== 'seed' && Math.hypot(thing.x - x, thing.y - y) < Math.max(24, thing.radius + 4),
  );
  if (hand.thing?.kind === 'snail') {
    if (hand.thing.open > 0.1) world.events.push({ what: 'tucked' });
    tuck(hand.thing);
  }
}

export function moveOnSheet(world: World, id: number, windowX: number, windowY: number) {
  'worklet';
  const hand = world.hands.find((one) => one.id === id);
  // Moves of an unknown id are ignored.
  if (!hand) return;
  const { place, events } = world;
  const [x, y] = [windowX / place.scale, windowY / place.scale];
  const [dx, dy] = [x - hand.x, y - hand.y];
  const long = Math.hypot(dx, dy);
  world.quiet = 0;
  if (world.vase > 0 || hand.thing) {
    if (world.vase === 1) {
      // A drag over 0.3 of the sheet's width turns the vase by one radian, about 124 points on a
      // sheet 412 wide.
      world.turn += dx / (0.3 * place.ground.wide);
      hand.speedX += 0.5 * (dx - hand.speedX);
      events.push({ what: 'turns', speed: Math.abs(dx) });
    } else if (hand.thing) {
      // Moves the goal and not the thing itself.
      hand.thing.toX += dx;
      hand.thing.toY += dy;
      hand.speedX += 0.4 * (dx - hand.speedX);
      hand.speedY += 0.4 * (dy - hand.speedY);
      if (hand.thing.kind !== 'marble') events.push({ what: 'glides', speed: long });
      changed(world);
    }
    hand.moved += long;
    hand.x = x;
    hand.y = y;
    return;
  }
  // The hand keeps its old place here, so small steps add up: with steps of 3 points the comb goes
  // on at the third, after 9.
  if (long < MOVES) return;
  combOn(world, hand, x, y);
  let way = Math.atan2(dy, dx) - hand.turn;
  // Brings the difference to half a turn at the most, so the comb swings the short way: 350
  // degrees become -10.
  way -= 2 * Math.PI * Math.round(way / (2 * Math.PI));
  hand.turn += 0.4 * way;
  hand.moved += long;
  hand.rested = 0;
  events.push({ what: 'combs', speed: long });
  changed(world);
}

export function leaveSheet(world: World, id: number) {
  'worklet';
  const hand = world.hands.find((one) => one.id === id);
  if (!hand) return;
  // From here on the hand is used only for what it has gathered.
  world.hands = world.hands.filter((one) => one !== hand);
  const { thing, moved, rested, speedX, speedY } = hand;
  if (world.vase > 0) {
    // a hand that stops first lets it stand
    if (world.vase === 1) world.spin = rested > 0.08 ? 0 : clamp((60 * speedX) / (0.3 * world.place.ground.wide), -9, 9);
    return;
  }
  if (thing?.kind === 'marble') {
    // a mere tap sends it on its way, too
    const flicked = Math.hypot(speedX, speedY) > 1.5 && rested < 0.1;
    const side = thing.x < world.place.ground.wide / 2 ? 1 : -1;
    // A flick passes on its speed, a tap sends the marble towards the farther edge, and after a
    // slow drag it stays where it was put.
    thing.speedX = flicked ? 60 * speedX : moved < MOVES ? 230 * side : 0;
    thing.speedY = flicked ? 60 * speedY : 0;
  } else if (thing && moved > MOVES) {
    world.events.push({ what: 'knocks', force: 0.35, glass: false });
  } else if (!thing && moved < MOVES && rested < 0.28) {
    // Short moves of an empty hand are not added up in moved, so this is reached by a finger that
    // combed nothing and left soon.
    pour(world.clay, hand.x, hand.y, DROP);
    pourAt(world, hand.x, hand.y);
  }
  changed(world);
}

/** Takes out the last stroke of the comb. The threads swing back by themselves. */
export function undoStroke(world: World) {
  'worklet';
  // Strokes of the snail are passed over; undoing takes back combs alone.
  const last = world.strokes.findLastIndex(({ snail }) => !snail);
  if (last < 0 || world.vase > 0) return;
  world.strokes.splice(last, 1);
  // A finger still down begins a new stroke, as its old one may just have been taken out.
  for (const hand of world.hands) hand.stroke = undefined;
  // The strokes are combed into a copy, or the currents below would take them in as well.
  world.clay.currents = copyOf(world.below);
  for (const stroke of world.strokes) combAlong(world.clay.currents, stroke);
  stir(world.clay, 0, world.place.high);
  world.events.push({ what: 'undone' });
  changed(world);
}

/** What is done without a finger: a wave from edge to edge, a whirl, and paint where there is least. */
export function combBlindly(world: World, whirl: boolean) {
  'worklet';
  const { ground } = world.place;
  // Spreads the strokes over the height: with 0, 1 and 2 strokes there, the place is at 0.36, 0.63
  // and 0.19 of the way down.
  const at = ground.top + (0.15 + 0.7 * ((world.strokes.length * 0.382 + 0.3) % 1)) * (ground.bottom - ground.top);
  const pen: Pen = whirl ? { x: 0.5 * ground.wide + 52, y: at } : { x: 10, y: at };
  for (let n = 1; n <= 40; n++) {
    // The whirl goes round twice; the wave uses half the angle and makes one full swing.
    const turn = (n / 40) * 4 * Math.PI;
    if (whirl) combOn(world, pen, 0.5 * ground.wide + 52 * Math.cos(turn), at + 52 * Math.sin(turn));
    else combOn(world, pen, 10 + (n / 40) * (ground.wide - 20), at + 46 * Math.sin(turn / 2));
  }
  world.events.push({ what: 'combs', speed: 20 });
  changed(world);
}

export function pourBlindly(world: World) {
  'worklet';
  const { clay, place } = world;
  const { top, bottom, wide } = place.ground;
  // Paint of a full cell is 1, so the first place looked at replaces the 2. On equal paint the
  // upper place stays.
  let [y, least] = [(top + bottom) / 2, 2];
  for (let n = 0; n < 24; n++) {
    const down = top + ((n + 0.5) / 24) * (bottom - top);
    const there = paintAt(clay, wide / 2, down);
    if (there < least) [y, least] = [down, there];
  }
  pour(clay, wide / 2, y, 40);
  pourAt(world, wide / 2, y);
  changed(world);
}

export const rollBlindly = (world: World) => {
  'worklet';
  const marble = world.things.find(({ kind }) => kind === 'marble');
  if (!marble) return;
  // Towards the farther edge, so that it has room to roll.
  marble.speedX = marble.x < world.place.ground.wide / 2 ? 300 : -300;
  changed(world);
};
