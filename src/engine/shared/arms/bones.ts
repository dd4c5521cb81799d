import { clamp } from '@/kit/numbers/random';
import { type Pose, WRIST } from './sheet';

/** Where the middle of a hand is, where its arm comes out from behind something, and how long it is when stretched. All in points. */
export type Reach = {
  x: number;
  y: number;
  from: { x: number; y: number };
  long: number;
  pose: Pose;
  /** To which side its elbow goes: 1 is right. If it is left out, to the side where there is room: towards where the arm comes out. */
  side?: number;
};

/** One place along a sleeve: its direction, how far from the cuff it is, how wide the sleeve is there, and how much of that is seen. */
type Place = { x: number; y: number; tx: number; ty: number; at: number; wide: number; part: number };
export type Bones = {
  way: Place[];
  /** Of the hand, in degrees. */
  turn: number;
};

/** Of an arm, in parts of its length. */
const FOREARM = 0.46;
const MOST_BENT = 0.62;
const MOST_TURNED = 0.55;
/** So far around the elbow the sleeve is round, and so far apart its places are, in parts of a hand. */
const ROUND = 70;
const STEP = 64;
/** How much wider it is at the shoulder. */
const WIDER = 0.3;

/**
 * Where wrist, elbow and shoulder are when a hand reaches somewhere. Half stretched, its elbow goes out to its side; what is near is reached
 * with the forearm alone, and the rest stays out of sight.
 */
export function bonesOf({ x, y, from, long, pose, ...reach }: Reach, size: number): Bones {
  'worklet';
  const side = reach.side ?? clamp((4 * (from.x - x)) / long, -1, 1);
  const down = pose === 'up' ? 1 : -1;
  const [awayX, awayY] = [from.x - x, down * (from.y - y)];
  const away = Math.max(1, Math.hypot(awayX, awayY) - WRIST * size);
  const forearm = Math.min(FOREARM * long, away);
  const stretched = clamp((away - forearm) / (long - FOREARM * long), 0, 1);
  const lean = Math.atan2(awayX, awayY) + side * MOST_BENT * Math.sin(Math.PI * stretched);
  // The wrist gives way, so that what is held stays nearly upright.
  const hand = clamp(0.7 * lean, -MOST_TURNED, MOST_TURNED);
  const [handX, handY] = [Math.sin(hand), down * Math.cos(hand)];
  const [wristX, wristY] = [x + WRIST * size * handX, y + WRIST * size * handY];
  const [ax, ay] = [Math.sin(lean), down * Math.cos(lean)];
  const [elbowX, elbowY] = [wristX + forearm * ax, wristY + forearm * ay];
  const upper = Math.hypot(from.x - elbowX, from.y - elbowY);
  const [bx, by] = upper > 0.5 * ROUND * size ? [(from.x - elbowX) / upper, (from.y - elbowY) / upper] : [ax, ay];

  const way: Place[] = [];
  let at = 0;
  const add = (px: number, py: number, tx: number, ty: number, part = 1) => {
    const before = way[way.length - 1];
    if (before) at += Math.hypot(px - before.x, py - before.y);
    way.push({ x: px, y: py, tx, ty, at, wide: 1 + WIDER * Math.min(1, at / long), part });
  };
  /** Straight on from the last place, that one left out. */
  const goTo = (px: number, py: number, tx: number, ty: number) => {
    const { x: fromX, y: fromY } = way[way.length - 1];
    const steps = Math.max(1, Math.ceil(Math.hypot(px - fromX, py - fromY) / (STEP * size)));
    for (let n = 1; n <= steps; n++) add(fromX + (n / steps) * (px - fromX), fromY + (n / steps) * (py - fromY), tx, ty);
  };
  // From the hand's direction into the forearm's, around the elbow, and on.
  add(wristX, wristY, 0.5 * (handX + ax), 0.5 * (handY + ay));
  const round = Math.min(ROUND * size, 0.5 * upper, 0.45 * forearm);
  // An elbow that would just be seen stays behind.
  if (round > 0.5 * ROUND * size) {
    goTo(elbowX - round * ax, elbowY - round * ay, ax, ay);
    for (let n = 1; n <= 7; n++) {
      const t = n / 7;
      const [p, q] = [(1 - t) * (1 - t), t * t];
      const [tx, ty] = [(1 - t) * ax + t * bx, (1 - t) * ay + t * by];
      const span = Math.hypot(tx, ty) || 1;
      add(elbowX - p * round * ax + q * round * bx, elbowY - p * round * ay + q * round * by, tx / span, ty / span);
    }
  }
  // On to where it comes out: from the elbow, or straight from the hand if the elbow is out of sight.
  const last = way[way.length - 1];
  const rest = Math.hypot(from.x - last.x, from.y - last.y);
  const [onX, onY] = way.length > 1 || rest < 1 ? [bx, by] : [(from.x - last.x) / rest, (from.y - last.y) / rest];
  goTo(from.x, from.y, onX, onY);
  // There it bends down, out of sight.
  for (let n = 1; n <= 3; n++) {
    const on = n / 3;
    add(from.x + 16 * size * on * onX, from.y + 16 * size * on * onY, onX, onY, Math.max(0.05, Math.sqrt(1 - on * on)));
  }
  return { way, turn: (-down * hand * 180) / Math.PI };
}
