import { approach } from '@/kit/numbers/motion';
import { smoothstep } from '@/kit/numbers/random';
import type { Vec } from '../../shared/solids/turns';
import type { Tile } from './tiles';

/** Parts of a tile that she leans out. */
const LEANS = 0.3;

/**
 * A ladybird who lives on the cube. She sets foot only on tiles of her own colour, is carried by the one she stands on, and waits at the
 * edge where the next one belongs.
 */
export type Bug = {
  colour: number;
  tile: number;
  /** The tile she goes to, and how far she has come: `over` an edge of the cube, or across a seam. */
  to: number;
  way: number;
  over: boolean;
  heading: Vec;
  waits: number;
  /** How far she leans out to where the next one belongs, from 0 to 1, and how far she wants to; below 0 she has still to look around. */
  out: number;
  leans: number;
  /** Whether there is nowhere to go. */
  rests: boolean;
  /** From 0, folded, to 1: she lifts off when it gets too wild. */
  wings: number;
};

export const newBug = (tiles: readonly Tile[], colour: number): Bug => {
  'worklet';
  const up = tiles.findIndex((one) => one.colour === colour && one.looks[1] === -1);
  const tile = up < 0 ? tiles.findIndex((one) => one.colour === colour) : up;
  return { colour, tile, to: -1, way: 0, over: false, heading: [0, 0, 1], waits: 0.6, out: 0, leans: -1, rests: false, wings: 0 };
};

const same = (a: readonly number[], b: readonly number[]) => {
  'worklet';
  return a[0] === b[0] && a[1] === b[1] && a[2] === b[2];
};

/** A way along her tile, of four. */
function wayOf({ looks }: Tile, n: number): Vec {
  'worklet';
  const axis = looks[0] ? 0 : looks[1] ? 1 : 2;
  const way: Vec = [0, 0, 0];
  way[(axis + 1 + (n % 2)) % 3] = n < 2 ? 1 : -1;
  return way;
}

/** The tile that lies next that way, on the same side or around an edge. */
function nextTo(tiles: readonly Tile[], here: Tile, way: Vec, count: number) {
  'worklet';
  const at = here.at.map((place, i) => place + 2 * way[i]);
  const over = at.some((place) => Math.abs(place) > count - 1);
  const next = tiles.findIndex((tile) =>
    over ? same(tile.at, here.at) && same(tile.looks, way) : same(tile.at, at) && same(tile.looks, here.looks),
  );
  return { next, over };
}

/** The side that has most of her colour: there the others belong. */
function homeOf(tiles: readonly Tile[], colour: number) {
  'worklet';
  const many = [0, 0, 0, 0, 0, 0];
  let best = 0;
  for (const { looks, colour: its } of tiles) {
    if (its !== colour) continue;
    const side = looks[0] ? 0.5 + looks[0] / 2 : looks[1] ? 2.5 + looks[1] / 2 : 4.5 + looks[2] / 2;
    many[side]++;
    if (many[side] > many[best]) best = side;
  }
  return best;
}

/** The first step of her way, over tiles of her colour, to the nearest place where one is missing. */
function plan(bug: Bug, tiles: readonly Tile[], count: number) {
  'worklet';
  const home = homeOf(tiles, bug.colour);
  const axis = Math.floor(home / 2);
  const side = home % 2 ? 1 : -1;
  const line = [bug.tile];
  const first = [-1];
  for (let n = 0; n < line.length; n++) {
    const here = tiles[line[n]];
    for (let turn = 0; turn < 4; turn++) {
      const way = wayOf(here, turn);
      const { next, over } = nextTo(tiles, here, way, count);
      const alike = tiles[next].colour === bug.colour;
      if (!alike && !over && here.looks[axis] === side) {
        if (first[n] < 0) bug.heading = way;
        return { step: first[n], found: true };
      }
      if (!alike || line.includes(next)) continue;
      line.push(next);
      first.push(first[n] < 0 ? turn : first[n]);
    }
  }
  return { step: -1, found: false };
}

/** `wild` is how quickly she is being turned. Tells whether she has just set out across an edge at which she had waited. */
export function stepBug(bug: Bug, tiles: readonly Tile[], count: number, turning: boolean, wild: number, dt: number) {
  'worklet';
  const flies = wild > 7;
  bug.wings += ((flies ? 1 : 0) - bug.wings) * (1 - Math.exp(-dt / (flies ? 0.04 : 0.35)));
  if (bug.wings < 0.01) bug.wings = 0;
  bug.rests = false;
  if (turning) {
    // she holds on, or hurries back to where she came from
    bug.way = Math.max(0, bug.way - 4 * dt);
    if (bug.way === 0) bug.to = -1;
    bug.waits = 0.25;
    bug.leans = -1;
    return false;
  }
  if (bug.to >= 0) {
    bug.way += dt / 0.8;
    if (bug.way < 1) return false;
    if (bug.over) bug.heading = tiles[bug.tile].looks.map((way) => 0 - way) as Vec;
    bug.tile = bug.to;
    bug.to = -1;
    bug.way = 0;
    bug.waits = 0.15;
    return false;
  }
  if (bug.waits > 0) {
    bug.waits -= dt;
    return false;
  }
  if (bug.leans >= 0) {
    bug.out = approach(bug.out, bug.leans, dt, 0.25);
    bug.rests = bug.out === bug.leans && bug.wings === 0;
    return false;
  }
  // what she has waited for has come: across
  const waited = bug.out > 0.5 ? nextTo(tiles, tiles[bug.tile], bug.heading, count) : undefined;
  if (waited && !waited.over && tiles[waited.next].colour === bug.colour) {
    bug.to = waited.next;
    bug.over = false;
    bug.way = LEANS * bug.out;
    bug.out = 0;
    return true;
  }
  const { step, found } = plan(bug, tiles, count);
  if (step < 0) {
    bug.leans = found ? 1 : 0; // there, or nowhere to go
    return false;
  }
  const way = wayOf(tiles[bug.tile], step);
  const { next, over } = nextTo(tiles, tiles[bug.tile], way, count);
  bug.heading = way;
  bug.to = next;
  bug.over = over;
  bug.way = 0;
  bug.out = 0;
  return false;
}

/** Where she stands, which way is up for her, and where she looks, as a cube sees it whose layers are home. */
export function bugAt({ tile, to, way, over, heading, wings, out }: Bug, tiles: readonly Tile[], count: number) {
  'worklet';
  const { at, looks } = tiles[tile];
  const up: Vec = [looks[0], looks[1], looks[2]];
  const point: Vec = [0, 0, 0];
  const ahead: Vec = [...heading];
  const bend = to >= 0 && over ? smoothstep(0.38, 0.62, way) : 0;
  for (let i = 0; i < 3; i++) {
    const middle = at[i] / count + (looks[i] * 1) / count;
    const gone = to < 0 ? LEANS * out : over ? Math.min(way, 0.5) : way;
    const down = over && to >= 0 ? Math.max(0, way - 0.5) : 0;
    point[i] = middle + (2 / count) * (heading[i] * gone - looks[i] * down);
    up[i] = looks[i] * (1 - bend) + heading[i] * bend;
    ahead[i] = heading[i] * (1 - bend) - looks[i] * bend;
  }
  const long = Math.sqrt(up[0] ** 2 + up[1] ** 2 + up[2] ** 2);
  for (let i = 0; i < 3; i++) {
    up[i] /= long;
    ahead[i] /= long;
    point[i] += up[i] * 0.3 * wings;
  }
  return { point, up, ahead };
}
