import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPicture,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { fill, newPaint } from '@/kit/canvas/brush';
import { paintStill, record } from '@/kit/canvas/still';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { EAR, PART, TAIL, type Tuft } from './fur';
import type { Coat } from './looks';
import type { World } from './world';

/** A tuft's picture: its root is in the middle of the top, so far from the edges. */
const CELL = { width: 56, height: 66, x: 28, y: 3, long: 62, detail: 1.5 } as const;
const KINDS = { soft: 0, fine: 1, wet: 2, mud: 3 } as const;
/** So much of a cell is hair: hundreds overlap, and each empty edge would be painted too. */
const WIDE = [56, 46, 40, 40] as const;
/** Hundreds of tufts lie over each other, and nobody sees between two sizes of a picture. */
const QUICK = { filter: FilterMode.Linear, mipmap: MipmapMode.Nearest };
/** Radians in a second: slower than this, nobody sees his hair follow his face a frame later. */
const SLOW = 1.5;
/** His chest is seen between the chin and the foam. */
const BARE = { from: 74, to: 134 } as const;

/** Which picture a tuft is now, how long it is, and how far it stands off. */
type Shape = { kind: number; long: number; lift: number };

export type Brush = {
  image: SkImage;
  kinds: SkHostRect[];
  places: SkRSXform[];
  shades: SkColor[];
  shapes: Shape[];
  sprites: SkHostRect[];
  to: SkRSXform[];
  colours: SkColor[];
  paint: SkPaint;
  /** Where the tufts of each part begin and end in the coat. */
  spans: (readonly [from: number, to: number])[];
  /** Each part as it was drawn last: while he holds still, every second frame shows it again. */
  drawn: (SkPicture | undefined)[];
  /** Counts frames. In ten of them colours and shapes are worked out anew for every tuft, and in a world's first one for all at once. */
  turn: number;
};

function hair(canvas: SkCanvas, x: number, y: number, tipX: number, tipY: number, wide: number, grey: number, alpha: number) {
  const bend = (tipX - x) * 0.25;
  const path = Skia.PathBuilder.Make()
    .moveTo(x - wide / 2, y)
    .quadTo(x - wide / 2 + bend, (y + tipY) / 2, tipX, tipY)
    .quadTo(x + wide / 2 + bend, (y + tipY) / 2, x + wide / 2, y)
    .close()
    .detach();
  const tone = Math.round(255 * clamp(grey, 0, 1));
  canvas.drawPath(path, fill([tone, tone, tone], alpha));
}

function paintTuft(canvas: SkCanvas, kind: number) {
  const wet = kind === KINDS.wet;
  const spread = kind === KINDS.mud ? 0.75 : kind === KINDS.soft ? 1.4 : 1.15;
  for (let i = 0; i < 46; i++) {
    const side = ((i * 0.618) % 1) * 2 - 1;
    const late = i / 46;
    const own = hash01(i + 50 * kind);
    if (wet) {
      // three locks, each round and shining along its middle
      const lock = [-1, 1, 0][Math.floor(3 * late)];
      const long = [0.8, 0.9, 1][Math.floor(3 * late)];
      const grey = 0.7 + 0.32 * Math.exp(-(((side + 0.25) / 0.36) ** 2)) - 0.1 * own;
      hair(canvas, 9 * lock + 6.5 * side, -2, 10.5 * lock + 1.6 * side, CELL.long * (long - 0.16 * Math.abs(side)), 3, grey, 0.92);
    } else {
      const tip = CELL.long * (0.62 + 0.38 * own) * (1 - 0.22 * side * side);
      const grey = lerp(0.7, 1.02, late) - 0.1 * hash01(i + 7);
      hair(canvas, 15 * side, -2, 15 * side * spread + 8 * (own - 0.5), tip, 3.4 - late, grey, 0.9);
    }
  }
  // its root melts into what lies above
  const fade = newPaint(BlendMode.DstIn);
  const inks = [0, 1, 1].map((alpha) => Float32Array.of(1, 1, 1, alpha));
  fade.setShader(Skia.Shader.MakeLinearGradient({ x: 0, y: -4 }, { x: 0, y: 40 }, inks, [0, 0.55, 1], 0));
  canvas.drawRect(Skia.XYWHRect(-CELL.x, -CELL.y, CELL.width, CELL.height), fade);
}

