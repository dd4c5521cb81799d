/**
 * A coloured tile: where its small cube stands, in halves of one (a cube of three has -2, 0 and 2), and which way it looks. The ways
 * are those of a whole cube that lies before us: 0 to the right, 1 down, 2 towards us.
 */
export type Tile = { at: number[]; looks: number[]; colour: number };
/** A layer that was turned by so many quarters around a way. */
export type Turn = { axis: number; layer: number; quarters: number };

/** Right, left, below, above, before, behind. */
export const COLOURS: readonly (readonly [number, number, number])[] = [
  [58, 126, 186],
  [98, 166, 104],
  [240, 236, 226],
  [250, 204, 84],
  [226, 74, 58],
  [244, 146, 56],
];

export function newTiles(count: number) {
  'worklet';
  const tiles: Tile[] = [];
  for (let face = 0; face < 6; face++) {
    const axis = Math.floor(face / 2);
    const side = face % 2 ? -1 : 1;
    for (let a = 0; a < count; a++) {
      for (let b = 0; b < count; b++) {
        const at = [0, 0, 0];
        const looks = [0, 0, 0];
        looks[axis] = side;
        at[axis] = side * (count - 1);
        at[(axis + 1) % 3] = 2 * a - count + 1;
        at[(axis + 2) % 3] = 2 * b - count + 1;
        tiles.push({ at, looks, colour: face });
      }
    }
  }
  return tiles;
}

/** Turns a place or a way by so many quarters around an axis. */
export function turnWay(way: number[], axis: number, quarters: number) {
  'worklet';
  const [u, v] = [(axis + 1) % 3, (axis + 2) % 3];
  for (let n = ((quarters % 4) + 4) % 4; n > 0; n--) {
    const before = way[u];
    way[u] = 0 - way[v];
    way[v] = before;
  }
}

export function turnTiles(tiles: Tile[], count: number, { axis, layer, quarters }: Turn) {
  'worklet';
  for (const { at, looks } of tiles) {
    if (at[axis] !== 2 * layer - count + 1) continue;
    turnWay(at, axis, quarters);
    turnWay(looks, axis, quarters);
  }
}

/** Whether each side has a single colour, no matter how the cube lies. */
export function isWhole(tiles: readonly Tile[]) {
  'worklet';
  const colours = [-1, -1, -1, -1, -1, -1];
  for (const { looks, colour } of tiles) {
    const side = looks[0] ? 0.5 + looks[0] / 2 : looks[1] ? 2.5 + looks[1] / 2 : 4.5 + looks[2] / 2;
    if (colours[side] < 0) colours[side] = colour;
    else if (colours[side] !== colour) return false;
  }
  return true;
}

/** Two rows of pictures for the shader, whose layers all turn around the third way: colours, and below them which one it is. */
export function sortTiles(tiles: readonly Tile[], count: number, axis: number, cells: Uint8Array) {
  'worklet';
  const [u, v] = [(axis + 1) % 3, (axis + 2) % 3];
  for (const { at, looks, colour } of tiles) {
    const [x, y, z] = [at[u], at[v], at[axis]].map((place) => (place + count - 1) / 2);
    const [a, b, face] = looks[u]
      ? [y, z, looks[u] > 0 ? 0 : 1]
      : looks[v]
        ? [x, z, looks[v] > 0 ? 2 : 3]
        : [x, y, looks[axis] > 0 ? 4 : 5];
    const cell = 4 * (b * 6 * count + face * count + a);
    const [red, green, blue] = COLOURS[colour];
    cells[cell] = red;
    cells[cell + 1] = green;
    cells[cell + 2] = blue;
    cells[cell + 3] = 255;
    const sign = cell + 24 * count * count;
    cells[sign] = 40 * colour;
    cells[sign + 3] = 255;
  }
}
