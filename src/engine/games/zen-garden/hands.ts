/*
 * Turns fingers into what happens in the garden. A finger that lands on the tray gets one job, to
 * carry, rake or rest, and is noted in the garden's hands; later moves and the lifting find it
 * there by its id and go by that job. A finger that takes a tool or taps the candle is not noted,
 * so the rest of its way does nothing. For places on the sand, left and top are taken off first,
 * while the rack is compared with the raw x.
 */
import { clamp } from '@/kit/numbers/random';
import { startle } from './birds';
import { lampOn } from './lights';
import { IN_A_FRAME } from './pull';
import { aboveHand, arrive, changed, drag, letGo, setDown, takeTool } from './raking';
import { settleStone, stoneAt } from './stones';
import { TOOL_NAMES } from './tools';
import { type Garden, type Hand, print } from './world';

/** A finger has moved a stone, and not only touched it. */
const MEANT = 4;
/** How near a finger must be to a tool on the table. */
const GRASP = 46;
/** And to the middle of the candle. */
const CANDLE = 24;

/** Lights the candle, or puts it out. */
export function tapCandle(garden: Garden) {
  'worklet';
  garden.burns = !garden.burns;
  garden.events.push({ what: garden.burns ? 'lit' : 'out', kept: { candle: garden.burns } });
}

/** The tools come back to where the words were. */
function hush(garden: Garden) {
  'worklet';
  // Without this every touch beside the tray would send an event, even with no words to take away.
  if (garden.speaks === 0) return;
  garden.speaks = 0;
  garden.events.push({ what: 'says' });
}

export function touch(garden: Garden, id: number, px: number, py: number) {
  'worklet';
  const { left, top, width, height, stones, hands, rack } = garden;
  const [x, y] = [px - left, py - top];
  startle(garden);
  arrive(garden);
  garden.idle = 0;
  // The table is dealt with first, so the bounds for raking further down need no check for a y
  // that is too large.
  if (y > height + 12) {
    hush(garden);
    if (garden.laid < 0.5) return; // they only come now
    const near = rack.findIndex((place) => Math.abs(place.x - px) < GRASP);
    if (near >= 0) takeTool(garden, TOOL_NAMES[near]);
    return;
  }
  const candle = lampOn(garden);
  if (Math.hypot(x - candle.x, y - candle.y) < CANDLE) return tapCandle(garden);
  const stone = stoneAt(stones, x, y);
  // A stone has one carrier. A second finger on it goes on to the next branches, and may even rake
  // there if no other does.
  if (stone >= 0 && !hands.some((hand) => hand.does === 'carry' && hand.stone === stone)) {
    hands.push({ id, x, y, does: 'carry', stone, fromX: x, fromY: y, moved: false });
  } else if (hands.some(({ does }) => does === 'rake') || x < -20 || x > width + 20 || y < -20) hands.push({ id, x, y, does: 'rest' });
  else {
    hands.push({ id, x, y, does: 'rake', behind: false });
    garden.offered = false;
    if (!garden.met) hush(garden);
    garden.met = true;
    setDown(garden, x, aboveHand(y, height));
    garden.events.push({ what: 'set', tool: garden.tool });
  }
}

function dent(garden: Garden, x: number, y: number, radius: number) {
  'worklet';
  print(garden, { by: 'dent', poses: [{ x, y, angle: 0, along: radius }] });
}

function carry(garden: Garden, hand: Hand & { does: 'carry' }, x: number, y: number) {
  'worklet';
  const stone = garden.stones[hand.stone];
  if (!hand.moved) {
    // Until the finger is 4 points from where it came down this counts as a tap, and the stone
    // leaves no dent.
    if (Math.hypot(x - hand.fromX, y - hand.fromY) < MEANT) return;
    hand.moved = true;
    stone.lift = Math.max(stone.lift, 0.01);
    dent(garden, stone.x, stone.y, stone.radius);
    garden.events.push({ what: 'lifted', size: stone.radius });
  }
  // Adds only the finger's last step, so the stone does not jump to put its middle under the
  // finger. With a radius of 30 and a sand 300 wide, x stays between 30 and 270.
  stone.x = clamp(stone.x + x - hand.x, stone.radius, garden.width - stone.radius);
  stone.y = clamp(stone.y + y - hand.y, stone.radius, garden.height - stone.radius);
}

export function move(garden: Garden, id: number, px: number, py: number) {
  'worklet';
  const hand = garden.hands.find((one) => one.id === id);
  if (!hand) return;
  const [x, y] = [px - garden.left, py - garden.top];
  // Carrying needs the finger's old place to know its step, so it comes before x and y are
  // overwritten; raking comes after and finds the new place.
  if (hand.does === 'carry') carry(garden, hand, x, y);
  hand.x = x;
  hand.y = y;
  if (hand.does === 'rake') drag(garden, hand, IN_A_FRAME);
}

export function leave(garden: Garden, id: number) {
  'worklet';
  const { hands, stones, width, height, birds } = garden;
  const hand = hands.find((one) => one.id === id);
  if (!hand) return;
  garden.hands = hands.filter((one) => one !== hand);
  if (hand.does === 'rake') return letGo(garden, hand);
  if (hand.does !== 'carry') return;
  const stone = stones[hand.stone];
  if (!hand.moved) {
    if (birds.some((bird) => bird.sits && bird.stone === hand.stone)) garden.events.push({ what: 'sings', stone: hand.stone });
    return;
  }
  // Settles first, so that the dent is pressed where the stone is then.
  settleStone(stones, hand.stone, width, height);
  dent(garden, stone.x, stone.y, stone.radius);
  garden.events.push({ what: 'laid', size: stone.radius });
  changed(garden);
}
