import { clamp } from '@/kit/numbers/random';
import { type Card, cardOf } from './deck';
import type { Piles } from './patience';

/** Where a pile lies: the upper left corner of its first card, in points. */
export type Place = {
  x: number;
  y: number;
  /** How far the next card lies to the right and down, in card widths. */
  dx?: number;
  dy?: number;
  /** How far the pile may reach, in points: a longer one moves closer together. */
  room?: number;
  /** Of how many cards one can see something, if not of all: the others lie below the first of them. */
  fan?: number;
  /** So many cards lie on top of each other, before the next ones lie a step further. */
  pack?: number;
  /** Whether the scenery shows in its own way what lies there. */
  unseen?: boolean;
  /** A card that is there from the start, and is only tapped: once it is gone, nothing lies there any more. */
  single?: boolean;
  /** How close a card lies on a hidden one, if it is not as usual: a part of the way from one card to the next. */
  hidden?: number;
  /** So many seconds longer a card is on its way there. */
  far?: number;
  /** Whether a finger that rests there taps on and on, as on a stock that is leafed through. */
  leafs?: boolean;
};

/** `width` is a card's. A card that is in no pile waits at `deck`, on its face. One game may be played with one deck or with two. */
export type Layout = { width: number; places: readonly Place[]; deck: { x: number; y: number }; decks?: number };

/** Where a card is, where it goes and where it came from. */
export type Lying = {
  card: Card;
  x: number;
  y: number;
  /** In degrees. */
  tilt: number;
  /** From 0, on the table, to 1, in the hand. */
  lift: number;
  /** From 0, the back, to 1, the face. */
  turn: number;
  to: { x: number; y: number; turn: number };
  from: { x: number; y: number; turn: number; tilt: number; lift: number };
  /** Seconds until it starts, or since then; nothing once it lies. */
  flight?: number;
  /** Cards with a higher one lie above the others: those in flight above all that lie, those in the hand above all. */
  z: number;
  pile: number;
  /** Whether it can be heard when it comes to lie: not if it only moves a little to make room. */
  heard: boolean;
  /** From 0, awake, to 1, asleep, and what it is on the way to. */
  tired: number;
  tiring: number;
  /** What is left of a shake of its head, from 1. */
  shake: number;
  /** Whether the scenery draws it, as long as it is on its way. */
  aloft?: boolean;
};

type Held = {
  id: number;
  x: number;
  y: number;
  startX: number;
  startY: number;
  pile: number;
  index: number;
  cards: Card[];
  moved: boolean;
  /** How far the first card still is from the place where the finger met it: it may have been on its way. */
  behind: { x: number; y: number };
  /** Seconds that the finger rests, and how often it has tapped on by itself. */
  rests: number;
  leafed: number;
};

export type CardEvent =
  /** `tired` as the card was. */
  | { what: 'lift'; card: Card; pile: number; count: number; tired: number }
  | { what: 'land'; card: Card; pile: number }
  /** A pile without cards has no card at the index. `leafs` counts the taps of a finger that only rests there. */
  | { what: 'tap'; pile: number; index: number; leafs?: number }
  /** Cards were let go over these piles, the nearest first. */
  | { what: 'drop'; from: number; count: number; over: number[] }
  /** Something that the scenery did, to be heard. */
  | { what: 'scene'; does: string; n: number }
  /** The ending has come, and can be looked at: only now more is offered. */
  | { what: 'stands' };

export type World = {
  layout: Layout;
  /** Whether nothing may shake or fly. */
  calm: boolean;
  piles: Piles;
  /** From which card on each pile can be lifted. */
  grips: readonly number[];
  cards: Lying[];
  /** The cards from the lowest to the uppermost. */
  order: Card[];
  held?: Held;
  /** Seconds for which further fingers belong to a hand that was laid flat on the glass. */
  flat: number;
  /** Whether the scenery has them: it moves and draws them until it lays them back. */
  taken?: boolean;
  /** Where all eyes go, and how much. */
  watch: { x: number; y: number; part: number };
  /** What shines: single cards, and the upper ends of whole piles. */
  marked: { cards: readonly Card[]; piles: readonly number[] };
  /** How many deals somebody had won here before this one: later ones may hold something new. */
  nth?: number;
  /** Whether a wish was fulfilled that came with this deal. */
  wish?: boolean;
  launched: number;
  /** How many it has moved for, up to `REHEARSAL`. */
  frames: number;
  moving: boolean;
  events: CardEvent[];
};

const NOTHING = { cards: [], piles: [] };
export const IN_HAND = 1_000_000;
/** In so many first frames, what a hand will need is drawn as well. */
export const REHEARSAL = 3;
/** Seconds of a flight. */
const FLIGHT = 0.26;
/** A finger that rests so long on a stock leafs through it, with so many seconds from one card to the next. */
const RESTS = 0.45;
const LEAFS = 0.17;
/** How much closer a card lies on a hidden one. */
const HIDDEN = 0.4;

