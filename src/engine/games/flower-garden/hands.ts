/*
 * Turns fingers, given in window points, into changes of the garden, which each function alters in
 * place. A touch adds a hand and decides what it holds, a head or a growing stem; later moves and
 * the lift find that hand by its id and go by what it holds. The phase decides first: at dusk a
 * finger calls the bee, at night it stirs nothing but heads, and by day it sows, pulls or blows.
 * The functions at the end do the same work without a finger.
 */
import { callBee } from './bee';
import { LAWN } from './looks';
import { type Flower, type Garden, type Hand, poseOf, sizeOf } from './meadow';
import { tickleMole } from './mole';
import { blow, letGo, riseTo, soilAt, sow } from './sim';

/** So far a head can be pulled before it comes off, in points. */
const HOLDS = 86;
/** So many flowers fill a hand. */
const HANDFUL = 15;

/**
 * Reads from the end because flowers lie from back to front, so the foremost of two overlapping
 * heads wins. A head is hit within 0.8 of its half width, but at least 22 points: half a width of
 * 20 gives 16, so 22 counts.
 */
function headAt({ flowers }: Garden, x: number, y: number) {
  'worklet';
  for (let n = flowers.length - 1; n >= 0; n--) {
    const flower = flowers[n];
    if (!flower.ripe || flower.open < 0.8) continue;
    const head = poseOf(flower);
    if (Math.hypot(head.x - x, head.y - y) < Math.max(22, 0.8 * sizeOf(flower))) return flower;
  }
}

/**
 * From the window to the lawn's own points: with the middle at 200 and a scale of 0.5, a finger at
 * 250 is at 100.
 */
const into = ({ place }: Garden, x: number, y: number) => {
  'worklet';
  return { x: (x - place.x) / place.scale, y: (y - place.y) / place.scale };
};

export function touchGarden(garden: Garden, id: number, windowX: number, windowY: number) {
  'worklet';
  const { x, y } = into(garden, windowX, windowY);
  const hand: Hand = { id, x, y, fromX: x, fromY: y };
  // Comes before every early return, so that moves and the lift find this hand in any phase.
  garden.hands.push(hand);
  garden.quiet = 0;
  if (garden.phase === 'dusk') return callBee(garden, x, y);
  const { mole } = garden;
  if (garden.phase === 'day' && mole?.hat && Math.hypot(mole.x - x, mole.y - 26 - y) < 40) return tickleMole(garden);
  const head = headAt(garden, x, y);
  if (head) {
    head.ringing = 1;
    garden.events.push({ what: 'rings', x, strength: 0.5, high: -y / 430 });
  }
  if (garden.phase === 'night') {
    // asleep, it only nods
    if (head) head.turn += 0.9 * head.side;
    return;
  }
  hand.pulls = head;
  // Stays true after the head has come off and `pulls` is empty; otherwise the lift after picking
  // could sow a seed.
  hand.pulled = head !== undefined;
  if (!head) hand.leads = sow(garden, x, y);
}

/** It comes off, into the bouquet. */
function pick(garden: Garden, flower: Flower) {
  'worklet';
  garden.flowers = garden.flowers.filter((one) => one !== flower);
  flower.bend = 0;
  flower.turn = 0;
  flower.rise = 1;
  garden.picked.push(flower);
  if (garden.picked.length > HANDFUL) garden.picked.shift()?.head?.dispose();
  garden.events.push({ what: 'picked', x: flower.x, strength: 1, high: flower.long / 430 });
  garden.unkept ||= 0.2;
}

