import type { PuzzleSpot } from '../../shared/puzzle/PuzzleGame';
import { toRoom } from '../../shared/solids/turns';
import { type Cells, colourOf, placeAt } from './cube';
import { colourName } from './game';
import { type CubePlace, REST_POSE, seen, type View } from './places';
import type { Turn } from './tiles';

/** What one can do with a cube without seeing it: turn a layer, or the whole cube by a quarter around a way of the room. */
export type Doing = { turn: Turn } | { look: { axis: number; quarters: number } };

const PLACES = [
  ['left', 'right'],
  ['top', 'bottom'],
  ['back', 'front'],
];
/** Around each way layers are columns, rows, or lie one behind the other. */
const SORTS = ['column', 'row', 'layer'];
const WAYS = [
  ['down', 'up'],
  ['to the left', 'to the right'],
  ['anticlockwise', 'clockwise'],
];

function layerName(axis: number, layer: number, count: number) {
  if (layer === 0) return PLACES[axis][0];
  if (layer === count - 1) return PLACES[axis][1];
  return count === 3 ? 'middle' : `second from the ${PLACES[axis][layer === 1 ? 0 : 1]}`;
}

/** What a turn that is meant as one sees it is for the cube, however it lies. */
export function asItLies(view: View, { axis, layer, quarters }: Turn, count: number): Turn {
  const own = view.findIndex((way) => Math.abs(way) === axis + 1);
  const sign = Math.sign(view[own]);
  return { axis: own, layer: sign > 0 ? layer : count - 1 - layer, quarters: sign * quarters };
}

/** The colours of a side that one sees, row by row from its upper left. */
function sideSeen(view: View, cells: Cells, count: number, right: readonly number[], down: readonly number[], out: readonly number[]) {
  const lies = (way: readonly number[]) => view.map((to) => Math.sign(to) * way[Math.abs(to) - 1] + 0);
  const rows = Array.from({ length: count }, (_, row) =>
    Array.from({ length: count }, (_, column) => {
      const [x, y] = [2 * column - count + 1, 2 * row - count + 1];
      const at = lies(right.map((_, i) => x * right[i] + y * down[i] + (count - 1) * out[i]));
      return colourName(colourOf(count, cells[placeAt(count, at, lies(out))]));
    }),
  );
  if (new Set(rows.flat()).size === 1) return `all ${rows[0][0]}`;
  return rows.map((row) => (new Set(row).size === 1 && count > 1 ? `all ${row[0]}` : row.join(', '))).join('; ');
}

export function spotsOf(place: CubePlace, view: View, cells: Cells, count: number) {
  const { x, y, size } = place;
  const spotAt = (point: readonly number[], width: number) => {
    const [sx, sy] = seen(toRoom(REST_POSE, point), size);
    return { x: x + sx, y: y + sy, width };
  };
  const spots: PuzzleSpot[] = [
    { label: `Top: ${sideSeen(view, cells, count, [1, 0, 0], [0, 0, 1], [0, -1, 0])}`, reads: true, ...spotAt([0, -1, 0], 0.8 * size) },
    { label: `Front: ${sideSeen(view, cells, count, [1, 0, 0], [0, 1, 0], [0, 0, 1])}`, reads: true, ...spotAt([0, 0, 1], 0.8 * size) },
    {
      label: `Right side: ${sideSeen(view, cells, count, [0, 0, -1], [0, 1, 0], [1, 0, 0])}`,
      reads: true,
      ...spotAt([1, 0, 0], 0.8 * size),
    },
  ];
  const doings: (Doing | undefined)[] = [undefined, undefined, undefined];
  const width = (1.5 * size) / count;
  // Beside the edges between which a layer lies, so that none hides another.
  const edges = [
    [
      [0, -1.15, -1.15],
      [0, 1.15, 1.15],
    ],
    [
      [-1.15, 0, 1.15],
      [1.15, 0, -1.15],
    ],
    [
      [-1.15, -1.15, 0],
      [1.15, 1.15, 0],
    ],
  ];
  for (const axis of [1, 0, 2])
    for (let layer = 0; layer < count; layer++)
      for (const quarters of [-1, 1]) {
        const point = [...edges[axis][quarters > 0 ? 1 : 0]];
        point[axis] = (2 * layer - count + 1) / count;
        spots.push({
          label: `Turn the ${layerName(axis, layer, count)} ${SORTS[axis]} ${WAYS[axis][quarters > 0 ? 1 : 0]}`,
          ...spotAt(point, width),
        });
        doings.push({ turn: asItLies(view, { axis, layer, quarters }, count) });
      }
  for (const [label, axis, quarters, side] of [
    ['Turn the whole cube to the right', 1, 1, 1],
    ['Tip the whole cube towards you', 0, -1, -1],
  ] as const) {
    spots.push({ label, x: x + 1.7 * side * size, y: y + 1.5 * size, width: 0.5 * size });
    doings.push({ look: { axis, quarters } });
  }
  return { spots, doings };
}
