import {
  Atlas,
  BlurMask,
  BlurStyle,
  Circle,
  FilterMode,
  Group,
  Image,
  MipmapMode,
  PaintStyle,
  Path,
  RadialGradient,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPath,
  type SkPoint,
  type SkRSXform,
  type SkShader,
  StrokeCap,
  StrokeJoin,
  TileMode,
  vec,
} from '@shopify/react-native-skia';
import { type ComponentProps, useMemo } from 'react';
import { PixelRatio } from 'react-native';
import { type SharedValue, useDerivedValue, useSharedValue } from 'react-native-reanimated';
import { fract, hash01 } from './common';

type GlowProps = ComponentProps<typeof Circle> & { blur: number };

/** A circle that melts into its surroundings. */
export function Glow({ blur, ...circle }: GlowProps) {
  return (
    <Circle {...circle}>
      <BlurMask blur={blur} style="normal" />
    </Circle>
  );
}

type DiscProps = {
  r: SharedValue<number>;
  /** Where the light falls on it, above its centre, and how far it reaches: in radii. */
  light: number;
  reach: number;
  colors: string[];
  positions: number[];
};

/** A disc that looks round. */
export function Disc({ r, light, reach, colors, positions }: DiscProps) {
  const transform = useDerivedValue(() => [{ scale: r.value }]);
  return (
    <Group transform={transform}>
      <Circle r={1}>
        <RadialGradient c={vec(0, -light)} r={reach} colors={colors} positions={positions} />
      </Circle>
    </Group>
  );
}

type StarsProps = { width: number; height: number; count?: number; color?: string; top?: number; bottom?: number; seed?: number };

/** A still night sky between two shares of the height. */
export function Stars({ width, height, count = 70, color = '#FFFFFF', top = 0, bottom = 1, seed = 1 }: StarsProps) {
  const [near, far, bright] = useMemo(() => {
    const layers = [0, 1].map(() => Skia.PathBuilder.Make());
    const shining: SkRSXform[] = [];
    for (let i = 0; i < count; i++) {
      const x = hash01(3 * i + seed) * width;
      const y = (top + hash01(7 * i + 11 * seed) * (bottom - top)) * height;
      const r = 0.5 + 1.1 * hash01(13 * i + seed);
      if (i % 11 === 0) shining.push(placed(x, y, r + 0.8));
      else layers[i % 2 ? 0 : 1].addCircle(x, y, r);
    }
    return [layers[0].detach(), layers[1].detach(), shining] as const;
  }, [width, height, count, top, bottom, seed]);
  const star = useMemo(() => paintStar(color), [color]);
  return (
    <>
      <Path path={near} color={color} opacity={0.6} />
      <Path path={far} color={color} opacity={0.35} />
      <Atlas image={star} sprites={bright.map(() => STAR)} transforms={bright} opacity={0.7} />
    </>
  );
}

const STAR = Skia.XYWHRect(0, 0, 64, 64);
/** The radius of a bright star in its picture. */
const STAR_R = 8;

const placed = (x: number, y: number, r: number) => {
  const scale = r / STAR_R;
  return Skia.RSXform(scale, 0, x - 32 * scale, y - 32 * scale);
};

/** A bright star with its shine, once for all of them. */
function paintStar(color: string) {
  return paintStill(
    [-32, -32, 64, 64],
    (canvas) => {
      canvas.drawCircle(0, 0, STAR_R, ink(color, { blur: STAR_R * 0.85 }));
      canvas.drawCircle(0, 0, STAR_R, ink(color));
    },
    1,
  ).image;
}

type DriftProps = {
  width: number;
  height: number;
  /** In seconds. */
  time: SharedValue<number>;
  count?: number;
  color?: string;
  seed?: number;
  opacity?: number;
};

const STREAK = 1.1;

/** Falling rain, a little aslant. */
export function Drift({ width, height, time, count = 24, color = '#FFFFFF', seed = 1, opacity = 0.7 }: DriftProps) {
  const drops = useMemo(
    () =>
      Array.from({ length: count }, (_, i) => ({
        place: hash01(3 * i + seed),
        start: hash01(7 * i + 11 * seed),
        length: 10 + 16 * hash01(13 * i + 5 * seed),
        speed: 0.9 + 0.5 * hash01(17 * i + 3 * seed),
      })),
    [count, seed],
  );
  const pen = usePen();
  const rain = useDerivedValue(() => {
    const span = Math.max(1, height);
    for (const { place, start, length, speed } of drops) {
      const age = fract(time.value * speed + start);
      const x = place * width - 18 * age + STREAK / 2;
      const y = age * (span + length) - length;
      pen.builder.moveTo(x, y + STREAK / 2).lineTo(x, y + length - STREAK / 2);
    }
    return lift(pen);
  });
  if (width < 1 || height < 1 || count < 1) return null;
  return <Path path={rain} style="stroke" strokeWidth={STREAK} strokeCap="round" color={color} opacity={opacity} />;
}

