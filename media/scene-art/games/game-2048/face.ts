import { BlendMode, ClipOp, type SkCanvas, Skia, type SkPaint, type SkTypeface } from '@shopify/react-native-skia';
import { FACE } from '@/engine/games/game-2048/blocks';
import { clayOf } from '@/engine/games/game-2048/colours';
import { DEPTH } from '@/engine/games/game-2048/places';
import { across, fill, line, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { textWidth } from '@/kit/canvas/textWidth';
import { BLACK, type Colour, luminance, mix, WHITE } from '@/kit/numbers/colour';
import { LIT } from '../../shared/wood/shaders';

/** How round a block's edges are, and how far its front shows below its face, as parts of its side. */
const ROUND = 0.17;
const FRONT = 0.12;

/** Light on a face of soft, smooth clay: its edges are rounded far in, and the upper one has a gleam. */
const LIGHT = compile(`${LIT}
uniform float side;

float block(float2 p) { return box(p, float2(0.5 * side), ${ROUND} * side); }

half4 main(float2 at) {
  float2 p = at - 0.5 * side;
  float edge = block(p);
  float2 away = 2.0 * (float2(block(p + float2(0.5, 0.0)), block(p + float2(0.0, 0.5))) - edge);
  float bend = saturate(1.0 + edge / (0.13 * side));
  float3 n = normalize(float3(away * bend * bend * 1.05 + 0.16 * p / side, 1.0));
  float lit = dot(n, LIGHT) / LIGHT.z - 1.0;
  float3 half_ = normalize(LIGHT + float3(0.0, 0.0, 1.0));
  float shine = pow(saturate(dot(n, half_)), 46.0) - pow(half_.z, 46.0);
  return film((lit > 0.0 ? 0.42 : 0.5) * lit + 0.34 * shine, 1.0);
}`);

/** A number stands a little out of its block: light on its upper left, a soft shadow below. */
function write(canvas: SkCanvas, text: string, side: number, ink: Colour, clay: Colour, typeface: SkTypeface) {
  const widthAt = (size: number) => textWidth(Skia.Font(typeface, size), text);
  const size = Math.min(0.6 * side, (0.6 * side * 0.74 * side) / widthAt(0.6 * side));
  const font = Skia.Font(typeface, size);
  const [left, base] = [-widthAt(size) / 2, 0.36 * size];
  const high = 0.026 * size + 0.004 * side;
  const put = (x: number, y: number, paint: SkPaint) => canvas.drawText(text, left + x, base + y, paint, font);
  const swell = 0.05 * size; // a line around them makes the figures plump
  const body = (colour: Colour, opacity: number, blur: number, x: number, y: number) => {
    put(x, y, fill(colour, opacity, blur));
    put(x, y, line(colour, swell, opacity, blur));
  };
  body(mix(clay, BLACK, 0.62), 0.3, 1.5 * high, 1.3 * high, 2 * high);
  body(mix(clay, BLACK, 0.55), 0.66, 0.4 * high, 0.5 * high, 0.9 * high);
  canvas.saveLayer();
  body(ink, 1, 0, 0, 0);
  const within = newPaint(BlendMode.SrcATop);
  const pale = luminance(ink) > 0.4;
  for (const [colour, opacity, way] of [
    [mix(mix(ink, clay, 0.5), BLACK, pale ? 0.12 : 0.5), 0.75, -1],
    [WHITE, pale ? 0.8 : 0.34, 1],
  ] as const) {
    // An edge is what the same figure, moved away from it, leaves uncovered.
    canvas.saveLayer(within);
    canvas.drawPaint(fill(colour, opacity));
    const clear = fill(BLACK, 1, 0.7 * high);
    clear.setBlendMode(BlendMode.DstOut);
    put(way * 0.9 * high, way * 1.2 * high, clear);
    const around = line(BLACK, swell, 1, 0.7 * high);
    around.setBlendMode(BlendMode.DstOut);
    put(way * 0.9 * high, way * 1.2 * high, around);
    canvas.restore();
  }
  canvas.restore();
}

const square = (side: number, y = 0) => Skia.RRectXY(Skia.XYWHRect(-side / 2, y - side / 2, side, side), ROUND * side, ROUND * side);

function drawFace(canvas: SkCanvas, power: number, typeface: SkTypeface) {
  const { clay, ink } = clayOf(power);
  const half = FACE / 2;
  const whole = Skia.XYWHRect(0, 0, FACE, FACE);
  canvas.save();
  canvas.clipRRect(square(FACE), ClipOp.Intersect, true);
  canvas.translate(-half, -half);
  canvas.drawRect(
    whole,
    across(
      [0, 0],
      [0.7 * FACE, FACE],
      [
        [0, mix(clay, WHITE, 0.07)],
        [1, mix(clay, [90, 30, 30], 0.1)],
      ],
    ),
  );
  const light = newPaint();
  light.setShader(LIGHT.makeShader([FACE]));
  canvas.drawRect(whole, light);
  canvas.translate(half, half);
  write(canvas, String(2 ** power), FACE, ink, clay, typeface);
  // The window, in the upper edge.
  const gleam = line(WHITE, 0.022 * FACE, 0.8, 0.004 * FACE);
  const [from, to, high] = [-0.36 * FACE, 0.1 * FACE, -0.452 * FACE];
  canvas.drawLine(from, high, to, high, gleam);
  canvas.drawLine(to + 0.05 * FACE, high, to + 0.07 * FACE, high, gleam);
  canvas.restore();
}

/** A block on the board, seen from above: its face around (0, 0), and below it a little of its front. */
export function drawBlock(canvas: SkCanvas, power: number, typeface: SkTypeface) {
  const { clay } = clayOf(power);
  const shade = mix(clay, [56, 18, 34], 0.42);
  const front = across(
    [0, 0.3 * FACE],
    [0, (0.5 + FRONT) * FACE],
    [
      [0, mix(clay, shade, 0.6)],
      [0.7, shade],
      [1, mix(shade, BLACK, 0.3)],
    ],
  );
  canvas.drawRRect(square(FACE, FRONT * FACE), front);
  drawFace(canvas, power, typeface);
}

/** A block in the pyramid, seen from the front and a little from above. */
export function drawCube(canvas: SkCanvas, power: number, typeface: SkTypeface) {
  const { clay } = clayOf(power);
  const top = across(
    [0, -(0.5 + DEPTH) * FACE],
    [0, -0.36 * FACE],
    [
      [0, mix(clay, WHITE, 0.3)],
      [1, mix(clay, WHITE, 0.46)],
    ],
  );
  canvas.drawRRect(square(0.95 * FACE, -(DEPTH - 0.025) * FACE), top);
  drawFace(canvas, power, typeface);
}
