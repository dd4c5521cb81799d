import type { SkImage } from '@shopify/react-native-skia';
import type { Line, Pen } from '../../shared/strokes/line';
import { WIDE } from './board';
import type { Gait } from './guests';
import type { Tool } from './marks';
import type { Places } from './places';

export type BoardEvent =
  | { what: 'took'; tool: Tool }
  | {
      what: 'down';
      tool: Tool;
      /** The newest wipe that can no longer be pushed back. */
      gone: number;
    }
  /** How fast a magnet goes, in units a second. */
  | { what: 'drawing'; tool: Tool; pace: number }
  | {
      what: 'part';
      id: number;
      tool: Tool;
      points: number[];
      more: boolean;
      /** Whether the hand still draws on. */
      grows: boolean;
    }
  | { what: 'gripped' }
  /** How fast the slide goes, in boards a second, and whether it has something to wipe. */
  | { what: 'sliding'; pace: number }
  /** Somebody goes before the slide. */
  | { what: 'step' }
  | { what: 'end' }
  /** It was let go: from where it has wiped to where it stands. */
  | { what: 'slid'; from: number; at: number }
  | { what: 'cleared'; from: number; gone: number }
  | { what: 'home' }
  /** A step back: by a button, or by two fingers, who may not have meant it. */
  | { what: 'back'; fingers: boolean };

/** A part of a line that the picture of the board does not have yet. */
export type Part = {
  id: number;
  tool: Tool;
  points: number[];
  /** When each point came, in the board's seconds. */
  born: number[];
  /** What a magnet has left, once it stands. */
  hairs?: number[];
};

export type Hand = { id: number; x: number; y: number } & (
  | { does: 'draw'; tool: Tool; line: Line; born: number[]; trail: number[]; parts: number; told: number; began: number; dust: number }
  | { does: 'slide'; grip: number; told: number; steps: number; ended: boolean }
);

/** A filing on its way to the magnet. */
export type Filing = { x: number; y: number; toX: number; toY: number; age: number; lasts: number };

export type Board = {
  places: Places;
  /** The user wants little motion. */
  still: boolean;
  seconds: number;
  tool: Tool;
  pressure?: number;
  fingers: number[];
  /** Two fingers came down together, which means a step back. */
  two?: { id: number; x: number; y: number }[];
  hand?: Hand;
  /** Finished strokes, without a wipe that can still be pushed back. */
  picture?: SkImage;
  fresh: Part[];
  parts: number;
  /** Where the slide stands, and from where it wipes, as shares of the board. */
  slide: {
    at: number;
    from: number;
    /** It runs after the slide: between the two, the dust still sinks. */
    tail: number;
    /** Where it glides by itself. */
    home?: number;
  };
  /** Wiped for good, until the picture knows. */
  gone?: { id: number; from: number; to: number };
  wipes: number;
  filings: Filing[];
  /** How far each tool is out of its place, from 0 to 1, and where it was last held. */
  held: { tool: Tool; x: number; y: number; out: number };
  guest?: Companion;
  /** Whether the magnet lies there: it comes when somebody wants it. */
  magnetic: boolean;
  /** How much of it can be seen, from 0 to 1. */
  magnet: number;
  /** Seconds for which somebody still shivers. */
  shiver: number;
  chance: number;
  events: BoardEvent[];
};

/** Somebody on the board, in units: hair stands away from here. */
export type Companion = {
  x: number;
  y: number;
  /** Whoever is content does not let itself be wiped, and goes before the slide: how, where it begins on the left, and its middle. */
  goes?: { gait: Gait; from: number; middle: number };
};

export const PENS: Readonly<Record<Tool, Pen>> = {
  pen: { gap: 2.4, slow: 4.8, quick: 3.2, quickSpeed: 800 },
  magnet: { gap: 4, slow: 8, quick: 8, quickSpeed: 800 },
};

/** Seconds after which the opening board tries out how to draw a line, and those after which it has. */
export const TRIES = [0.1, 0.16] as const;

/** Units between two steps of somebody who goes. */
export const STRIDE = 26;

/** Seconds in which dust has come up whole. */
export const RISES = 0.22;

type Begins = { tool: Tool; slide: number; pulls: number };

export function newBoard(places: Places, { tool, slide, pulls }: Begins, still: boolean): Board {
  return {
    places,
    still,
    seconds: 0,
    tool,
    fingers: [],
    fresh: [],
    parts: 0,
    slide: { at: slide, from: slide, tail: slide },
    wipes: 0,
    filings: [],
    held: { tool, x: places.pen.x, y: places.pen.y, out: 0 },
    magnetic: pulls > 0 || tool === 'magnet',
    magnet: pulls > 0 || tool === 'magnet' ? 1 : 0,
    shiver: 0,
    chance: 1,
    events: [],
  };
}

/** What the slide has wiped does not come back when it is pushed back. */
export function seal(board: Board, to: number) {
  'worklet';
  const { gone, slide } = board;
  board.gone = { id: ++board.wipes, from: Math.min(slide.from, gone?.from ?? 1), to: Math.max(to, gone?.to ?? 0) };
}

/** How far somebody has gone before the slide: nobody goes until it has come up to them. */
export function wayGone({ slide, guest, gone }: Board) {
  'worklet';
  if (!guest?.goes || gone) return 0;
  return Math.max(0, slide.at * WIDE - Math.max(slide.from * WIDE, guest.goes.from));
}

/** What the app tells the board: a picture of what is finished, and which parts it has. */
export type Laid = { picture: SkImage; known: number; gone: number; guest?: Companion };

export function lay(board: Board, { picture, known, gone, guest }: Laid) {
  'worklet';
  board.picture?.dispose();
  board.picture = picture;
  board.fresh = board.fresh.filter(({ id }) => id > known);
  if (board.gone && board.gone.id <= gone) board.gone = undefined;
  board.guest = guest;
  board.magnetic ||= guest !== undefined;
}

export function letGo(board: Board) {
  'worklet';
  board.picture?.dispose();
  board.picture = undefined;
}