export function newBrush(tufts: readonly Tuft[]): Brush {
  const count = tufts.length;
  const { width, height, x, y, detail } = CELL;
  const { image } = paintStill(
    [0, 0, 4 * width, height],
    (canvas) => {
      for (let kind = 0; kind < 4; kind++) {
        canvas.saveLayer(undefined, Skia.XYWHRect(kind * width, 0, width, height));
        canvas.translate(kind * width + x, y);
        paintTuft(canvas, kind);
        canvas.restore();
      }
    },
    detail,
  );
  return {
    image,
    kinds: WIDE.map((wide, kind) => Skia.XYWHRect((kind * width + x - wide / 2) * detail, 0, wide * detail, height * detail)),
    places: Array.from({ length: count }, () => Skia.RSXform(0, 0, 0, 0)),
    shades: Array.from({ length: count }, () => Float32Array.of(1, 1, 1, 1)),
    shapes: Array.from({ length: count }, () => ({ kind: 0, long: 0, lift: 0 })),
    sprites: [],
    to: [],
    colours: [],
    paint: newPaint(),
    spans: Object.values(PART).map((part) => {
      const shown = (one: Tuft) => one.part === part && (part !== PART.chest || (one.y > BARE.from && one.y < BARE.to));
      const from = tufts.findIndex(shown);
      return [from, from + tufts.filter(shown).length] as const;
    }),
    drawn: Object.values(PART).map(() => undefined),
    turn: 0,
  };
}

export function freeBrush({ image, drawn }: Brush) {
  'worklet';
  image.dispose();
  for (const picture of drawn) picture?.dispose();
}

const MUD = [0.46, 0.34, 0.265] as const;
/** What is left of a colour in the shade. */
const DEEP = [0.5, 0.37, 0.42] as const;
const LIGHT = [-0.5, -0.62, 0.6] as const;

/** The colour of a tuft: its coat, what lies on it, and the light from the upper left. */
function shade(tuft: Tuft, coat: Coat, colour: SkColor) {
  'worklet';
  const { part, x, y, nx, ny, nz, own, mud, wet, fluff } = tuft;
  let tone = coat.coat;
  if (part === PART.muzzle) tone = coat.muzzle;
  else if (part === PART.left || part === PART.right) tone = coat.ear;
  else if (part === PART.tail) tone = coat.stripe && y > 50 ? coat.stripe : coat.coat;
  else if (coat.face.brows && Math.hypot(Math.abs(x) - 36, y + 44) < 15) tone = coat.face.brows;
  else if (coat.patch && Math.hypot(x - 44, y + 18) < 40 + 8 * own) tone = coat.patch;
  else if (coat.stripe && Math.abs(x) < 12 + 5 * own - 0.08 * y) tone = coat.stripe;

  let light = 0.5 + 0.5 * (nx * LIGHT[0] + ny * LIGHT[1] + nz * LIGHT[2]);
  let open = 1;
  if (part === PART.head || part === PART.crown)
    open = 1 - 0.3 * smoothstep(24, 2, Math.hypot(x / 1.25, y - 44) - 44) * smoothstep(-10, 40, y);
  else if (part === PART.chest) open = 0.42 + 0.4 * smoothstep(92, 150, y);
  else if (part > PART.muzzle && part < PART.chest) {
    open = 0.62 + 0.38 * smoothstep(0, 70, y);
    light = 0.32 + 0.5 * light + (part === PART.left ? 0.08 : -0.06);
  }
  if (part === PART.tail) open = 0.85;
  light = smoothstep(0.02, 1, light) * open + 0.06 * (own - 0.5);
  const dirt = smoothstep(0.3, 0.62, mud) * 0.94;
  const dark = 1 - 0.24 * wet * (1 - dirt);
  for (let i = 0; i < 3; i++) {
    const base = lerp(tone[i] * (1 + 0.05 * fluff), MUD[i] * (0.92 + 0.2 * own), dirt) * dark;
    colour[i] = base * lerp(DEEP[i], 1.07, light) + 0.03 * light * light;
  }
  const most = Math.max(1, colour[0], colour[1], colour[2]);
  for (let i = 0; i < 3; i++) colour[i] = Math.max(0, colour[i] / most);
}

function grow({ part, y, own, wet, mud, fluff, style }: Tuft, coat: Coat, shape: Shape) {
  'worklet';
  // where an ear begins its hair is short: long roots would stand there like a corner
  const root = part === PART.left || part === PART.right ? lerp(0.5, 1, smoothstep(0, 44, y)) : 1;
  const dirt = mud > 0.45;
  shape.kind = dirt ? KINDS.mud : wet > 0.5 ? KINDS.wet : own > 0.5 ? KINDS.soft : KINDS.fine;
  shape.long =
    root *
    (dirt ? 27 : lerp(30, 37, wet)) *
    lerp(1, 1.5 * coat.hair, fluff) *
    lerp(0.85 + 0.3 * own, 0.7 + 0.55 * own, wet) *
    (1 + 1.1 * style * fluff) *
    (part < PART.chest ? 1 : 0.75);
  shape.lift = dirt ? 0.16 : lerp(0.22, 0.04, wet) + fluff * (0.34 + 0.5 * style);
}