type SoftLineProps = { path: SharedValue<SkPath>; width: number; blur: number; color: string };

/**
 * A line that melts into its surroundings, made of ever thinner ones. It is for lines that are long and change at every frame:
 * there a real blur is too slow.
 */
export function SoftLine({ path, width, blur, color }: SoftLineProps) {
  const reach = width / 2 + 2.2 * blur;
  const share = (x: number) => 1 / (1 + Math.exp((-1.702 * x) / blur)); // of a blurred edge
  let covered = 0;
  return (
    <Group style="stroke" color={color}>
      {SOFT_LINES.map((size, i) => {
        const middle = (reach * (size + (SOFT_LINES[i + 1] ?? 0))) / 2;
        const wanted = share(middle + width / 2) - share(middle - width / 2);
        const opacity = 1 - (1 - wanted) / (1 - covered);
        covered = wanted;
        return <Path key={size} path={path} strokeWidth={2 * reach * size} opacity={opacity} />;
      })}
    </Group>
  );
}

const SOFT_LINES = [1, 0.7, 0.4];

type Disposable = { dispose(): void };

/** For what is drawn anew at every frame. */
export const useDrawn = <Drawn extends Disposable>() => useSharedValue<{ last?: Drawn; before?: Drawn }>({});

/** Frees the one before the last: the last may still be on its way to the canvas. */
export function keep<Drawn extends Disposable>(drawn: SharedValue<{ last?: Drawn; before?: Drawn }>, next: Drawn) {
  'worklet';
  const kept = drawn.value;
  kept.before?.dispose();
  kept.before = kept.last;
  kept.last = next;
  return next;
}

/** Draws a path anew at every frame. */
export function usePen() {
  const builder = useMemo(() => Skia.PathBuilder.Make(), []);
  const drawn = useDrawn<SkPath>();
  return useMemo(() => ({ builder, drawn }), [builder, drawn]);
}

/** Gives the path that the pen has drawn. */
export function lift({ builder, drawn }: ReturnType<typeof usePen>) {
  'worklet';
  return keep(drawn, builder.detach());
}

/** A part of a scene in its own measure: left, top, width and height. */
type Box = readonly [number, number, number, number];
export type Still = { x: number; y: number; width: number; height: number; image: SkImage | null };

/** Pixels for each point of a still that is drawn at its own size. Two at least, so that it stays sharp when it turns. */
export const SHARP = Math.max(2, PixelRatio.get());
const SMOOTH = { filter: FilterMode.Linear, mipmap: MipmapMode.Linear };

/**
 * Paints what never changes its shape into an image, once: lines and blurs are what a phone feels when they are drawn at every
 * frame. `detail` is in pixels a unit; what is blurred needs little.
 */
export function paintStill([x, y, width, height]: Box, paint: (canvas: SkCanvas) => void, detail = SHARP): Still {
  const surface = Skia.Surface.Make(Math.ceil(width * detail), Math.ceil(height * detail));
  const canvas = surface?.getCanvas();
  canvas?.scale(detail, detail);
  canvas?.translate(-x, -y);
  if (canvas) paint(canvas);
  const image = surface?.makeImageSnapshot() ?? null;
  surface?.dispose();
  return { x, y, width, height, image };
}

export function Painted({ still, ...props }: { still: Still } & Pick<ComponentProps<typeof Image>, 'opacity'>) {
  return <Image {...still} fit="fill" sampling={SMOOTH} {...props} />;
}

/** A path from its SVG text, at a size; a negative width mirrors it. */
export function shape(text: string, width = 1, height = Math.abs(width)) {
  const size = Skia.Matrix();
  size.scale(width, height);
  return Skia.PathBuilder.Make()
    .addPath(Skia.Path.MakeFromSVGString(text) ?? Skia.Path.Make(), size)
    .detach();
}

type Light = { from: SkPoint; to: SkPoint } | { centre: SkPoint; reach: number };

/** The colours of a still's paint, along a line or around a point. */
export function gradient(light: Light, colors: string[], positions: number[] | null = null) {
  const inks = colors.map((colour) => Skia.Color(colour));
  return 'from' in light
    ? Skia.Shader.MakeLinearGradient(light.from, light.to, inks, positions, TileMode.Clamp)
    : Skia.Shader.MakeRadialGradient(light.centre, light.reach, inks, positions, TileMode.Clamp);
}

type Ink = { stroke?: number; blur?: number; shader?: SkShader };

/** The paint for a still: a fill, or a line of a width with round ends. */
export function ink(color: string, { stroke, blur, shader }: Ink = {}) {
  const paint = Skia.Paint();
  paint.setAntiAlias(true);
  paint.setColor(Skia.Color(color));
  if (shader) paint.setShader(shader);
  if (blur) paint.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur, true));
  if (stroke) {
    paint.setStyle(PaintStyle.Stroke);
    paint.setStrokeWidth(stroke);
    paint.setStrokeCap(StrokeCap.Round);
    paint.setStrokeJoin(StrokeJoin.Round);
  }
  return paint;
}