export function moveInGarden(garden: Garden, id: number, windowX: number, windowY: number) {
  'worklet';
  const hand = garden.hands.find((one) => one.id === id);
  if (!hand) return;
  const { x, y } = into(garden, windowX, windowY);
  // Both are taken before the hand moves on; afterwards the step aside would be 0.
  const [dx, lastY] = [x - hand.x, hand.y];
  hand.x = x;
  hand.y = y;
  if (garden.phase === 'dusk') return callBee(garden, x, y);
  if (garden.phase === 'night') return;
  const { pulls, leads } = hand;
  if (pulls) {
    const [aside, up] = [x - hand.fromX, hand.fromY - y];
    // the stem follows, and stretches a little
    pulls.bend = Math.max(-0.9, Math.min(0.9, aside / Math.max(90, pulls.long)));
    pulls.turn = 0;
    // Upward pull alone stretches, by 0.16 at most: 43 points up are half of `HOLDS` and give
    // 1.08.
    pulls.rise = 1 + 0.16 * Math.max(0, Math.min(1, up / HOLDS));
    if (Math.hypot(aside, up) < HOLDS) return;
    // Emptied before picking, or the next move would put the same flower into the bouquet again.
    hand.pulls = undefined;
    pick(garden, pulls);
  } else if (leads) {
    leads.x = x;
    leads.y = y;
  } else if (!soilAt(hand.fromX, hand.fromY)) blow(garden, x, lastY, 60 * dx);
}

/** Who has moved no further than this has tapped. */
const TAP = 16;

/** From a tap in the air a seed falls, and a flower comes up to where it was. Over a bare lawn any touch sows: nobody waves at nothing. */
function dropSeed(garden: Garden, { x, y, fromX, fromY, pulled }: Hand) {
  'worklet';
  if (garden.phase !== 'day' || pulled) return;
  if (garden.flowers.length > 0 && Math.hypot(x - fromX, y - fromY) > TAP) return;
  // The fraction spreads seeds in depth, within 0.45 of the lawn to either side: with no flowers
  // it is 0.4 and gives -0.09, with one it is 0.018 and gives about -0.43.
  const foot = { x: 0.8 * x, y: LAWN.y * (0.9 * ((0.618 * garden.flowers.length + 0.4) % 1) - 0.45) };
  const stem = sow(garden, foot.x, foot.y);
  if (!stem) return;
  riseTo(garden, stem, x, y);
  garden.sown++;
}

export function leaveGarden(garden: Garden, id: number) {
  'worklet';
  const hand = garden.hands.find((one) => one.id === id);
  garden.hands = garden.hands.filter((one) => one !== hand);
  // A head that held on loses its stretch here; its bend is left as it is.
  if (hand?.pulls) hand.pulls.rise = 1;
  garden.quiet = 0;
  if (hand?.leads) {
    letGo(garden, hand.leads);
    garden.sown++;
  } else if (hand && !soilAt(hand.fromX, hand.fromY)) dropSeed(garden, hand);
}

/** Sows without a finger, where there is most room. */
export function sowBlindly(garden: Garden) {
  'worklet';
  if (garden.phase !== 'day') return;
  let [x, y, most] = [0, 0, -1];
  for (let n = 0; n < 24; n++) {
    // Tries 24 places on a spiral; the root of n / 24 keeps them evenly spread over the area. On
    // an empty lawn all have room 1000, and the first, the middle, stays.
    const turn = 2.4 * n;
    const [left, down] = [0.8 * LAWN.x * Math.sqrt(n / 24) * Math.cos(turn), 0.7 * LAWN.y * Math.sqrt(n / 24) * Math.sin(turn)];
    let room = 1000;
    for (const flower of garden.flowers) room = Math.min(room, Math.hypot(flower.x - left, flower.y - down));
    if (room > most) [x, y, most] = [left, down, room];
  }
  const stem = sow(garden, x, y);
  if (stem) letGo(garden, stem);
}

export function pickLast(garden: Garden) {
  'worklet';
  // Takes the first that is open, which is the one farthest back.
  const flower = garden.flowers.find(({ ripe, open }) => ripe && open > 0.8);
  if (flower && garden.phase === 'day') pick(garden, flower);
}

/** Another bouquet takes the place of the one in one's hand. */
export function takeInHand(garden: Garden, flowers: Flower[]) {
  'worklet';
  // Frees the pictures of the old bouquet, so the new list must not share flowers with it.
  for (const { head } of garden.picked) head?.dispose();
  garden.picked = flowers;
}
