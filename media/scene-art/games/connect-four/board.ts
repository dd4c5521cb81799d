import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { GOLD, PLATE } from '@/engine/games/connect-four/colours';
import { FRAME, HOLE } from '@/engine/games/connect-four/places';
import { COLUMNS, ROWS } from '@/engine/games/connect-four/rules';
import { BOARD, BOARD_PITCH, FEET } from '@/engine/games/connect-four/sheet';
import { across, fill, line, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { BLACK, mix, WHITE } from '@/kit/numbers/colour';
import { LIT } from '../../shared/wood/shaders';

/** Smooth, thick plastic: rounded where it ends and around each hole, with the shade that it throws on what stands behind. */
const PLASTIC = compile(`${LIT}
uniform float p;
uniform float2 size;
uniform float3 colour;

float holes(float2 q) {
  float2 from = float2(${FRAME.side}, ${FRAME.above}) * p;
  float2 cell = clamp(floor((q - from) / p), float2(0.0), float2(${COLUMNS - 1}.0, ${ROWS - 1}.0));
  return length(q - from - (cell + 0.5) * p) - ${HOLE} * p;
}
float plate(float2 q) { return max(box(q - 0.5 * size, 0.5 * size - 1.0, 0.26 * p), -holes(q)); }

half4 main(float2 q) {
  float d = plate(q);
  float hole = holes(q);
  float2 away = float2(plate(q + float2(1.0, 0.0)) - plate(q - float2(1.0, 0.0)), plate(q + float2(0.0, 1.0)) - plate(q - float2(0.0, 1.0))) / 2.0;
  float outer = box(q - 0.5 * size, 0.5 * size - 1.0, 0.26 * p);
  float wide = (outer > -hole ? 0.15 : 0.085) * p;
  float bend = saturate(1.0 + d / wide);
  float3 n = normalize(float3(away * pow(bend, 1.7) * 1.5, 1.0));
  float lit = dot(n, LIGHT) / LIGHT.z - 1.0;
  float3 half_ = normalize(LIGHT + float3(0.0, 0.0, 1.0));
  float shine = pow(saturate(dot(n, half_)), 34.0) - pow(half_.z, 34.0);
  float3 c = colour * (1.06 - 0.17 * q.y / size.y - 0.05 * q.x / size.x);
  c *= 1.0 + (lit > 0.0 ? 0.18 : 0.52) * lit;
  c += 0.5 * max(shine, 0.0) * float3(1.0, 1.0, 1.0);
  // A soft window in the lower lip of each hole.
  float low = smoothstep(0.55, 0.95, -away.y) * smoothstep(0.55, 0.8, bend) * smoothstep(1.0, 0.86, bend);
  c = mix(c, float3(0.93, 0.97, 1.0), 0.72 * low);
  float cover = smoothstep(0.7, -0.7, d);
  // What stands behind lies deeper: the edge above it throws a shade.
  float2 up = float2(-0.05, -0.085) * p;
  float shade = 0.5 * smoothstep(-0.16 * p, 0.06 * p, holes(q + up)) + 0.16 * smoothstep(-0.05 * p, 0.0, hole);
  shade *= step(hole, 1.0) * step(outer, -0.1 * p);
  half3 dark = half3(0.02, 0.05, 0.13);
  float a = cover + (1.0 - cover) * shade;
  return half4(half3(saturate(c)) * half(cover) + dark * half((1.0 - cover) * shade), half(a));
}`);

export function drawBoard(canvas: SkCanvas) {
  const p = BOARD_PITCH;
  const size = [BOARD.width, BOARD.height - FEET * p] as const;
  const channels = PLATE.map((channel) => channel / 255);
  const plastic = newPaint();
  plastic.setShader(PLASTIC.makeShader([p, ...size, ...channels]));
  canvas.drawRect(Skia.XYWHRect(0, 0, ...size), plastic);
  drawRail(canvas, size[0], size[1] - 0.33 * p);
  drawFoot(canvas, 0.05 * p, size[1]);
  drawFoot(canvas, size[0] - 0.49 * p, size[1]);
}

/** The groove with the golden bar. */
function drawRail(canvas: SkCanvas, width: number, y: number) {
  const p = BOARD_PITCH;
  const [from, to] = [0.5 * p, width - 0.5 * p];
  const rail = (high: number, x = 0) => Skia.RRectXY(Skia.XYWHRect(from - x, y - high / 2, to - from + 2 * x, high), high / 2, high / 2);
  canvas.save();
  canvas.translate(0, 1.6);
  canvas.drawRRect(rail(0.2 * p, 0.1 * p), fill(mix(PLATE, WHITE, 0.75), 0.8, 0.8));
  canvas.restore();
  canvas.drawRRect(rail(0.2 * p, 0.1 * p), fill(mix(PLATE, [10, 30, 70], 0.62)));
  const bar = across(
    [0, y - 0.05 * p],
    [0, y + 0.06 * p],
    [
      [0, mix(GOLD, WHITE, 0.5)],
      [0.35, GOLD],
      [1, mix(GOLD, [90, 40, 0], 0.55)],
    ],
  );
  canvas.drawRRect(rail(0.1 * p, 0.03 * p), bar);
}

function drawFoot(canvas: SkCanvas, x: number, bottom: number) {
  const p = BOARD_PITCH;
  const [wide, top, high] = [0.44 * p, bottom - 0.3 * p, 0.84 * p];
  const foot = Skia.RRectXY(Skia.XYWHRect(x, top, wide, high), 0.11 * p, 0.11 * p);
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(x + 0.03 * p, top + 0.04 * p, wide, high), 0.11 * p, 0.11 * p),
    fill([10, 26, 60], 0.4, 0.05 * p),
  );
  canvas.drawRRect(
    foot,
    across(
      [x, top],
      [x + 0.3 * wide, top + high],
      [
        [0, mix(PLATE, WHITE, 0.22)],
        [0.24, PLATE],
        [1, mix(PLATE, [24, 54, 110], 0.42)],
      ],
    ),
  );
  canvas.save();
  canvas.clipRRect(foot, ClipOp.Intersect, true);
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x, top, wide, 0.2 * p), 0.1 * p, 0.1 * p), fill(mix(PLATE, WHITE, 0.42), 0.75, 0.015 * p));
  canvas.drawRRect(foot, line(mix(PLATE, BLACK, 0.5), 0.03 * p, 0.32, 0.02 * p));
  canvas.restore();
  canvas.drawLine(x + 0.09 * p, top + 0.05 * p, x + wide - 0.12 * p, top + 0.05 * p, line(WHITE, 0.025 * p, 0.85, 0.004 * p));
}
