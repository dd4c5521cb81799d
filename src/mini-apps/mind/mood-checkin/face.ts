import { type SkCanvas, Skia, type SkPaint, type SkPath, TileMode } from '@shopify/react-native-skia';
import { around, channels, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { compile, HASH } from '@/kit/canvas/shader';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { type Colour, mix, rgba } from '@/kit/numbers/colour';
import { clamp, lerp } from '@/kit/numbers/random';
import { BLUSH, FACE_BASE, FACE_DEEP, FACE_INK, FACE_LIGHT, geom } from '../faces';

const [LIGHT, BASE, DEEP] = [FACE_LIGHT, FACE_BASE, FACE_DEEP].map((colours) => colours.map(channels));

/** The part of the canvas that the face's radius takes. */
const RADIUS = 0.36;
/** Makes a quarter of a circle out of a cubic curve. */
const ROUND = 0.5523;
const BLINK_MS = 4600;
const BLINK_FROM = 0.955;

/** What a living face is drawn with, made once for a size. */
export type FaceArt = {
  size: number;
  shadow: SkPaint;
  rim: SkPaint;
  skin: Still;
  cheek: SkPaint;
  ink: SkPaint;
  line: SkPaint;
  glint: SkPaint;
  tongue: SkPaint;
  tear: SkPaint;
  /** These two take their colours from the mood. */
  halo: SkPaint;
  body: SkPaint;
};

type Features = ReturnType<typeof geom>;

export function newFaceArt(size: number): FaceArt {
  const c = size / 2;
  const R = RADIUS * size;
  return {
    size,
    shadow: softLight('#281C12', [
      [0, '#281C12', 0.34],
      [0.4, '#281C12', 0.22],
      [1, '#281C12', 0],
    ]),
    rim: around([c - 0.3 * R, c - 0.35 * R], 1.45 * R, [
      [0.62, '#1E140A', 0],
      [1, '#1E140A', 0.22],
    ]),
    skin: paintStill(
      [c - R, c - R, 2 * R, 2 * R],
      (canvas) => {
        const skin = newPaint();
        skin.setShader(SKIN.makeShader([c, c, R]));
        canvas.drawCircle(c, c, R, skin);
      },
      1, // it is soft: few pixels are enough
    ),
    cheek: softLight(BLUSH, [
      [0, BLUSH],
      [0.45, BLUSH, 0.72],
      [1, BLUSH, 0],
    ]),
    ink: fill(FACE_INK),
    line: line(FACE_INK, 1),
    glint: fill('#FFFFFF'),
    tongue: fill('#B9605A'),
    tear: fill('#CFE8F2'),
    halo: newPaint(),
    body: newPaint(),
  };
}

export function freeFaceArt({ skin }: FaceArt) {
  'worklet';
  skin.image.dispose();
}

/** Light on a soft ball: a wide sheen, warm light from below, and down that catches the light at the edge. */
const SKIN = compile(`
uniform float2 middle;
uniform float radius;
${HASH}
half4 main(float2 at) {
  float2 p = (at - middle) / radius;
  float r = length(p);
  float3 n = float3(p, sqrt(max(0.0, 1.0 - r * r)));
  float sheen = 0.34 * pow(max(0.0, dot(n, normalize(float3(-0.42, -0.62, 0.66)))), 9.0);
  float below = 0.2 * smoothstep(0.72, 1.0, r) * pow(max(0.0, dot(p / max(r, 0.01), normalize(float2(0.5, 0.86)))), 2.0);
  float down = 0.24 * pow(min(r, 1.0), 9.0) * max(0.0, dot(p, normalize(float2(-0.6, -0.8))));
  float grain = (hash(floor(at * 2.0)) - 0.5) * 0.03;
  float light = sheen + below + down + max(0.0, grain);
  float shade = max(0.0, -grain);
  float3 warm = mix(float3(1.0, 0.985, 0.95), float3(1.0, 0.93, 0.82), below / max(light, 0.001));
  return half4(half3(warm * light + float3(0.16, 0.1, 0.07) * shade), clamp(light + shade, 0.0, 1.0));
}`);

function blended(list: Colour[], m: number) {
  'worklet';
  const low = clamp(Math.floor(m) - 1, 0, 3);
  return mix(list[low], list[low + 1], m - 1 - low);
}

/** A round gradient for one frame. */
function shine(paint: SkPaint, x: number, y: number, radius: number, colours: string[], stops: number[]) {
  'worklet';
  const tints = colours.map((colour) => Skia.Color(colour));
  const shader = Skia.Shader.MakeRadialGradient({ x, y }, radius, tints, stops, TileMode.Clamp);
  paint.setShader(shader);
  shader.dispose(); // the paint keeps what it needs
}

/** Draws a path that lives for one frame. */
function drawOnce(canvas: SkCanvas, path: SkPath, paint: SkPaint) {
  'worklet';
  canvas.drawPath(path, paint);
  path.dispose();
}

/** A soft spot that is wider than high. */
function drawSoft(canvas: SkCanvas, x: number, y: number, across: number, down: number, opacity: number, paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(1, down / across);
  drawLight(canvas, 0, 0, across, opacity, paint);
  canvas.restore();
}

/** How far the eyes are open, from 0 to 1. */
function blink(ms: number) {
  'worklet';
  const phase = (ms % BLINK_MS) / BLINK_MS;
  const middle = (1 + BLINK_FROM) / 2;
  return phase > BLINK_FROM ? Math.abs(phase - middle) / (1 - middle) : 1;
}

/** One eye of radius 1. A wide smile lifts the lower lid until the eye is an arch. */
function eyeShape(lift: number) {
  'worklet';
  const corner = lerp(ROUND, 0.34, lift);
  const under = lerp(1, -0.26, lift);
  const bend = lerp(ROUND, 0.52, lift);
  return Skia.PathBuilder.Make()
    .moveTo(-1, 0)
    .cubicTo(-1, -ROUND, -ROUND, -1, 0, -1)
    .cubicTo(ROUND, -1, 1, -ROUND, 1, 0)
    .cubicTo(1, corner, bend, under, 0, under)
    .cubicTo(-bend, under, -1, corner, -1, 0)
    .close()
    .detach();
}

type Eye = { x: number; y: number; R: number; lid: number; gaze: number };

function drawEye(canvas: SkCanvas, art: FaceArt, { eyeH, open }: Features, { x, y, R, lid, gaze }: Eye) {
  'worklet';
  const high = 0.13 * R * eyeH * Math.max(0.08, lid);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(0.1 * R, high);
  drawOnce(canvas, eyeShape(open), art.ink);
  canvas.restore();
  if (lid < 0.3) {
    // Closed lids are a line, not a sliver.
    art.line.setStrokeWidth(0.04 * R);
    art.line.setAlphaf(1 - lid / 0.3);
    canvas.drawLine(x - 0.085 * R, y, x + 0.085 * R, y, art.line);
  }
  // Two small lights, a window and its echo: without them the eyes look painted on.
  const seen = clamp((eyeH * lid - 0.3) / 0.25, 0, 1);
  if (seen === 0) return;
  art.glint.setAlphaf(0.92 * seen);
  canvas.drawCircle(x + (gaze - 0.032) * R, y - lerp(0.4, 0.62, open) * high, lerp(0.03, 0.02, open) * R, art.glint);
  art.glint.setAlphaf(0.34 * seen * (1 - open));
  canvas.drawCircle(x + (gaze * 0.6 + 0.034) * R, y + 0.42 * high, 0.017 * R, art.glint);
}

/** A curve that hangs from two ends at the same height. */
function sag(half: number, ends: number, middle: number) {
  'worklet';
  return Skia.PathBuilder.Make().moveTo(-half, ends).quadTo(0, middle, half, ends);
}

/** Around the face's centre. */
function drawMouth(canvas: SkCanvas, art: FaceArt, { k, w, y0, open }: Features, R: number) {
  'worklet';
  const half = w * R;
  const ends = (y0 - 0.4 * k) * R;
  const low = (y0 + (1.7 + 1.4 * open) * k) * R;
  if (open > 0) {
    const opening = sag(half, ends, (y0 + 0.3 * k) * R).quadTo(0, low, -half, ends);
    art.ink.setAlphaf(open);
    drawOnce(canvas, opening.close().detach(), art.ink);
    art.ink.setAlphaf(1);

    // The tongue lies on the lower lip: a part of the same curve, closed by a soft hump.
    const from = 0.24;
    const reach = (1 - 2 * from) * half;
    const [first, second] = [lerp(ends, low, from), lerp(low, ends, from)];
    const lip = lerp(first, second, from);
    const hump = lerp(ends, low, 0.24);
    const tongue = sag(reach, lip, lerp(first, second, 1 - from)).cubicTo(0.7 * reach, hump, -0.7 * reach, hump, -reach, lip);
    art.tongue.setAlphaf(0.9 * open * open);
    drawOnce(canvas, tongue.close().detach(), art.tongue);
  }
  // As the mouth opens, its line becomes the lower lip.
  art.line.setStrokeWidth(0.07 * R);
  art.line.setAlphaf(1);
  drawOnce(canvas, sag(half, ends, low).detach(), art.line);
}

/** A drop that slides down the cheek, and comes and goes softly at the ends of its way. */
function drawTear(canvas: SkCanvas, art: FaceArt, tear: number, R: number, ms: number) {
  'worklet';
  const way = 0.4 * R;
  const down = (ms / 30) % way;
  const here = clamp(Math.min(down, way - down) / (0.12 * way), 0, 1) * tear;
  const x = 0.38 * R;
  const y = 0.08 * R + down;
  art.tear.setAlphaf(0.22 * here);
  canvas.drawOval({ x: x - 0.026 * R, y: y - 0.05 * R - down * 0.6, width: 0.052 * R, height: 0.05 * R + down * 0.6 }, art.tear);
  art.tear.setAlphaf(0.85 * here);
  canvas.drawCircle(x, y, 0.06 * R, art.tear);
  art.glint.setAlphaf(0.9 * here);
  canvas.drawCircle(x - 0.018 * R, y - 0.02 * R, 0.016 * R, art.glint);
}

/** A living face for a mood `m` from 1 to 5, `ms` milliseconds after it first appeared. It fills a square of the art's size. */
export function drawFace(canvas: SkCanvas, art: FaceArt, m: number, ms: number) {
  'worklet';
  const face = geom(m);
  const c = art.size / 2;
  const R = RADIUS * art.size;
  const base = blended(BASE, m);
  shine(art.halo, c, c, c, [rgba(base, 170 / 255), rgba(base, 0.27), rgba(base, 0)], [0, 0.62, 1]);
  shine(art.body, c - 0.35 * R, c - 0.45 * R, 1.6 * R, [rgba(blended(LIGHT, m), 1), rgba(base, 1), rgba(blended(DEEP, m), 1)], [0, 0.5, 1]);
  canvas.drawCircle(c, c, c, art.halo);

  canvas.save();
  const breath = 1 + 0.018 * Math.sin(ms / 1300);
  canvas.translate(c, c);
  canvas.scale(breath, breath);
  canvas.translate(-c, -c);

  drawSoft(canvas, c + 0.04 * R, c + 1.05 * R, 0.85 * R, 0.15 * R, 1, art.shadow);
  canvas.drawCircle(c, c, R, art.body);
  canvas.drawCircle(c, c, R, art.rim);
  art.glint.setAlphaf(1);
  drawStill(canvas, art.skin, art.glint);

  for (const side of [-1, 1]) drawSoft(canvas, c + 0.58 * side * R, c + 0.15 * R, 0.2 * R, 0.13 * R, 0.6 * face.cheek, art.cheek);

  const lid = blink(ms);
  // The eyes stay where they are; only the lights in them wander, as if it looked around.
  const gaze = 0.012 * Math.sin(ms / 2100) + 0.006 * Math.sin(ms / 830);
  for (const side of [-1, 1]) drawEye(canvas, art, face, { x: c + 0.36 * side * R, y: c - 0.12 * R, R, lid, gaze });

  if (face.brow > 0) {
    art.line.setStrokeWidth(0.055 * R);
    art.line.setAlphaf(face.brow);
    for (const side of [-1, 1]) {
      const x = c + 0.36 * side * R;
      const y = c - 0.42 * R;
      canvas.drawLine(x - 0.17 * side * R, y - 0.11 * R * face.brow, x + 0.08 * side * R, y + 0.04 * R * face.brow, art.line);
    }
  }

  canvas.translate(c, c);
  drawMouth(canvas, art, face, R);
  if (face.tear > 0) drawTear(canvas, art, face.tear, R, ms);
  canvas.restore();
}