/** Where the cards of a pile lie, along its way: parts of the distance from one card to the next. */
export function spread({ dx = 0, dy = 0, room = 10_000, fan, pack = 1, hidden }: Place, width: number, pile: readonly Card[]) {
  'worklet';
  const steps: number[] = [];
  let at = 0;
  for (let n = 0; n < pile.length; n++) {
    steps.push(at);
    if ((n + 1) % pack === 0 && (fan === undefined || n >= pile.length - fan)) at += pile[n] < 0 ? (hidden ?? HIDDEN) : 1;
  }
  const reach = (steps[steps.length - 1] ?? 0) * width * Math.hypot(dx, dy);
  const tight = reach > room ? room / reach : 1;
  return steps.map((step) => step * tight * width);
}

/** How high a card of a pile lies. Where piles overlap, later ones are above. */
function heightOf(pile: number, index: number) {
  'worklet';
  return index + pile / 100;
}

export function sortCards(world: World) {
  'worklet';
  world.order.sort((a, b) => world.cards[a].z - world.cards[b].z);
}

function send(world: World, lying: Lying, x: number, y: number, turn: number, wait: number) {
  'worklet';
  const still = lying.flight === undefined && lying.x === x && lying.y === y && lying.turn === turn && lying.lift === 0 && lying.tilt === 0;
  lying.to = { x, y, turn };
  if (still) return;
  if (world.calm) {
    Object.assign(lying, { x, y, turn, tilt: 0, lift: 0, flight: undefined });
    if (lying.heard) world.events.push({ what: 'land', card: lying.card, pile: lying.pile });
    return;
  }
  lying.from = { x: lying.x, y: lying.y, turn: lying.turn, tilt: lying.tilt, lift: lying.lift };
  lying.flight = -wait;
}

/**
 * Lays the cards as they lie in `piles`. `waits` says for each card after how many seconds it goes, `tired` how sleepy it gets. Whatever
 * is on its way goes on from where it is; a new deal comes from the deck.
 */
export function layCards(
  world: World,
  piles: Piles,
  grips: readonly number[],
  waits: readonly number[] = [],
  tired: readonly number[] = [],
  anew = false,
) {
  'worklet';
  const { layout, cards } = world;
  if (anew) for (const lying of cards) Object.assign(lying, { ...layout.deck, turn: 0, tilt: 0, lift: 0, tired: 0 });
  world.piles = piles;
  world.grips = grips;
  world.marked = NOTHING;
  world.moving = true;
  // What hangs at the finger stays there, unless it has gone elsewhere by itself.
  const { held } = world;
  const kept = held?.cards.every((card) => piles[held.pile].includes(card)) ? held.cards : [];
  if (held) held.cards = kept;
  const laid = cards.map(() => false);
  piles.forEach((pile, n) => {
    const place = layout.places[n];
    const steps = spread(place, layout.width, pile);
    pile.forEach((value, index) => {
      const card = cardOf(value);
      const lying = cards[card];
      laid[card] = true;
      lying.heard = lying.pile !== n || lying.lift > 0.2;
      lying.pile = n;
      lying.tiring = tired[card] ?? 0;
      if (kept.includes(card)) return;
      send(
        world,
        lying,
        place.x + (place.dx ?? 0) * steps[index],
        place.y + (place.dy ?? 0) * steps[index],
        value < 0 ? 0 : 1,
        waits[card] ?? 0,
      );
      if (lying.flight === undefined) lying.z = heightOf(n, index);
    });
  });
  for (const lying of cards) {
    if (laid[lying.card]) continue;
    lying.pile = -1;
    lying.tiring = 0;
    send(world, lying, layout.deck.x, layout.deck.y, 0, 0);
  }
  sortCards(world);
}

export function newWorld(layout: Layout, piles: Piles, grips: readonly number[], tired: readonly number[], calm: boolean): World {
  const length = piles.flat().reduce((most, value) => Math.max(most, cardOf(value) + 1), 52 * (layout.decks ?? 1));
  const world: World = {
    layout,
    calm: true,
    piles,
    grips,
    cards: Array.from({ length }, (_, card) => ({
      card,
      ...layout.deck,
      tilt: 0,
      lift: 0,
      turn: 0,
      to: { ...layout.deck, turn: 0 },
      from: { ...layout.deck, turn: 0, tilt: 0, lift: 0 },
      z: card,
      pile: -1,
      heard: false,
      tired: tired[card] ?? 0,
      tiring: 0,
      shake: 0,
    })),
    order: Array.from({ length }, (_, card) => card),
    watch: { x: 0, y: 0, part: 0 },
    marked: NOTHING,
    flat: 0,
    launched: 0,
    frames: 0,
    moving: true,
    events: [],
  };
  layCards(world, piles, grips, [], tired);
  return Object.assign(world, { calm, events: [] });
}

