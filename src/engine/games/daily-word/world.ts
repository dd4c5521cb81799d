import { hash01 } from '@/kit/numbers/random';
import { middleOf } from '../../shared/cells/layout';
import { ERASE, type Places, SEND } from './places';
import { LETTERS, RIGHT, TRIES, TYPED } from './rules';

export type LetterTile = {
  x: number;
  y: number;
  /** From 0 for A; -1 is an empty hollow. */
  glyph: number;
  kind: number;
  look: number;
  height: number;
  aim: number;
  /** From 1 to 0 when it is taken away. */
  size: number;
  leaves: boolean;
  wait: number;
  /** How far it has turned over, from 0 to 1, to show what it `turns` to; less than 0 lies still. */
  roll: number;
  turns: number;
};

type KeyCap = { kind: number; turns: number; height: number; wait: number };

/** A sign on the leaf: what brings it, and when. */
export type Printed = {
  char: string;
  line: number;
  /** The tile that prints it, counted from the first one; -1 for what stands between words. Tiles behind the last one come from above. */
  tile: number;
  glyph: number;
  /** Whether it belongs to the word that was looked for. */
  answer: boolean;
  leaves: number;
  lands: number;
};

export type View = {
  /** What stands in the thirty hollows. */
  glyphs: readonly number[];
  kinds: readonly number[];
  /** What is known of each letter. */
  keys: readonly number[];
  /** Whether the row can be sent. */
  ready: boolean;
  /** The column that was chosen in the row that is open, or -1. */
  chosen: number;
  row: number;
  refused: number;
  poem: readonly Printed[];
  date: string;
};

export type DailyWordEvent =
  { what: 'key' | 'cell' | 'lay' | 'turn' | 'print' | 'sign'; n: number } | { what: 'press' | 'refuse' | 'leaf' | 'stands' };

type Finger = {
  id: number;
  key: number;
  /** Seconds. */
  held: number;
  repeats: boolean;
};

export type World = {
  /** For people who want no motion. */
  still: boolean;
  places: Places;
  view: View;
  tiles: LetterTile[];
  keys: KeyCap[];
  fingers: Finger[];
  /** From 1 to 0 after a word that was refused. */
  shake: number;
  /** Until the leaf comes. */
  wait: number;
  /** From 0 to 1 while the leaf comes and the keys go. */
  leaf: number;
  /** Since the first letter of the poem left its tile. */
  seconds: number;
  busy: boolean;
  events: DailyWordEvent[];
};

/** Green and tall: right. Yellow, half as high: elsewhere. Pale and flat: not in it. */
export const HEIGHTS = [0.5, 1, 0.5, 0];
const KEY_HEIGHTS = [0.7, 1, 0.5, 0];
const ROLL_SECONDS = 0.38;
const ROLL_APART = 0.2;
/** All five have turned over and come down. */
const ROLLED = ROLL_APART * (LETTERS - 1) + ROLL_SECONDS + 0.2;
const LEAF_SECONDS = 0.5;

export function newWorld(places: Places, view: View, still: boolean): World {
  const tiles = view.glyphs.map((glyph, cell): LetterTile => {
    const kind = view.kinds[cell];
    return {
      x: middleOf(places.board, cell % LETTERS),
      y: middleOf(places.board, Math.floor(cell / LETTERS)),
      glyph,
      kind,
      look: Math.floor(1000 * hash01(cell)),
      height: HEIGHTS[kind],
      aim: HEIGHTS[kind],
      size: 1,
      leaves: false,
      wait: 0,
      roll: -1,
      turns: kind,
    };
  });
  const keys = places.keys.map((_, key): KeyCap => {
    const kind = kindOfKey(view, key);
    return { kind, turns: kind, height: heightOfKey(view, key, kind), wait: 0 };
  });
  const written = view.poem.length > 0;
  return {
    still,
    places,
    view,
    tiles,
    keys,
    fingers: [],
    shake: 0,
    wait: 0,
    leaf: written ? 1 : 0,
    seconds: written ? endOf(view) : 0,
    busy: true,
    events: [],
  };
}

function kindOfKey(view: View, key: number) {
  'worklet';
  if (key === SEND) return view.ready ? RIGHT : TYPED;
  return key === ERASE ? TYPED : view.keys[key];
}

function heightOfKey(view: View, key: number, kind: number) {
  'worklet';
  return key === SEND && !view.ready ? 0.35 : KEY_HEIGHTS[kind];
}

/** When the last sign is printed. */
export function endOf({ poem }: View) {
  'worklet';
  return poem.length ? poem[poem.length - 1].lands + 0.5 : 0;
}