/** Puts the tufts of a part where his head and ears are now, and draws them at once. */
export function drawFur(canvas: SkCanvas, world: World, coat: Coat, brush: Brush, which: number) {
  'worklet';
  const { tufts, head, ears, tail, phase, fresh } = world;
  const { places, shades, shapes, kinds, sprites, to: put, colours, image, paint, spans, drawn } = brush;
  const turn = brush.turn + which;
  const quiet = !fresh && phase !== 'shake' && which !== PART.tail && Math.abs(head.vyaw) + Math.abs(head.vpitch) < SLOW;
  const last = drawn[which];
  if (quiet && last && turn % 2) {
    canvas.drawPicture(last);
    return;
  }
  sprites.length = 0;
  put.length = 0;
  colours.length = 0;
  const [cy, sy, cp, sp] = [Math.cos(head.yaw), Math.sin(head.yaw), Math.cos(head.pitch), Math.sin(head.pitch)];
  const [from, to] = spans[which];
  for (let i = from; i < to; i++) {
    const tuft = tufts[i];
    const { part } = tuft;
    const due = fresh || (i + (turn >> 1)) % 5 === 0;
    if (due) {
      shade(tuft, coat, shades[i]);
      grow(tuft, coat, shapes[i]);
    }
    const { kind, long, lift } = shapes[i];
    // his chest hardly moves, and lies in the shade
    if (!due && part === PART.chest) {
      put.push(places[i]);
      colours.push(shades[i]);
      sprites.push(kinds[kind]);
      continue;
    }
    let { x, y, z } = tuft;
    let vx = tuft.fx + lift * tuft.nx;
    let vy = tuft.fy + lift * tuft.ny;
    if (part < PART.left) {
      const vz = tuft.fz + lift * tuft.nz;
      const facing = (tuft.nz * cy - tuft.nx * sy) * cp + tuft.ny * sp;
      if (facing < -0.3) {
        places[i].set(0, 0, 0, 0);
        continue;
      }
      const z1 = z * cy - x * sy;
      const vz1 = vz * cy - vx * sy;
      x = x * cy + z * sy;
      vx = vx * cy + vz * sy;
      z = y;
      y = y * cp - z1 * sp;
      vy = vy * cp - vz1 * sp;
    } else if (part < PART.chest) {
      // an ear hangs, and bends the more the further down
      const side = part === PART.left ? -1 : 1;
      const ear = ears[part - PART.left];
      const v = y / EAR.long;
      const raised = coat.raised[part - PART.left];
      const out = side * (0.2 + raised + ear.turn * (0.7 + 0.5 * v)) - 0.14 * side * v;
      const sin = Math.sin(out);
      const cos = Math.cos(out);
      const across = x;
      const down = y * coat.ears * (1 - 0.12 * ear.perk);
      const root = side * EAR.x * cy + 20 * sy;
      x = root + across * cos + down * sin;
      y = EAR.y - 10 * ear.perk - across * sin + down * cos;
      const aside = vx;
      vx = aside * cos + vy * sin;
      vy = vy * cos - aside * sin;
    }
    if (part === PART.tail) {
      const turn = -0.3 + tail.glad * 0.4 * Math.sin(tail.wag - 0.012 * y) - 0.004 * y;
      const sin = Math.sin(turn);
      const cos = Math.cos(turn);
      const across = x;
      x = TAIL.x + across * cos + y * sin;
      y = TAIL.y + across * sin - y * cos;
      const aside = vx;
      vx = aside * cos + vy * sin;
      vy = aside * sin - vy * cos;
    }
    vx += tuft.bentX;
    vy += tuft.bentY;
    const far = Math.sqrt(vx * vx + vy * vy) || 1;
    const size = (long * clamp(far, 0.6, 1.2)) / (CELL.long * CELL.detail);
    const cos = (size * vy) / far;
    const sin = (-size * vx) / far;
    const ax = (WIDE[kind] / 2) * CELL.detail;
    const ay = (CELL.y + 12) * CELL.detail;
    places[i].set(cos, sin, x - cos * ax + sin * ay, y - sin * ax - cos * ay);
    put.push(places[i]);
    colours.push(shades[i]);
    sprites.push(kinds[kind]);
  }
  last?.dispose();
  drawn[which] = undefined;
  if (!put.length) return;
  if (!quiet) {
    canvas.drawAtlas(image, sprites, put, paint, BlendMode.Modulate, colours, QUICK);
    return;
  }
  const picture = record((hair) => {
    'worklet';
    hair.drawAtlas(image, sprites, put, paint, BlendMode.Modulate, colours, QUICK);
  });
  drawn[which] = picture;
  canvas.drawPicture(picture);
}
