import { clamp } from '@/kit/numbers/random';
import { cardOf } from './deck';
import { CARD_HEIGHT } from './sheet';
import { IN_HAND, layCards, sortCards, type World } from './world';

/** A thumb may slip so far, in points, before a tap becomes a drag. */
const SLIP = 7;
/** Seconds in which all fingers of a hand come down. */
const HAND = 0.15;
/** So far beside a card one still means it, in points. */
const NEAR = 16;

/** How far a point is from a card whose corner lies there. */
function farFrom(width: number, left: number, top: number, x: number, y: number) {
  'worklet';
  const height = (width * CARD_HEIGHT) / 100;
  return Math.hypot(Math.max(left - x, 0, x - left - width), Math.max(top - y, 0, y - top - height));
}

/** The card that a finger means; in a pile without cards there is none, and the index is -1. */
function findCard({ layout: { width, places }, piles, cards }: World, x: number, y: number) {
  'worklet';
  let [pile, index, nearest] = [-1, -1, NEAR];
  piles.forEach((values, n) => {
    if (!values.length && !places[n].single) {
      const far = farFrom(width, places[n].x, places[n].y, x, y);
      if (far < nearest) [pile, index, nearest] = [n, -1, far];
    }
    for (let i = values.length - 1; i >= 0; i--) {
      const { to } = cards[cardOf(values[i])];
      const far = farFrom(width, to.x, to.y, x, y);
      // Where piles overlap, the later one is above.
      if (far < nearest || (far === nearest && n !== pile)) [pile, index, nearest] = [n, i, far];
    }
  });
  return pile < 0 ? undefined : { pile, index };
}

export function touchCards(world: World, id: number, x: number, y: number) {
  'worklet';
  const { cards, piles, grips } = world;
  world.moving = true;
  // A hand laid flat on the glass means nothing, with none of its fingers.
  if (world.flat > 0) return;
  if (world.held) {
    if (!world.held.moved) {
      world.flat = HAND;
      world.held = undefined;
      layCards(world, piles, grips);
    }
    return;
  }
  // While the scenery has the cards, a touch is for it, wherever it is.
  const found = findCard(world, x, y) ?? (world.taken ? { pile: 0, index: 0 } : undefined);
  if (!found) return;
  const { pile, index } = found;
  const grip = index >= 0 && index >= grips[pile] ? piles[pile].slice(index) : [];
  const behind = { x: 0, y: 0 };
  world.held = { id, x, y, startX: x, startY: y, pile, index, cards: grip, moved: false, behind, rests: 0, leafed: 0 };
  if (!grip.length) return;
  const first = cards[grip[0]];
  behind.x = first.to.x - first.x;
  behind.y = first.to.y - first.y;
  world.events.push({ what: 'lift', card: first.card, pile, count: grip.length, tired: first.tired });
  if (first.tired > 0.5 && !world.calm) first.shake = 1; // woken with a start
  grip.forEach((card, i) => {
    const lying = cards[card];
    lying.flight = undefined;
    lying.turn = 1;
    lying.lift = Math.max(lying.lift, 0.35);
    lying.tiring = 0;
    lying.tired = 0;
    lying.z = IN_HAND + i;
  });
  sortCards(world);
}

export function moveCards(world: World, id: number, x: number, y: number) {
  'worklet';
  const { held, cards } = world;
  if (held?.id !== id) return;
  const [right, down] = [x - held.x, y - held.y];
  held.x = x;
  held.y = y;
  if (!held.moved && Math.hypot(x - held.startX, y - held.startY) > SLIP) held.moved = true;
  if (!held.cards.length) return;
  const first = cards[held.cards[0]];
  first.x += right;
  first.y += down;
  if (!world.calm) first.tilt = clamp(first.tilt + right * 0.35, -9, 9);
}

export function leaveCards(world: World, id: number) {
  'worklet';
  const { held, layout, piles, cards } = world;
  if (held?.id !== id) return;
  world.held = undefined; // what hung there waits in the air until it is told where to go
  world.moving = true;
  if (held.leafed) return;
  // Who pulls at a card that can't be lifted asks the same as who taps it.
  if (!held.moved || (!held.cards.length && held.index >= 0)) {
    world.events.push({ what: 'tap', pile: held.pile, index: held.index });
    return;
  }
  if (!held.cards.length) return;
  const { x, y } = cards[held.cards[0]];
  const far = piles.map((values, n) => {
    const first = layout.places[n];
    const last = values.length ? cards[cardOf(values[values.length - 1])].to : first;
    // All along a pile is good enough; sideways it is the nearer one.
    const [left, top] = [
      clamp(x, Math.min(first.x, last.x), Math.max(first.x, last.x)),
      clamp(y, Math.min(first.y, last.y), Math.max(first.y, last.y)),
    ];
    return Math.hypot(x - left, (y - top) * 0.6) / layout.width;
  });
  const over = piles.map((_, n) => n).filter((n) => n !== held.pile && far[n] < 0.95);
  over.sort((a, b) => far[a] - far[b]);
  world.events.push({ what: 'drop', from: held.pile, count: held.cards.length, over });
}