/** Takes over what the player's move has changed; tiles then fall, turn over and go by themselves. */
export function show(world: World, view: View) {
  'worklet';
  const { still } = world;
  let rolling = false;
  for (let cell = 0; cell < LETTERS * TRIES; cell++) {
    const tile = world.tiles[cell];
    const [glyph, kind] = [view.glyphs[cell], view.kinds[cell]];
    const column = cell % LETTERS;
    if (glyph < 0) {
      if (tile.glyph >= 0 && !tile.leaves) {
        tile.leaves = true;
        tile.wait = still || tile.kind === TYPED ? 0 : 0.012 * cell;
      }
      continue;
    }
    const laid = tile.glyph !== glyph || tile.leaves;
    if (laid) {
      tile.glyph = glyph;
      tile.leaves = false;
      tile.size = 1;
      tile.kind = kind;
      tile.turns = kind;
      tile.roll = -1;
      tile.wait = 0;
      tile.height = still ? HEIGHTS[kind] : 1.7;
      tile.aim = HEIGHTS[kind];
    } else if (tile.turns !== kind) {
      tile.turns = kind;
      tile.roll = 0;
      tile.wait = still ? 0 : ROLL_APART * column;
      rolling = true;
    }
  }
  const after = rolling && !still ? ROLLED : 0;
  for (let key = 0; key < world.keys.length; key++) {
    const cap = world.keys[key];
    const kind = kindOfKey(view, key);
    if (cap.turns === kind) continue;
    cap.turns = kind;
    cap.wait = key < SEND ? after : 0;
  }
  if (view.refused !== world.view.refused) {
    world.shake = still ? 0 : 1;
    world.events.push({ what: 'refuse' });
  }
  if (view.poem.length && !world.view.poem.length) {
    world.wait = after + 0.35;
    world.seconds = 0;
  }
  world.view = view;
  world.busy = true;
}

function stepTile(world: World, tile: LetterTile, cell: number, dt: number) {
  'worklet';
  if (tile.glyph < 0) return false;
  if (tile.wait > 0) {
    tile.wait -= dt;
    return true;
  }
  if (tile.leaves) {
    tile.size = world.still ? 0 : tile.size - dt / 0.12;
    if (tile.size <= 0) tile.glyph = -1;
    return true;
  }
  if (tile.roll >= 0) {
    tile.roll += world.still ? 1 : dt / ROLL_SECONDS;
    if (tile.roll >= 1) {
      tile.roll = -1;
      tile.kind = tile.turns;
      tile.aim = HEIGHTS[tile.kind];
      tile.height = world.still ? tile.aim : 1.35;
      world.events.push({ what: 'turn', n: cell });
    }
    return true;
  }
  if (tile.height === tile.aim) return false;
  if (tile.height > 1) {
    tile.height = Math.max(1, tile.height - 8 * dt);
    if (tile.height === 1 && tile.kind === TYPED) world.events.push({ what: 'lay', n: cell });
  } else {
    tile.height += (tile.aim - tile.height) * (1 - Math.exp(-16 * dt));
    if (Math.abs(tile.aim - tile.height) < 0.01) tile.height = tile.aim;
  }
  return true;
}

function stepKey(world: World, cap: KeyCap, key: number, dt: number) {
  'worklet';
  if (cap.wait > 0) {
    cap.wait -= dt;
    return true;
  }
  let aim = heightOfKey(world.view, key, cap.kind);
  if (cap.kind !== cap.turns) {
    // It dips into the table, and comes up as another.
    aim = -0.1;
    if (cap.height < 0.08 || world.still) cap.kind = cap.turns;
  } else {
    for (const finger of world.fingers) if (finger.key === key) aim = Math.min(aim, 0.12);
  }
  if (cap.height === aim) return false;
  cap.height += (aim - cap.height) * (1 - Math.exp(-(aim < cap.height ? 38 : 16) * dt));
  if (Math.abs(aim - cap.height) < 0.01) cap.height = aim;
  return true;
}

function stepLeaf(world: World, dt: number) {
  'worklet';
  const { view, still } = world;
  const { poem } = view;
  if (!poem.length) {
    if (world.leaf === 0) return false;
    world.leaf = still ? 0 : Math.max(0, world.leaf - dt / 0.3);
    return true;
  }
  const end = endOf(view);
  if (world.wait > 0) {
    world.wait -= dt;
    return true;
  }
  if (world.leaf < 1) {
    if (world.leaf === 0) world.events.push({ what: 'leaf' });
    world.leaf = still ? 1 : Math.min(1, world.leaf + dt / LEAF_SECONDS);
    return true;
  }
  if (world.seconds >= end) return false;
  const before = world.seconds;
  world.seconds = still ? end : Math.min(end, before + dt);
  for (let n = 0; n < poem.length && !still; n++) {
    const { char, tile, leaves, lands } = poem[n];
    if (tile >= 0 && tile < world.tiles.length && leaves > before && leaves <= world.seconds) world.tiles[tile].height = 1.2;
    if (lands > before && lands <= world.seconds && char !== ' ') world.events.push({ what: tile < 0 ? 'sign' : 'print', n });
  }
  if (world.seconds >= end) world.events.push({ what: 'stands' });
  return true;
}

/** A finger that stays on the key takes out one letter after another. */
function stepFingers(world: World, dt: number) {
  'worklet';
  let busy = false;
  for (const finger of world.fingers) {
    if (finger.key !== ERASE) continue;
    finger.held += dt;
    busy = true;
    if (finger.held < 0.55) continue;
    finger.held = 0.43;
    finger.repeats = true;
    world.events.push({ what: 'key', n: ERASE });
  }
  return busy;
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  let busy = stepFingers(world, dt);
  for (let cell = 0; cell < world.tiles.length; cell++) busy = stepTile(world, world.tiles[cell], cell, dt) || busy;
  for (let key = 0; key < world.keys.length; key++) busy = stepKey(world, world.keys[key], key, dt) || busy;
  busy = stepLeaf(world, dt) || busy;
  if (world.shake > 0) {
    world.shake = Math.max(0, world.shake - dt / 0.42);
    busy = true;
  }
  world.busy = busy;
}
