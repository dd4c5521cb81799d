import type { Colour } from '@/kit/numbers/colour';
import type { Shape } from './shapes';

/** The glass stands on (0, 0), and is so wide. Its height comes from the room. */
export const WIDE = 290;

/**
 * What a glass wants. A `plain` one breaks where it is struck. `edge` only rings, and bursts into dice at its rim. `singing` swings up
 * until it bursts, stroked or struck. `cut` falls along the lines that are drawn through it. `breath` has old air inside. `all` is put
 * together from the ten before it.
 */
export type Kind = 'plain' | 'edge' | 'singing' | 'cut' | 'breath' | 'all';

export type Pane = {
  /** Its corners, as parts of its width and height. */
  corners: Shape;
  kind: Kind;
  /** A second one stands behind it, and a fly between them. */
  behind?: Colour;
  /** What the second one wants; left out, it is plain. */
  next?: Kind;
  /** So many blows only bruise it, more if they are light. */
  holds: number;
  /** A larger number keeps each blow's cracks shorter. */
  tough: number;
  thick: number;
  colour: Colour;
  /** How a screen reader calls it. */
  name: string;
};

const corners = (points: [number, number][]): Shape => points.flat();
const arc = (from: number, to: number, steps: number, rx: number, ry: number, y: number) =>
  Array.from({ length: steps + 1 }, (_, i): [number, number] => {
    const turn = (from + ((to - from) * i) / steps) * Math.PI;
    return [rx * Math.cos(turn), y - ry * Math.sin(turn)];
  });

const window = corners([
  [-0.5, 1],
  [0.5, 1],
  [0.5, 0],
  [-0.5, 0],
]);
const arched = corners([...arc(1, 2, 18, 0.5, 0.34, 0.66), [0.5, 0], [-0.5, 0]]);
const gable = corners([
  [-0.5, 0.68],
  [0, 1],
  [0.5, 0.68],
  [0.5, 0],
  [-0.5, 0],
]);
const round = corners([...arc(0.72, 2.28, 26, 0.5, 0.4, 0.6), [0.2, 0], [-0.2, 0]]);
const crystal = corners([
  [-0.3, 1],
  [0.3, 1],
  [0.5, 0.74],
  [0.5, 0.2],
  [0.34, 0],
  [-0.34, 0],
  [-0.5, 0.2],
  [-0.5, 0.74],
]);

/**
 * From a thin window to a green block that takes twelve blows. The second eleven hide one demand behind another. Neighbours have colours
 * that mix well.
 */
export const PANES: readonly Pane[] = [
  { name: 'a thin window', corners: window, kind: 'plain', holds: 0, tough: 0.8, thick: 4, colour: [134, 220, 216] },
  {
    name: 'a double window',
    corners: arched,
    kind: 'plain',
    behind: [222, 232, 128],
    holds: 0,
    tough: 0.9,
    thick: 4,
    colour: [156, 232, 178],
  },
  { name: 'safety glass', corners: gable, kind: 'edge', holds: 0, tough: 1, thick: 6, colour: [236, 226, 120] },
  { name: 'a singing glass', corners: round, kind: 'singing', holds: 0, tough: 1, thick: 4, colour: [250, 206, 124] },
  { name: 'thick glass', corners: crystal, kind: 'plain', holds: 2, tough: 1.2, thick: 7, colour: [250, 180, 130] },
  { name: 'mirror glass', corners: window, kind: 'cut', holds: 0, tough: 1, thick: 6, colour: [244, 146, 130] },
  {
    name: 'a tall window',
    corners: arched,
    kind: 'plain',
    behind: [190, 200, 252],
    holds: 1,
    tough: 1.1,
    thick: 6,
    colour: [246, 164, 184],
  },
  { name: 'a round mirror', corners: round, kind: 'cut', holds: 0, tough: 1, thick: 7, colour: [226, 204, 250] },
  { name: 'safety glass', corners: crystal, kind: 'edge', holds: 0, tough: 1, thick: 8, colour: [176, 222, 250] },
  { name: 'a green block', corners: crystal, kind: 'breath', holds: 6, tough: 1.7, thick: 10, colour: [96, 200, 140] },
  { name: 'a window made of all ten', corners: window, kind: 'all', holds: 0, tough: 0.8, thick: 5, colour: [134, 220, 216] },
  {
    name: 'a window before a singing glass',
    corners: gable,
    kind: 'plain',
    behind: [250, 206, 124],
    next: 'singing',
    holds: 0,
    tough: 0.8,
    thick: 4,
    colour: [150, 226, 206],
  },
  { name: 'a pointed mirror', corners: gable, kind: 'cut', holds: 0, tough: 1, thick: 6, colour: [156, 232, 178] },
  {
    name: 'safety glass before a singing one',
    corners: arched,
    kind: 'edge',
    behind: [244, 146, 130],
    next: 'singing',
    holds: 0,
    tough: 1,
    thick: 5,
    colour: [222, 232, 128],
  },
  { name: 'an old window', corners: window, kind: 'breath', holds: 3, tough: 1.3, thick: 8, colour: [236, 226, 120] },
  {
    name: 'a singing glass before safety glass',
    corners: crystal,
    kind: 'singing',
    behind: [190, 200, 252],
    next: 'edge',
    holds: 0,
    tough: 1,
    thick: 5,
    colour: [250, 190, 124],
  },
  { name: 'a cut crystal', corners: crystal, kind: 'cut', holds: 0, tough: 1, thick: 8, colour: [250, 180, 130] },
  {
    name: 'thick glass before safety glass',
    corners: window,
    kind: 'plain',
    behind: [226, 204, 250],
    next: 'edge',
    holds: 2,
    tough: 1.2,
    thick: 7,
    colour: [244, 146, 130],
  },
  { name: 'a singing window', corners: arched, kind: 'singing', holds: 0, tough: 1, thick: 5, colour: [246, 164, 184] },
  {
    name: 'two singing glasses',
    corners: round,
    kind: 'singing',
    behind: [176, 222, 250],
    next: 'singing',
    holds: 0,
    tough: 1,
    thick: 5,
    colour: [226, 204, 250],
  },
  { name: 'a round block', corners: round, kind: 'breath', holds: 7, tough: 1.7, thick: 10, colour: [130, 170, 240] },
  { name: 'a window made of all ten', corners: arched, kind: 'all', holds: 0, tough: 0.8, thick: 5, colour: [134, 220, 216] },
];

export const paneOf = (round: number): Pane => {
  'worklet';
  return PANES[round % PANES.length];
};

/** What the pane that stands there wants. */
export const kindOf = ({ round, second }: { round: number; second: boolean }): Kind => {
  'worklet';
  const { kind, next } = paneOf(round);
  return second ? (next ?? 'plain') : kind;
};

export const outlineOf = (round: number, high: number): Shape => {
  'worklet';
  return paneOf(round).corners.map((at, i) => (i % 2 ? -at * high : at * WIDE));
};