/** Lets cards and piles shine until something moves. */
export function markCards(world: World, cards: readonly Card[], piles: readonly number[]) {
  'worklet';
  world.marked = { cards, piles };
}

/** A card that can't do what is asked of it shakes its head. */
export function shakeHead(world: World, card: Card) {
  'worklet';
  world.moving = true;
  if (!world.calm) world.cards[cardOf(card)].shake = 1;
}

function fly(world: World, lying: Lying, dt: number) {
  'worklet';
  const before = lying.flight ?? 0;
  const now = before + dt;
  lying.flight = now;
  if (now < 0) return;
  if (before <= 0) {
    lying.z = 100 + world.launched++;
    sortCards(world);
  }
  const { from, to } = lying;
  const far = Math.hypot(to.x - from.x, to.y - from.y);
  const { far: longer = 0 } = world.layout.places[lying.pile] ?? {};
  const t = Math.min(1, now / (FLIGHT + Math.min(0.16, far / 3000) + longer));
  const eased = 1 - (1 - t) ** 3;
  lying.x = from.x + (to.x - from.x) * eased;
  lying.y = from.y + (to.y - from.y) * eased;
  lying.turn = from.turn + (to.turn - from.turn) * Math.min(1, t * 1.15);
  lying.tilt = from.tilt * (1 - eased) + clamp((to.x - from.x) * 0.03, -7, 7) * Math.sin(Math.PI * t) * (1 - t);
  lying.lift = from.lift * (1 - eased) + Math.min(0.6, far / 160) * Math.sin(Math.PI * eased);
  if (t < 1) return;
  Object.assign(lying, { x: to.x, y: to.y, turn: to.turn, tilt: 0, lift: 0, flight: undefined });
  const pile = world.piles[lying.pile];
  lying.z = pile ? heightOf(lying.pile, pile.indexOf(to.turn ? lying.card : ~lying.card)) : 0;
  sortCards(world);
  if (pile && lying.heard) world.events.push({ what: 'land', card: lying.card, pile: lying.pile });
}

/** What hangs below the first card in the hand follows it, each after the one above. */
function hang(world: World, { cards: grip, pile, behind }: Held, dt: number) {
  'worklet';
  const { layout, cards } = world;
  const { dx = 0, dy = 0 } = layout.places[pile];
  const soon = Math.min(1, dt * 26);
  grip.forEach((card, i) => {
    const lying = cards[card];
    lying.lift += (1 - lying.lift) * Math.min(1, dt * 16);
    if (i === 0) {
      lying.x += behind.x * soon;
      lying.y += behind.y * soon;
      behind.x *= 1 - soon;
      behind.y *= 1 - soon;
      lying.tilt *= 1 - Math.min(1, dt * 9);
      return;
    }
    const above = cards[grip[i - 1]];
    lying.x += (above.x + dx * layout.width - lying.x) * soon;
    lying.y += (above.y + dy * layout.width - lying.y) * soon;
    lying.tilt += (above.tilt * 0.8 - lying.tilt) * soon;
  });
}

function leaf({ layout, piles, events }: World, held: Held, dt: number) {
  'worklet';
  const { pile, index, moved } = held;
  if (moved || !layout.places[pile].leafs || !piles[pile].length) return;
  held.rests += dt;
  if (held.rests < RESTS + LEAFS * held.leafed) return;
  held.leafed++;
  events.push({ what: 'tap', pile, index, leafs: held.leafed });
}

export function stepCards(world: World, dt: number) {
  'worklet';
  const { held, watch, cards } = world;
  world.moving = world.frames < REHEARSAL;
  if (world.moving) world.frames++;
  if (world.flat > 0) {
    world.flat -= dt;
    world.moving = true;
  }
  if (held?.cards.length) {
    hang(world, held, dt);
    watch.x = cards[held.cards[0]].x;
    watch.y = cards[held.cards[0]].y;
  }
  const watching = held?.cards.length ? 1 : 0;
  if (world.taken) return;
  if (held) leaf(world, held, dt);
  watch.part += clamp(watching - watch.part, -4 * dt, 8 * dt);
  if (watch.part !== watching) world.moving = true;
  for (const lying of cards) {
    if (lying.flight !== undefined) fly(world, lying, dt);
    if (lying.tired !== lying.tiring && lying.flight === undefined)
      lying.tired += clamp(lying.tiring - lying.tired, -3 * dt, world.calm ? 1 : 0.45 * dt);
    lying.shake = Math.max(0, lying.shake - 2.6 * dt);
    if (lying.flight !== undefined || lying.shake > 0 || lying.tired !== lying.tiring) world.moving = true;
  }
}

export function restingCards({ moving, held }: World) {
  'worklet';
  return !moving && !held;
}
