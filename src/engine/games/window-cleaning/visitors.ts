import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import { type Hour, newScene, type Scene } from '../../shared/outdoors/scenery';
import { CAT, DOG, OWL, SQUIRREL } from './animals';
import { DUCK, GULL, PARROT, ROBIN, SPARROW } from './birds';
import { CLEANER, GARDENER, GUARD, NEIGHBOUR } from './people';

/** Somebody outside, standing on the ledge at (0, 0). The head turns, the arm (a wing, a paw, a tail) waves. */
export type Creature = {
  body: (scene: Scene) => void;
  head: (scene: Scene) => void;
  arm: (scene: Scene) => void;
  neck: readonly [x: number, y: number];
  shoulder: readonly [x: number, y: number];
  /** How far it waves, in degrees, and how often in a second. */
  wave: number;
  often: number;
  /** How far the head tilts, in degrees. */
  tilt: number;
  behind?: boolean;
  /** How large it is among the others. */
  size?: number;
  comes: 'flies' | 'climbs' | 'walks';
};

const CREATURES = {
  gull: GULL,
  robin: ROBIN,
  sparrow: SPARROW,
  parrot: PARROT,
  duck: DUCK,
  owl: OWL,
  squirrel: SQUIRREL,
  cat: CAT,
  dog: DOG,
  neighbour: NEIGHBOUR,
  guard: GUARD,
  gardener: GARDENER,
  cleaner: CLEANER,
} satisfies Record<string, Creature>;

export type VisitorName = keyof typeof CREATURES;

export type Visitor = Omit<Creature, 'body' | 'head' | 'arm'> & { body: Still; head: Still; arm: Still };

export function paintVisitor(name: VisitorName, hour: Hour): Visitor {
  const creature: Creature = CREATURES[name];
  const paint = (part: (scene: Scene) => void) =>
    paintStill([-96, -166, 192, 172], (canvas) => part(newScene(canvas, hour, 3, 0.45).scene), 2.4);
  return { ...creature, body: paint(creature.body), head: paint(creature.head), arm: paint(creature.arm) };
}

/** Seconds until it is there, and for how long it waves. */
const COMING = 1.1;
const WAVING = 4.5;

function drawPart(canvas: SkCanvas, part: Still, [x, y]: readonly [number, number], turn: number, paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.rotate(turn, x, y);
  drawStill(canvas, part, paint);
  canvas.restore();
}

/** Its feet are at (0, 0). `since` it set out, and `greeted` since it was last greeted; both in seconds. */
export function drawVisitor(canvas: SkCanvas, visitor: Visitor, since: number, greeted: number, still: boolean, paint: SkPaint) {
  'worklet';
  if (since <= 0) return;
  const { comes, wave, often, tilt, behind, size = 1 } = visitor;
  const there = smoothstep(0, COMING, since);
  const away = 1 - there;
  const active = Math.min(since - COMING, greeted);
  const lively = active < 0 || still ? 0 : smoothstep(WAVING, WAVING - 1.4, active) * smoothstep(0, 0.25, active);
  const hop = greeted < 0.5 && !still ? Math.sin(greeted * 2 * Math.PI) ** 2 * 7 : 0;
  canvas.save();
  if (still) paint.setAlphaf(there);
  else if (comes === 'flies') canvas.translate(210 * away, -150 * away * away - 20 * Math.sin(Math.PI * there));
  else if (comes === 'climbs') canvas.translate(0, 170 * away);
  else canvas.translate(230 * away, 3 * Math.abs(Math.sin(9 * there)) * (away > 0 ? 1 : 0));
  canvas.translate(0, -hop);
  canvas.scale(size, size);
  const flutter = comes === 'flies' && away > 0.01 && !still ? 46 * Math.sin(since * 26) - 20 : 0;
  const arm = wave * lively * (0.7 + Math.sin(active * often * 2 * Math.PI)) + flutter;
  if (behind) drawPart(canvas, visitor.arm, visitor.shoulder, arm, paint);
  drawStill(canvas, visitor.body, paint);
  drawPart(canvas, visitor.head, visitor.neck, tilt * lively * Math.sin(active * 2.3), paint);
  if (!behind) drawPart(canvas, visitor.arm, visitor.shoulder, arm, paint);
  canvas.restore();
  paint.setAlphaf(1);
}

export function freeVisitor({ body, head, arm }: Visitor) {
  'worklet';
  for (const { image } of [body, head, arm]) image.dispose();
}
